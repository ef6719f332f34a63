#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "libs/Array.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/PropInfoView.h"
#include "modules/pet/model/PetModel.h"
#include "modules/sell/SellModule.h"
#include "modules/snatch/SnatchModule.h"
#include "protocol/services/item.h"
#include "publicUi/GridRow.h"
#include "publicUi/ItemCell.h"
#include "publicUi/PropInfoWindow.h"
#include "publicUi/Tabs.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "publicUi/UsePropWindow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::baoWuSelectView;
using protocol::PackItemPtr;
using Choose = std::function<void(const PackItemPtr&)>;

const std::vector<std::string> halves = {"Panel_zuo", "Panel_you"}, thirds = {"Panel_neirong00", "Panel_neirong01", "Panel_neirong02"};

/// One of two treasures in a row: in the bag with what can be done with it, in the picker with a button to choose it.
class PetListItem : ItemCell {
public:
    PetListItem(stage::Widget& cell, Choose choose) : ItemCell(cell), choose_(std::move(choose)), left_(cell.name() == halves[0]) {}

    void setData(const PackItemPtr& treasure)
    {
        const PetData& row = show(*treasure);
        const auto* own = std::get_if<protocol::PetExtensionVo>(&treasure->extension);
        setText("text_xunyang", fmt::format("+{}", own ? own->tameLevel : 0));
        setText("text_shuxing", PetModel::getPetAddAtt(*treasure));
        auto& wearer = find<stage::Text>("text_zhuangbeiyu");
        wearer.setColor(textColor::green);
        TextFieldUtils::customTextRarityOutline(wearer, PlayerHeroManager::getInstance().getHeroName(treasure->extension->heroId));
        setVisibleOf("icon_tishi", LineUpModel::getInstance().getSuitableEquip(row.type()) == treasure->extension->id);
        for (const char* button : {"btn_shengji", "btn_xunyang"}) setVisibleOf(button, !choose_);
        setVisibleOf("btn_xuanze", choose_ != nullptr);
        find("ic_tubiao").setTouchable(!choose_);
        if (choose_) return offerChoice(treasure);
        onTap("ic_tubiao", [treasure] { PetModule::openPetInfoView(treasure, HeroLineUpMainView::DATA_TYPE::myPlayer); });
        onTap("btn_shengji", [treasure] { PetModule::openPetStrengthenView(treasure); });
        onTap("btn_xunyang", [treasure] { PetModule::openTreasureStrengthenView(treasure); });
    }

private:
    void offerChoice(const PackItemPtr& treasure)
    {
        onTap("btn_xuanze", [this, treasure] {
            if (left_) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_left1);
            choose_(treasure);
        });
        GuideViewManager& guide = GuideViewManager::getInstance();
        if (left_ && !guide.getWidget(Guide::windowId, Guide::widget_left1))
            guide.registWidget(Guide::windowId, Guide::widget_left1, find("btn_xuanze"));
    }

    const Choose choose_;
    const bool left_;
};

/// One of three props in a row.
class PropListItem : ItemCell {
public:
    PropListItem(stage::Widget& cell, Choose use) : ItemCell(cell), use_(std::move(use)) {}

    void setData(const PackItemPtr& prop)
    {
        const PropsData& row = show(*prop);
        description_.reset();
        setNumber("text_shuliang", prop->count);
        setVisibleOf("btn_shiyong", row.props().useable);
        setVisibleOf("icon_tishi", PackageManager::getInstance().hasKeyFor(row.id()));
        onTap("btn_shiyong", [this, prop] { use_(prop); });
        find("ic_tubiao").onTouch([this, &row](stage::Widget& icon, stage::Phase phase, const stage::Touch&) {
            constexpr std::int64_t longestTap = 400;
            const std::int64_t now = stage::App::get().clock().milliseconds();
            if (phase == stage::Phase::Began) {
                description_.emplace(icon, row);
                touchedAt_ = now;
            }
            if (phase == stage::Phase::Ended || phase == stage::Phase::Cancelled) description_.reset();
            if (phase == stage::Phase::Ended && now - touchedAt_ < longestTap) PropInfoWindow::showWindow(row);
        });
    }

private:
    const Choose use_;
    std::optional<PropInfoView> description_;  // while a finger rests on it
    std::int64_t touchedAt_ = 0;
};

/// What the bag and the picker share: however many notices come at once, the list is made once.
class TreasureWindow : public Window {
protected:
    TreasureWindow() : Window("PetView", "DaoJu") { GuideViewManager::getInstance().registWindow(Guide::windowId, *this); }

