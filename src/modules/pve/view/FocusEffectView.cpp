#include "modules/pve/view/FocusEffectView.h"

#include "manager/EffectManager.h"

FocusEffectView::FocusEffectView(stage::Node& map, int ringLayer, int lightLayer)
    : ring_(map.addChild(EffectManager::getArmature("Eff_JuDianChuanSong"), ringLayer)),
      beam_(map.addChild(EffectManager::getArmature("Eff_JuDianChuanSong_JingShi"), lightLayer)),
      sparks_(map.addChild(EffectManager::getArmature("Eff_JuDianChuanSong_LiZi"), lightLayer))
{
}

void FocusEffectView::setPosition(stage::Vec2 ground, stage::Vec2 middle)
{
    ring_->setPosition(ground);
    beam_->setPosition(middle);
    sparks_->setPosition(middle);
}

void FocusEffectView::setVisible(bool visible)
{
    for (const auto& effect : {ring_, beam_, sparks_}) effect->setVisible(visible);
}
