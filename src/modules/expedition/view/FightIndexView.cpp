#include "modules/expedition/view/FightIndexView.h"

#include <fmt/format.h>

#include "game/data/ChallengeTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Limits.h"
#include "manager/EffectManager.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/expedition/model/ExpeditionModel.h"
#include "publicUi/AttainPropsWindow.h"

namespace {

constexpr stage::Vec2 places[rules::expeditionStages] = {{34, 226}, {38, 132}, {159, -6}, {451, 131}, {365, 279}, {702, 273}, {846, 148}, {685, 0},
    {1043, 88}, {1205, 230}, {1436, 223}, {1448, 59}, {1643, 192}, {1842, 22}, {1902, 190}};

enum Look { won, current, locked };

ExpeditionModel& model() { return ExpeditionModel::getInstance(); }

}  // namespace

FightIndexView::FightIndexView(int stage) : Cell("YZMainGuanKa"), stage_(stage)
{
    setPosition(places[stage - 1]);
    onTap("icon_guanka", [this] { ExpeditionFactory::openExpeditionFightView(stage_); });
    onTap("icon_baoxiang", [this] { openChest(); });
}

void FightIndexView::setFightData()
{
    const int reached = model().getExpeditionVo()->expeditionLevel;
    const Look look = stage_ < reached ? won : stage_ == reached ? current : locked;
    find<stage::Image>("icon_guanka").setPicture(fmt::format("images/NewUi/Icon/guanka{:02}_{:02}.png", stage_, int(look)));
    find("icon_guanka").setTouchable(look != locked);
    showChest(look == won, model().isGetBoxAward(stage_));
}

void FightIndexView::showChest(bool won, bool opened)
{
    const auto row = DataCache::getExpeditionBoxData(stage_);
    auto& chest = find<stage::Image>("icon_baoxiang");
    chest.setPicture(fmt::format("images/NewUi/Icon/icon_{}baoxiang0{}.png", row && row->expeditionCard > 0 ? "jin" : "yin",
        !won         ? 0
            : opened ? 1
                     : 2));
    const bool waits = won && !opened;
    chest.setTouchable(waits);
    if (!waits && glow_) std::exchange(glow_, nullptr)->dispose();
    if (!waits || glow_) return;
    glow_ = chest.parent()->addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_CHAPTER_BOX), -1);
    glow_->setPosition(chest.position());
}

void FightIndexView::openChest()
{
    askOnce("icon_baoxiang", protocol::ExpeditionService::openBoxRequest(stage_), [this](const protocol::DropItemsVo& contents) {
        model().boxAwardUpdate(stage_);
        AttainPropsWindow::showWindow(contents.dropItems);
    });
}
