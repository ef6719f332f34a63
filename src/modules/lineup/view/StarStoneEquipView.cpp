#include "modules/lineup/view/StarStoneEquipView.h"

#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "manager/pack_merge.h"
#include "modules/lineup/model/LineUpModel.h"
#include "protocol/services/hero.h"

namespace {

std::string panelOf(int slot) { return fmt::format("Panel_zhanhun0{}", slot); }

}  // namespace

StarStoneEquipView::StarStoneEquipView(stage::Widget& panel) : ViewPart(panel)
{
    for (int slot = 1; slot <= rules::stoneSlots; ++slot)
        items_.push_back(std::make_unique<StarStoneItem>(find(panelOf(slot)), slot,
            [this, slot](const protocol::PackItemPtr& stone, const std::function<void()>& close) { equip(slot, stone, close); }));
}

void StarStoneEquipView::refresh()
{
    const protocol::PlayerHeroPtr hero = LineUpModel::getInstance().getSelectedVo();
    for (std::size_t slot = 0; slot < items_.size(); ++slot) {
        const bool wears = hero && hero->warSoul && slot < hero->warSoul->items.size();
        items_[slot]->setData(wears ? hero->warSoul->items[slot] : nullptr, hero ? hero->playerHeroId : protocol::Id());
    }
}

void StarStoneEquipView::setVisible(bool visible)
{
    for (int slot = 1; slot <= rules::stoneSlots; ++slot) setVisibleOf(panelOf(slot), visible);
}

void StarStoneEquipView::equip(int slot, const protocol::PackItemPtr& stone, const std::function<void()>& close)
{
    askBusy(
        protocol::FormationService::equipWarSoulRequest(LineUpModel::getInstance().getSelectedIndex(), slot, ownIdOf(stone)), [close] { close(); });
}
