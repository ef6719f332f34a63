#include "modules/fight1/ActorBuffController.h"

#include "modules/fight/config/ConfigManager.h"

void ActorBuffController::addBuff(int effectId)
{
    const EffectConfig* config = ConfigManager::getEffectConfig(effectId);
    if (!config) return;
    if (const auto shown = effs_.find(effectId); shown != effs_.end()) return EffectPool::play(*shown->second);
    const auto figure = pool_.getEff(effectId);
    if (!figure) return;
    if (mirrored_) figure->setScale(-1, 1);
    (config->up ? top_ : bottom_).addChild(figure);
    effs_[effectId] = figure;
    EffectPool::play(*figure);
}

void ActorBuffController::removeBuff(int effectId)
{
    if (const auto shown = effs_.extract(effectId)) pool_.recycleEff(shown.mapped());
}

void ActorBuffController::releaseEff()
{
    for (const auto& [id, figure] : std::exchange(effs_, {})) pool_.recycleEff(figure);
}

void ActorBuffController::showBuff(bool shown) { top_.setVisible(shown), bottom_.setVisible(shown); }

void ActorBuffController::addBuffAutoRelease(int effectId, std::function<void()> ended)
{
    const auto figure = pool_.getEff(effectId);
    if (!figure) return ended();
    bottom_.addChild(figure);
    effs_[effectId] = figure;
    figure->setMovementHandler([this, effectId, ended = std::move(ended)](stage::Figure&, const stage::MovementEvent& event) {
        if (event.kind == stage::MovementEvent::Started) return;
        const auto end = ended;
        removeBuff(effectId);
        end();
    });
    EffectPool::play(*figure);
}