    void showTreasures(TableViewUtils& table, const PackItems& treasures, const Choose& choose)
    {
        table.lazyLoad(gridOf<PetListItem>("BaoWuLB", halves, Array::toArray(treasures, int(halves.size())), choose));
    }
    void refreshSoon(std::function<void()> refresh)
    {
        if (!std::exchange(waits_, true))
            after(0, [this, refresh = std::move(refresh)] {
                waits_ = false;
                refresh();
            });
    }

private:
    void onDispose() override { PackageManager::getInstance().setAddCount(0); }

    bool waits_ = false;
};

class PetView : public TreasureWindow {
public:
    explicit PetView(PetModule::Page page)
        : count_(find<stage::Text>("text_shuliang")),
          table_(find("Panel_liebiao")),
          tabs_(layout(), {{"Panel_daoju", "btn_daoju"}, {"Panel_baowu", "btn_baowu"}}, [this](int) { refresh(); })
    {
        closeOn("btn_guanbi");
        onTap("btn_kuochong", [this] { expand(); });
        onTap("btn_chushou", [] { SellModule::opeSellView(SellModule::sellType::prop); });
        onTap("btn_duobao", [this] {
            if (!ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_SNATCH)) return;
            close();
            SnatchModule::openSnathcView();
        });
        listen(packs(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { changed(PetModule::Page::Props); });
        listen(packs(), PackageManager::UPDATE_PETS_PACKAGE, [this] { changed(PetModule::Page::Treasures); });
        tabs_.open(int(page));
    }

private:
    static PackageManager& packs() { return PackageManager::getInstance(); }
    PetModule::Page page() const { return PetModule::Page(tabs_.current()); }
    PackPtr pack() const { return page() == PetModule::Page::Props ? packs().getPropListData() : packs().getPetPackVo(); }

    void changed(PetModule::Page changed)
    {
        if (changed == page()) refreshSoon([this] { table_.inPlace([this] { refresh(); }); });
    }

    void refresh()
    {
        const bool props = page() == PetModule::Page::Props;
        setVisibleOf("btn_chushou", props);
        const PackPtr pack = this->pack();
        if (!pack) return;
        showCount();
        if (!props) return showTreasures(table_, pack->items, {});
        const Choose use = [this](const PackItemPtr& prop) { useProp(prop); };
        table_.lazyLoad(gridOf<PropListItem>("DaoJuLB", thirds, Array::toArray(pack->items, int(thirds.size())), use));
    }

    void showCount()
    {
        if (const PackPtr pack = this->pack()) count_.setText(fmt::format("{}/{}", PackageManager::getUseSize(*pack), pack->size));
    }

    void expand()
    {
        if (const PackPtr pack = this->pack())
            packs().packExpandRequest(pack->type, pack->expandTimes, guarded([this](const protocol::PackSizeVo&) { showCount(); }));
    }

    void useProp(const PackItemPtr& prop)
    {
        const PropsData& row = *DataCache::getPropsData(prop->itemId);
        const auto use = [this, &row, entry = prop->id](int count) {
            askBusy(protocol::ItemService::useItemRequest(Const::GridPackVo_PACK_TYPE_PROPS, entry, {std::to_string(count)}),
                [&row, count](const protocol::DropItemsVo& got) { UsePropGetAwardWindow::showUsed(row, count, got); });
        };
        prop->count > 1 ? UsePropWindow::showWindow(row, guarded(use), prop->count) : use(1);
    }

    stage::Text& count_;  // rows have one of that name, too
    TableViewUtils table_;
    Tabs tabs_;
};

class Picker : public TreasureWindow {
public:
    Picker(int carrySlot, Choose choose)
        : carrySlot_(carrySlot),
          choose_(std::move(choose)),
          sheet_(find("Panel_xuanze")),
          count_(find<stage::Text>(sheet_, "text_shuliang")),
          table_(find("Panel_xuanzeliebiao"))
    {
        sheet_.setVisible(true);
        find(sheet_, "btn_guanbi").onTap([this] { close(); });
        listen(PetModel::PET_DATA_UPDATA, [this] {
            refreshSoon([this] {
                table_.inPlace([this] { refresh(); });
                after(0.05, GuideController::reGuide);
            });
        });
        refresh();
    }

private:
    void refresh()
    {
        const PackItems treasures = PetModel::getSelectPet(carrySlot_);
        count_.setNumber(std::int64_t(treasures.size()));
        showTreasures(table_, treasures, [this](const PackItemPtr& treasure) {
            choose_(treasure);
            close();
        });
    }

    const int carrySlot_;
    const Choose choose_;
    stage::Widget& sheet_;
    stage::Text& count_;
    TableViewUtils table_;
};

}  // namespace

void PetModule::openPetView(Page page) { SceneManager::addUI(std::make_shared<PetView>(page)); }

void PetModule::openPetSelectView(int carrySlot, Choose choose) { SceneManager::addUI(std::make_shared<Picker>(carrySlot, std::move(choose))); }
