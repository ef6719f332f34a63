#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "libs/Array.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "modules/hero/HeroItem.h"
#include "modules/hero/HeroModel.h"
#include "modules/hero/HeroModule.h"
#include "modules/sell/SellModule.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "publicUi/DebrisItem.h"
#include "publicUi/GridRow.h"
#include "publicUi/newguider/GuideController.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;
using Guide = GuideParamsData::heroListView;
using Manager = PlayerHeroManager;

constexpr int inRow = 3;
const std::vector<std::string> cells = {"Panel_neirong00", "Panel_neirong01", "Panel_neirong02"};

/// All heroes, or the fragments from which new ones are composed.
class HeroView : public Window {
public:
    explicit HeroView(bool fragments) : Window("HeroView", "YingXiong"), table_(find("Panel_yingxiongsuipian"))
    {
        closeOn("btn_close_nor");
        onTap("btn_suipian01", [this] {
            showTab(true);
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_fragments);
        });
        onTap("btn_hero02", [this] { showTab(false); });
        onTap("btn_kuochong_nor", [this] { expand(); });
        onTap("btn_chushou", [] { SellModule::opeSellView(SellModule::sellType::hero); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_fragments, find("btn_suipian01"));

        find<stage::Image>("icon_tishi01").setPicture("images/NewUi/Text/text_new.png");
        listen(heroes(), Manager::HERO_LIST_UPDATE, [this] { table_.inPlace([this] { refresh(); }); });
        listen(heroes(), Manager::HERODEBRIS_LIST_UPDATE, [this] {
            if (fragments_) table_.inPlace([this] { refresh(); });
            else showMarks();
        });
        showTab(fragments);
    }

private:
    static Manager& heroes() { return Manager::getInstance(); }

    void showTab(bool fragments)
    {
        fragments_ = fragments;
        setVisibleOf("Panel_yingxiong", !fragments);
        setVisibleOf("Panel_suipian", fragments);
        setVisibleOf("btn_kuochong_nor", !fragments);
        setVisibleOf("btn_chushou", !fragments);
        refresh();
    }

    void refresh()
    {
        fragments_ ? showFragments() : showHeroes();
        showMarks();
    }

    void showHeroes()
    {
        const Manager::HeroPackPtr pack = heroes().getHeroList();
        if (!pack) return;
        showCount();
        table_.lazyLoad(gridOf<HeroItem>("YingXiongLB", cells, HeroModel::rowsOfHeroes(pack->heroVos, inRow)));
    }

    void showCount() { setText("text_shuliang", fmt::format("{}/{}", heroes().getUseSize(), heroes().getHeroPackMaxSize())); }

    void showFragments()
    {
        const PackPtr pack = heroes().getHeroDebrisList();
        if (!pack) return;
        const std::function compound = [this](protocol::EntryId entryId) { this->compound(entryId); };
        table_.lazyLoad(
            gridOf<DebrisItem>("ZhuangBeiSPLB", cells, Array::toArray(HeroModel::sorted(pack->items), inRow), compound, HeroModule::showDebrisInfo));
        if (!pack->items.empty())
            GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_compose, find("text_hecheng"));  // the first of them
    }

    void compound(protocol::EntryId entryId)
    {
        askBusy(protocol::ItemService::useItemRequest(Const::GridPackVo_PACK_TYPE_HERO_DEBRIS, entryId, {}), [](const protocol::DropItemsVo&) {
            ErrorMessageManager::showTip("恭喜您合成成功");
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_compose);
        });
    }

    /// New heroes, and how many the fragments would make.
    void showMarks()
    {
        const int complete = heroes().getHeroDebrisCount();
        setVisibleOf("icon_tishi01", Dots::getInstance().isHideOrShow2Common(Dots::RedPointNotify_ID_ADD_HERO));
        setVisibleOf("icon_tishi02", complete > 0);
        find<stage::Text>(find("icon_tishi02"), "text_shuliang").setNumber(complete);
    }

    void expand()
    {
        const Manager::HeroPackPtr pack = heroes().getHeroListWithoutSort();
        if (!pack) return;
        PackageManager::getInstance().packExpandRequest(
            Const::GridPackVo_PACK_TYPE_HERO, pack->expandTimes, guarded([this](const protocol::PackSizeVo&) { showCount(); }));
    }

    /// What was new has been seen.
    void onDispose() override
    {
        Dots& dots = Dots::getInstance();
        dots.changeNotifycommonRedValue(Dots::RedPointNotify_ID_ADD_HERO, Const::RedPointNotify_STATE_HIDE);
        dots.dispatchEvent(
            Dots::RedPointNotify_ID_HERO, heroes().getHeroDebrisCount() > 0 ? Const::RedPointNotify_STATE_SHOW : Const::RedPointNotify_STATE_HIDE);
        heroes().clearAddHeros();
    }

    bool fragments_ = false;
    TableViewUtils table_;
};

void open(bool fragments)
{
    if (FetchWayView::isOpened()) SceneManager::removeAllUI();
    SceneManager::addUI(std::make_shared<HeroView>(fragments));
}

}  // namespace

void HeroModule::openHeroView() { open(false); }

void HeroModule::openWhatWaits()
{
    const bool compose = PlayerHeroManager::getInstance().getHeroDebrisCount() > 0;
    open(compose && !Dots::getInstance().isHideOrShow2Common(Dots::RedPointNotify_ID_ADD_HERO) && !GuideController::isPlaying());
}
