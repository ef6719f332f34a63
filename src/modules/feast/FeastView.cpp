#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "manager/PlayerManager.h"
#include "modules/feast/FeastHeroView.h"
#include "modules/feast/FeastModel.h"
#include "modules/feast/FeastModule.h"
#include "modules/feast/FeastPanels.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/sports/SportsModule.h"
#include "modules/store/StoreModule.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "publicUi/IconPanel.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ItemUtils.h"
#include "utils/TableViewUtils.h"

namespace {

using Guide = GuideParamsData::partyView;
using protocol::FeastHeroVo;
using protocol::FeastService;
using protocol::FeastUpgradeVo;
using protocol::FeastVo;

class FeastView : public Window {
public:
    FeastView()
        : Window("FeastView", "YanHui"),
          pager_(
              layout(), [this](int way) { return neighbour(way) != nullptr; },
              [this](int way) {
                  if (const FeastHeroVo* next = neighbour(way)) select(next->heroId);
              }),
          foodTable_(find("Panel_liebiao"), true),
          additions_(find("Panel_shuxing")),
          achievements_(find("Panel_chengjiu")),
          heroes_(find("Panel_yingxiong"), [this](int heroId) { select(heroId); })
    {
        wireButtons();
        EffectManager::playIn(find("Panel_denglong"), "eff_denglong");
        EffectManager::playIn(find("Panel_zhengqi"), "eff_zhengqi");
        foodTable_.lazyLoad(rowsOf<IconPanel>([this] { return int(food_.size()); }, [this](IconPanel& icon, int index) { showFood(icon, index); }));
        listen(PackageManager::getInstance(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { FoodData(); });

        PlayerManager& player = PlayerManager::getInstance();
        for (const auto* event : {&PlayerManager::PLAYER_POWER_UPDATE, &PlayerManager::PLAYER_GOLD_UPDATE, &PlayerManager::PLAYER_SILVER_UPDATE})
            listen(player, *event, [this] { setTopInfo(); });
        setTopInfo();
        updataView();
        FoodData();
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { load(); });
        load();
    }

private:
    static FeastModel& model() { return FeastModel::getInstance(); }

