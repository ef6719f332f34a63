#include "modules/fight1/excutors/effExcutorController.h"

#include "game/base/GameScreen.h"
#include "manager/SoundManager.h"
#include "modules/fight/config/ConfigManager.h"
#include "modules/fight1/Battle.h"
#include "modules/fight1/ScenePointConfig.h"

namespace {

constexpr double wait = 0.1;

}  // namespace

void effExcutorController::excute(const FrameNewEffectEvent& event)
{
    if (!battle_.effects.holds(event.effectId)) return;
    const bool overSide = event.showType == FrameNewEffectEvent::OverSide;
    const auto places =
        overSide && targets_.size() > 1 ? std::vector{ScenePointConfig::getAllPoint(targets_.front().x > GameScreen::centre().x)} : targets_;
    playing_ += int(places.size());
    battle_.after(wait, [this, event, places] {
        for (std::size_t i = 0; i < places.size(); ++i) place(event, places[i], i == 0);
    });
}

/// Many lights of full size would hide all whom they strike, and one fighter needs less than a whole side.
double effExcutorController::sizeOf(const FrameNewEffectEvent& event) const
{
    if (event.showType == FrameNewEffectEvent::OverSide) return targets_.size() > 1 ? 1 : 0.62;
    return event.showType == FrameNewEffectEvent::AtTargets && targets_.size() > 3 ? 0.72 : 1;
}

/// Many copies of an effect sound as one.
void effExcutorController::place(const FrameNewEffectEvent& event, stage::Vec2 target, bool heard)
{
    const auto figure = battle_.effects.getEff(event.effectId);
    const bool there = event.showType == FrameNewEffectEvent::AtTargets || event.showType == FrameNewEffectEvent::OverSide;
    const stage::Vec2 from = there ? target : attacker_;
    const bool toTheLeft = attacker_.x > target.x || attacker_.x > strikePoint_.x;
    const double size = sizeOf(event);
    figure->setScale(toTheLeft ? -size : size, size);
    figure->setPosition(from);
    const EffectConfig* config = ConfigManager::getEffectConfig(event.effectId);
    if (heard && config && !config->sound.empty())
        figure->setFrameHandler([sound = config->sound](stage::Figure&, const stage::FrameEvent&) { playBlow(sound, 0); });
    figure->setMovementHandler([this](stage::Figure& effect, const stage::MovementEvent& end) {
        if (end.kind == stage::MovementEvent::Started) return;
        battle_.effects.recycleEff(std::static_pointer_cast<stage::Figure>(effect.shared_from_this()));
        ended();
    });
    battle_.scene().addEff(figure, from.y, event.showType == FrameNewEffectEvent::OverSide);
    EffectPool::play(*figure);
    if (event.showType == FrameNewEffectEvent::AtTargets) figure->skip(wait * 30);  // it strikes as if it had not waited
    if (event.showType == FrameNewEffectEvent::ToTargets) figure->run(stage::moveTo(0.5, target));
}

void effExcutorController::ended()
{
    if (--playing_ == 0) complete_();
}
