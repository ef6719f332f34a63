#include "modules/fight1/ActionGroupController.h"

#include "manager/SoundManager.h"
#include "modules/fight1/Battle.h"

ActionGroupController::ActionGroupController(
    Battle& battle, Actor& actor, const ActorActionGroup& group, stage::Vec2 strikePoint, std::string sound, Events events)
    : battle_(battle), actor_(actor), group_(group), strikePoint_(strikePoint), sound_(std::move(sound)), events_(std::move(events))
{
    actor_.startFight();
}

void ActionGroupController::play()
{
    if (next_ == group_.actions.size()) {
        action_ = nullptr;
        actor_.resetStandBy();
        return events_.complete();
    }
    begin(group_.actions[next_++]);
}

void ActionGroupController::begin(const ActorAction& step)
{
    action_ = actor_.config().action(step.actionId);
    if (!action_) return play();
    arrived_ = false;
    actor_.setAttack({[this](int frame) { this->frame(frame); }, [this] { loopEnded(); }});
    actor_.changeAction(step.actionId);
    if (step.showType == ActorAction::RunToTarget) return actor_.moveToTargetPoint(step.moveTime / 30.0, strikePoint_, [this] { arrived(); });
    if (step.showType == ActorAction::AtTarget) {
        actor_.setPosition(strikePoint_);
        FightScene::sort(actor_);
    }
    arrived();
}

void ActionGroupController::arrived()
{
    arrived_ = true;
    if (group_.actions[next_ - 1].showType != ActorAction::FromSeat)  // among those whom he strikes he would not be seen
        actor_.setZ(ScenePointConfig::zOfEffect(actor_.position().y));
    if (sound_.empty()) return;
    const auto blow = events_.hit ? actor_.config().untilBlow(group_, next_ - 1, battle_.speed()) : std::nullopt;
    const std::string sound = std::exchange(sound_, {});
    blow ? playBlow(sound, *blow) : playSound(sound);
}

void ActionGroupController::frame(int frame)
{
    if (!action_ || !events_.hit) return;
    const ActionConfig& action = *action_;
    for (const FrameHitEvent& hit : action.hits)
        if (hit.frame * action.frameInterval == frame) events_.hit(hit);
    for (const FrameNewEffectEvent& effect : action.effects)
        if (arrived_ && effect.frame * action.frameInterval == frame) events_.effect(effect);
}

/// The movement goes on repeating through the pause.
void ActionGroupController::loopEnded()
{
    if (!action_ || !arrived_) return;
    action_ = nullptr;
    battle_.after(group_.actions[next_ - 1].afterTime / 60.0, [this] { play(); });
}