    void wireButtons()
    {
        closeOn("btn_close_nor");
        onSingleTap("btn_yijianzengsong", [this] {
            if (heroId_) give(FeastService::oneKeyGiveRequest(heroId_));
        });
        onTap("btn_xianshishuxing", [this] {
            additions_.showAddition(guest());
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_additionView);
        });
        onTap("btn_chengjiu", [this] {
            if (loaded_) achievements_.showAchievement(model().getFeastData()->totalFriendlyLevel);
        });
        onTap("btn_yingxiong", [this] {
            if (loaded_) heroes_.showHeroList();
        });
        onTap("btn_shangdian", [this] {
            if (!loaded_) return;
            close();
            StoreModule::openPropsFor(protocol::GameModelConst::PropsData_PROPS_LOGIC_ID_FEAST);
        });
        onTap("btn_jingji", [this] {
            if (!loaded_) return;
            close();
            SportsModule::openSports(SportsModule::Page::Exchange, 0);
        });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_additionView, find("btn_xianshishuxing"));
    }

    void setTopInfo()
    {
        setNumber("text_zhandouli", me::power());
        setNumber("text_yuanbao", me::gold());
        setNumber("text_yinliang", me::silver());
    }

    void load()
    {
        ask(FeastService::getFeastHeroListRequest(), [this](const FeastVo& feast) { starSucces(feast); });
    }

    void starSucces(const FeastVo& feast)
    {
        model().setFeastData(feast);
        loaded_ = true;
        const auto& guests = feast.feastHeroListVo;
        if (!guest()) heroId_ = feast.choiceHeroId == 0 && !guests.empty() ? guests[0].heroId : feast.choiceHeroId;
        if (!guest()) heroId_ = 0;
        select(heroId_);
    }

    // ------------------------------------------------------------ the hero on show

    const FeastHeroVo* guest(int way = 0) const
    {
        if (!loaded_ || !heroId_) return nullptr;
        const auto& guests = model().getFeastData()->feastHeroListVo;
        const auto chosen = std::ranges::find(guests, heroId_, &FeastHeroVo::heroId);
        if (chosen == guests.end()) return nullptr;
        const auto place = chosen - guests.begin() + way;
        return place >= 0 && place < std::ssize(guests) ? &guests[std::size_t(place)] : nullptr;
    }
    const FeastHeroVo* neighbour(int way) const { return guest(way); }

    void select(int heroId)
    {
        heroId_ = heroId;
        pager_.refresh(DataCache::getHeroData(heroId));
        updataView();
    }

    void updataView()
    {
        const FeastHeroVo* guest = this->guest();
        const auto hero = guest ? DataCache::getHeroData(guest->heroId) : nullptr;
        setText("text_xingshu", hero ? std::to_string(guest->friendlyLevel) : "");
        setText("text_juesemingcheng", hero ? FeastModel::getName(*hero) : "");
        setVisibleOf("bg_juesemingcheng", hero);
        setText("text_jilv02", fmt::format("{:.14g}%", hero ? guest->odds * 100 : 0));
        setGauge("pb_haogan", "text_jilvzhi", hero ? guest->nowExperience : 0, hero ? FeastModel::getNeededExperience(*guest, *hero) : 1);
        if (!hero) setText("text_jilvzhi", "");
        showPortions();
    }

    // ------------------------------------------------------------ the food

    void FoodData()
    {
        const PackPtr props = PackageManager::getInstance().getPropListData();
        food_ = props ? FeastModel::getFood(props->items) : PackItems{};
        setVisibleOf("ic_meishi", food_.empty());
        setVisibleOf("Panel_liebiao", !food_.empty());
        setVisibleOf("btn_yijianzengsong", !food_.empty());
        foodTable_.updateItems();
        showPortions();
    }

    /// What all of it is, and who would get it.
    void showPortions()
    {
        int portions = 0;
        for (const auto& food : food_) portions += food->count;
        const bool hungry = guest() && guest()->friendlyLevel < std::ssize(DataCache::getDataList<FeastUpgradeData>());
        const auto hero = hungry ? DataCache::getHeroData(heroId_) : nullptr;
        setText("text_fenshu", hero && portions > 0 ? fmt::format("共{}份，送给{}", portions, FeastModel::getName(*hero)) : "");
    }

    void showFood(IconPanel& icon, int index)
    {
        const protocol::PackItemVo& item = *food_[std::size_t(index)];
        const PropsData& row = *DataCache::getPropsData(item.itemId);
        icon.setData(row, item.count);
        icon.setNameString(fmt::format("好感度+{}", FeastModel::getFavour(row)));
        icon.setClickCallBack([this, entryId = item.id] {
            if (heroId_) give(FeastService::upgradeFeastHeroRequest(heroId_, entryId));
        });
    }

    void give(const protocol::Request<FeastUpgradeVo>& request)
    {
        askBusy(request, [this](const FeastUpgradeVo& fed) { upGradeSucces(fed); });
    }

    void upGradeSucces(const FeastUpgradeVo& fed)
    {
        model().setUpgradeFeastData(fed);
        updataView();
        FoodData();
        if (fed.addLevel <= 0) return ErrorMessageManager::showTip(fmt::format("赠送成功，获得经验{}！", fed.addExp));
        const auto flash = layout().addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_FEAST, true, [fed](stage::Figure&) {
            const std::string hits = fed.crit > 0 ? fmt::format(",本次赠送共暴击{}次,", fed.crit) : "";
            ErrorMessageManager::showTip(fmt::format("赠送成功，获得经验{}！好感度等级提升{}级{}", fed.addExp, fed.addLevel, hits));
            ErrorMessageManager::showMoveText(FeastModel::getGained(fed));
        }));
        flash->setPosition(layout().fromScene(pager_.centre()));
    }

    FeastHeroView pager_;
    TableViewPanel foodTable_;
    AdditionPanel additions_;
    AchievementPanel achievements_;
    HeroListPanel heroes_;
    PackItems food_;
    bool loaded_ = false;
    int heroId_ = 0;  // who is on show; 0 for nobody
};

}  // namespace

void FeastModule::openFeastView() { SceneManager::addUI(std::make_shared<FeastView>()); }
