#include "modules/fight1/excutors/effExcutorController.h"

#include "manager/SoundManager.h"
#include "modules/fight/config/ConfigManager.h"
#include "modules/fight1/Battle.h"

void effExcutorController::excute(const FrameNewEffectEvent& event)
{
    if (!battle_.effects.holds(event.effectId)) return;
    playing_ += int(targets_.size());
    battle_.after(0.1, [this, event] {
        for (std::size_t i = 0; i < targets_.size(); ++i) place(event, targets_[i], i == 0);
    });
}

/// Many copies of an effect sound as one.
void effExcutorController::place(const FrameNewEffectEvent& event, stage::Vec2 target, bool heard)
{
    const auto figure = battle_.effects.getEff(event.effectId);
    const stage::Vec2 from = event.showType == FrameNewEffectEvent::AtTargets ? target : attacker_;
    const bool toTheLeft = attacker_.x > target.x || attacker_.x > strikePoint_.x;
    figure->setScale(toTheLeft ? -1 : 1, 1);
    figure->setPosition(from);
    const EffectConfig* config = ConfigManager::getEffectConfig(event.effectId);
    if (heard && config && !config->sound.empty())
        figure->setFrameHandler([sound = config->sound](stage::Figure&, const stage::FrameEvent&) { playBlow(sound, 0); });
    figure->setMovementHandler([this](stage::Figure& effect, const stage::MovementEvent& end) {
        if (end.kind == stage::MovementEvent::Started) return;
        battle_.effects.recycleEff(std::static_pointer_cast<stage::Figure>(effect.shared_from_this()));
        ended();
    });
    battle_.scene().addEff(figure, from.y);
    EffectPool::play(*figure);
    if (event.showType == FrameNewEffectEvent::ToTargets) figure->run(stage::moveTo(0.5, target));
}

void effExcutorController::ended()
{
    if (--playing_ == 0) complete_();
}
