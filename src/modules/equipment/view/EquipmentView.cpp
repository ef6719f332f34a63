#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "libs/Array.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "modules/sell/SellModule.h"
#include "protocol/services/item.h"
#include "publicUi/DebrisItem.h"
#include "publicUi/GridRow.h"
#include "publicUi/ItemCell.h"
#include "publicUi/Tabs.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;
using protocol::PackItemPtr;

constexpr int inRow = 4, fragmentsInRow = 3;
enum Tab { pieces, fragments };

/// One of four pieces in a row.
class EquipmentItem : ItemCell {
public:
    EquipmentItem(stage::Widget& cell, std::function<void(const PackItemPtr&)> open)
        : ItemCell(cell), open_(std::move(open)), arrowPlace_(find("eff_shengji").position())
    {
    }

    void setData(const PackItemPtr& item)
    {
        show(*item);
        setText("text_dengji", fmt::format("{}级", item->extension->level));
        setVisibleOf("icon_xin", EquipmentModel::getInstance().isAddEquip(item->id));
        const std::string wearer = EquipmentModel::getEquipHeroName(item->extension->heroId);
        setText("text_zhuangbeiyu", wearer);
        setVisibleOf("txt_zhuangbeiyu", !wearer.empty());
        PackageManager::isUpgrade(find("eff_shengji"), item->extension->level, 2, arrowPlace_);
        onTap("ic_tubiao", [this, item] { open_(item); });
    }

private:
    const std::function<void(const PackItemPtr&)> open_;
    const stage::Vec2 arrowPlace_;
};

/// All equipment, or the fragments from which new pieces are composed.
class EquipmentView : public Window {
public:
    explicit EquipmentView(Tab tab)
        : Window("EquipmentView", "ZhuangBei"),
          table_(find("Panel_liebiao")),
          tabs_(layout(), {{"Panel_zhuangbei", "btn_zhuangbei"}, {"Panel_suipian", "btn_suipian"}}, [this](int) { refresh(); })
    {
        closeOn("btn_guanbi");
        onTap("btn_chushou", [] { SellModule::opeSellView(SellModule::sellType::equip); });
        onTap("btn_kuochong", [this] { expand(); });
        listen(packs(), PackageManager::UPDATE_EQUIP_PACKAGE, [this] { refreshSoon(pieces); });
        listen(packs(), PackageManager::UPDATE_EQUIP_DEBRIS_PACKAGE, [this] { refreshSoon(fragments); });
        tabs_.open(tab);
    }

private:
    static PackageManager& packs() { return PackageManager::getInstance(); }

    /// However many notices come at once, the list is made once.
    void refreshSoon(Tab changed)
    {
        stale_[changed] = true;
        if (!std::exchange(waits_, true))
            after(0, [this] {
                waits_ = false;
                const bool shown = stale_[tabs_.current()];
                stale_ = {};
                shown ? table_.inPlace([this] { refresh(); }) : showMarks();
            });
    }

    void refresh()
    {
        const bool equipment = tabs_.current() == pieces;
        setVisibleOf("btn_kuochong", equipment);
        setVisibleOf("btn_chushou", equipment);
        equipment ? showPieces() : showFragments();
        showMarks();
    }

    void showPieces()
    {
        const PackPtr pack = packs().getEquipListData();
        if (!pack) return;
        PackItems items = pack->items;
        EquipmentModel::sort(items);
        const auto rows = PackageManager::getBuildItems(items, inRow);
        const std::function open = [rows](const PackItemPtr& item) {
            const auto row = std::ranges::find_if(rows, [&item](const PackItems& each) { return std::ranges::count(each, item) > 0; });
            EquipmentModel::getInstance().setTableIndex(int(row - rows.begin()));
            EquipModule::showEquipInfoView(item, HeroLineUpMainView::DATA_TYPE::myPlayer);
        };
        table_.lazyLoad(
            gridOf<EquipmentItem>("ZhuangBeiLB", {"Panel_neirong00", "Panel_neirong01", "Panel_neirong02", "Panel_neirong03"}, rows, open),
            EquipmentModel::getInstance().getTableIndex().value_or(0));
    }

    void showCount()
    {
        if (const PackPtr pack = packs().getEquipListData())
            setText("text_shuliang", fmt::format("{}/{}", PackageManager::getUseSize(*pack), pack->size));
    }

    void showFragments()
    {
        const PackPtr pack = packs().getEquipDebrisListData();
        if (!pack) return;
        PackItems items = pack->items;
        EquipmentModel::sortDebris(items);
        const std::function compound = [this](protocol::EntryId entryId) { this->compound(entryId); };
        table_.lazyLoad(gridOf<DebrisItem>(
            "ZhuangBeiSPLB", {"Panel_neirong00", "Panel_neirong01", "Panel_neirong02"}, Array::toArray(items, fragmentsInRow), compound, nullptr));
    }

    void compound(protocol::EntryId entryId)
    {
        ask(protocol::ItemService::useItemRequest(Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS, entryId, {}),
            [](const protocol::DropItemsVo&) { ErrorMessageManager::showTip("恭喜您合成装备成功"); });
    }

    /// How many pieces there are, whether any is new, and how many the fragments would make.
    void showMarks()
    {
        showCount();
        const int complete = packs().getEquipDebrisCount();
        setVisibleOf("icon_tishi01", Dots::getInstance().isHideOrShow2Common(Dots::RedPointNotify_ID_ADD_EQUIP));
        setVisibleOf("icon_tishi02", complete > 0);
        setNumber("Label_tishino", complete);
    }

    void expand()
    {
        const PackPtr pack = packs().getEquipListData();
        if (pack) packs().packExpandRequest(pack->type, pack->expandTimes, guarded([this](const protocol::PackSizeVo&) { showCount(); }));
    }

    /// What was new has been seen.
    void onDispose() override
    {
        EquipmentModel::getInstance().clearAddEquips();
        Dots& dots = Dots::getInstance();
        dots.changeNotifycommonRedValue(Dots::RedPointNotify_ID_ADD_EQUIP, Const::RedPointNotify_STATE_HIDE);
        dots.dispatchEvent(
            Dots::RedPointNotify_ID_EQUIP, packs().getEquipDebrisCount() > 0 ? Const::RedPointNotify_STATE_SHOW : Const::RedPointNotify_STATE_HIDE);
    }

    TableViewUtils table_;
    Tabs tabs_;
    std::array<bool, 2> stale_{};  // by tab
    bool waits_ = false;
};

void open(Tab tab)
{
    if (FetchWayView::isOpened()) SceneManager::removeAllUI();
    SceneManager::addUI(std::make_shared<EquipmentView>(tab));
}

}  // namespace

void EquipModule::showEquipView() { open(pieces); }

void EquipModule::openWhatWaits()
{
    const bool compose = PackageManager::getInstance().getEquipDebrisCount() > 0;
    open(compose && !Dots::getInstance().isHideOrShow2Common(Dots::RedPointNotify_ID_ADD_EQUIP) ? fragments : pieces);
}
