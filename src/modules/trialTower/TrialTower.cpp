#include "modules/trialTower/TrialTower.h"

#include <fmt/format.h>

#include "game/data/ChallengeTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/format.h"
#include "game/rules/Errors.h"
#include "game/rules/Tower.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/FightEntryManager.h"
#include "manager/LoadResourceManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/fight/config/ActorConfig.h"
#include "modules/lineup/view/ArrayActor.h"
#include "modules/trialTower/TowerLists.h"
#include "modules/trialTower/TrialTowerModel.h"
#include "protocol/services/fight.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/puppets/figure.h"
#include "utils/DateUtils.h"
#include "utils/DisplayObjectUtils.h"
#include "utils/ItemUtils.h"

using Service = protocol::TrialService;
using Guide = GuideParamsData::daPoLianHuanMaView;
using Model = TrialTowerModel;

namespace {

constexpr stage::Vec2 farAway{700, 250};  // in the window
constexpr double farScale = 0.3, fightScale = 0.25;
constexpr stage::Vec2 chasers[] = {{-40, -6}, {-128, 22}, {-204, -2}};  // in their panel; the first one leads

void showReward(int floor)
{
    const auto prize = rules::tower::prize(floor, Model::getInstance().getIsFirst());
    if (!prize.empty()) AttainPropsWindow::showWindow(prize, AttainPropsWindow::TITLE_TYPE_TRIALTOWER);
}

std::string conditionOf(const FloorConditionData& floor)
{
    const auto row = DataCache::getTrialConditionData(floor.conditionType[0]);
    return row ? formatText(row->condition, floor.conditionValue[0]) : "";
}

/// One floor at a time: its enemy, whom a tap fights, its condition and what it gives.
class TowerWindow : public Window {
public:
    TowerWindow() : Window("TrialTower", "DaPoLianHuanMa"), enemy_(find<stage::Image>("icon_jiaose")), near_(enemy_.position()), lists_(layout())
    {
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_hero, enemy_);
        enemy_.onTap([this] {
            challenge();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_hero);
        });
        enemy_.setTouchable(false);
        EffectManager::playIn(find("Panel_chentu"), "eff_chentu");

        onTapInPeace("btn_guanbi", [this] { close(); });
        onTapInPeace("btn_baoxiang", [] { showReward(model().getInfoData().currentFloor); });
        onTapWhenKnown("btn_zhongzhi", [this] { offerReset(); });
        onTapWhenKnown("btn_sandang", [this] { sweep(); });
        onTapInPeace("btn_baoxiangyulan", [this] { lists_.showChests(); });
        onTapInPeace("btn_paihang", [this] { lists_.showRanks(); });
        onTap("btn_quxiaosaodang", [this] {
            askOnce("btn_quxiaosaodang", Service::cancelSweepRequest(), [this](const protocol::TrialInfoVo& info) {
                const bool swept = info.currentFloor != model().restedAt();
                take(info);
                ErrorMessageManager::showTip(swept ? "奖励已经发放到宝箱处请查收" : "扫荡已停止，挑战次数已退还");
            });
        });

        listen(model(), Model::UPDATA_TIME, [this](std::int64_t left) { setText("Label_shijianno", DateUtils::getTimeString(double(left), true)); });
        listen(model(), Model::UPDATA_FLOOR, [this] { show(); });
        listen(model(), Model::SWEEP_OVER, [this] { fetch(); });
        whenOutdated([this] { fetch(); });
        setHandler([this](stage::NodeEvent event) {
            if (event == stage::NodeEvent::EnteringFinished) tellUnmet();
        });
        fetch();
    }

private:
    static Model& model() { return Model::getInstance(); }

    /// While the riders charge, nothing else can be done.
    void onTapInPeace(std::string_view button, std::function<void()> handler)
    {
        onTap(button, [this, handler = std::move(handler)] {
            if (!fighting_) handler();
        });
    }
    /// What depends on the tower's state waits for it, too.
    void onTapWhenKnown(std::string_view button, std::function<void()> handler)
    {
        onTapInPeace(button, [this, handler = std::move(handler)] {
            if (counting_) handler();
        });
    }

    void fetch()
    {
        model().removeSchedule();  // a running clock would be stopped by the new time
        ask(Service::getTrialInfoRequest(), [this](const protocol::TrialInfoVo& info) { take(info); });
    }

    void take(const protocol::TrialInfoVo& info)
    {
        model().setInfoData(info);
        show();
        if (!counting_) counting_ = every(1, [this] { showAttempts(); });
    }

    void show()
    {
        const protocol::TrialInfoVo& info = model().getInfoData();
        const bool cleared = info.hasNextFloor == 1;
        const int floor = cleared ? info.currentFloor - 1 : info.currentFloor;
        const auto row = DataCache::getFloorConditionData(floor);
        if (!row) return;
        tellOutcome(*row);
        showFirstPass(floor);
        showEnemy(*row, cleared);

        setNumber("Label_cengshuno", floor);
        setText("Label_tongguantiaojian", conditionOf(*row));
        setNumber("Label_cishuno", info.surplusResetTimes);
        setText("Label_shijianno", DateUtils::getTimeString(double(info.countDown), true));
        setNumber("Label_xinghunno", row->spirit);
        setNumber("Label_yinliangno", row->silver);
        setVisibleOf("btn_sandang", !sweeping());
        setVisibleOf("btn_quxiaosaodang", sweeping());
        showAttempts();
    }

    static bool sweeping() { return model().getInfoData().sweepStatus == 1; }

    void tellOutcome(const FloorConditionData& floor)
    {
        if (model().getIsWin()) showReward(model().getInfoData().currentFloor - 1);
        else if (model().getIsFloorWin()) unmet_ = conditionOf(floor);
        model().setIsWin(false);
        model().setIsFloorWin(false);
        tellUnmet();
    }

    /// After a fight the window waits for the city, and the tip with it.
    void tellUnmet()
    {
        if (onStage() && !unmet_.empty()) ErrorMessageManager::showError(std::exchange(unmet_, {}));
    }

    void showFirstPass(int floor)
    {
        const bool first = model().getInfoData().maxFloor < floor;
        model().setIsFirst(first);
        const auto reward = DataCache::getTrialRewardData(floor);
        const auto item = reward ? DataCache::getItemData(reward->firstPassReward) : nullptr;
        setVisibleOf("Panel_shoutongjiangli", first && item);
        if (!item) return;
        const bool chest = rules::tower::hasChest(floor);
        setVisibleOf("btn_baoxiang", chest);
        setVisibleOf("bg_icon", !chest);
        setVisibleOf("bg_icon0", !chest);
        if (!chest) find<stage::Image>("bg_icon0").setPicture(ItemUtils::getItemSmallIcon(item->icon()));
    }

    void showEnemy(const FloorConditionData& floor, bool cleared)
    {
        if (const auto hero = DataCache::getHeroData(floor.monsterHeadId)) enemy_.setPicture(ItemUtils::getHeroBigIcon(*hero));
        enemy_.run(stage::sequence({stage::fadeOut(0.1), stage::fadeIn(1)}));
        setVisibleOf("text_yitongguan", cleared);
        if (cleared) DisplayObjectUtils::setDisplayGray(&enemy_, "trial_img");
        else DisplayObjectUtils::cancelDisplayGray(&enemy_, "trial_img");
        placeEnemy(sweeping() ? inYard(farAway) : near_, sweeping() ? farScale : 1);
        enemy_.setTouchable(!sweeping());
        showChase();
    }

    /// While a sweep runs, the player's heroes are after him.
    void showChase()
    {
        setVisibleOf("Panel_zhuiji", sweeping());
        if (!sweeping() || std::exchange(chased_, true)) return;
        auto heroes = PlayerHeroManager::getInstance().getLineUpHeros();
        heroes.resize(std::min(heroes.size(), std::size(chasers)));
        std::vector<std::string> figures;
        for (const auto& hero : heroes) figures.push_back(ArrayActor::figureOf(*hero));
        LoadResourceManager::loadAssetsTable(
            figures,
            [this, heroes](double share) {
                for (std::size_t i = 0; share >= 1 && i < heroes.size(); ++i) addChaser(*heroes[i], i);
            },
            this);
    }

    void addChaser(const protocol::PlayerHeroVo& hero, std::size_t place)
    {
        const auto runner = ArrayActor::moving(hero, ActionIDConst::RUSH);
        const double leap = 0.2 + 0.03 * double(place);
        runner->setPosition(chasers[place]);
        runner->run(stage::forever(stage::sequence({stage::moveBy(leap, {12, 14}), stage::moveBy(leap, {-12, -14})})));
        find("Panel_zhuiji").addChild(runner, -int(chasers[place].y));
    }

    void placeEnemy(stage::Vec2 place, double scale)
    {
        enemy_.setPosition(place);
        enemy_.setScale(scale);
    }

    stage::Node& yard() { return *enemy_.parent(); }
    stage::Vec2 inYard(stage::Vec2 place) { return yard().fromScene(layout().toScene(place)); }

    void showAttempts()
    {
        const std::string time = untilNext();
        const int attempts = model().getInfoData().challengeTimes;
        setVisibleOf("text_kaida", attempts > 0 && !sweeping() && model().getInfoData().hasNextFloor != 1);
        setText("Label_tiaozhancishu",
            fmt::format("{}/{}   {}", attempts, rules::tower::mostAttempts, attempts < rules::tower::mostAttempts ? time : "       已满"));
    }
    static std::string untilNext() { return DateUtils::getTimeString(double(model().recover())) + "后恢复"; }

    static void tellPassed() { ErrorMessageManager::showError("大破连环马已通关，请重置后再来进行挑战！"); }
    static void tellUsedUp() { ErrorMessageManager::showError("当前楼层挑战次数已经用完" + untilNext()); }

    void challenge()
    {
        if (model().getInfoData().challengeTimes <= 0) return tellUsedUp();
        if (model().getInfoData().hasNextFloor == 1) return tellPassed();
        if (std::exchange(fighting_, true)) return;
        enemy_.setTouchable(false);
        enemy_.stopActions();
        enemy_.run(stage::fadeOut(0.5));
        play("dapolianhuanma_1", [this] {
            placeEnemy(inYard(farAway), fightScale);
            enemy_.run(stage::fadeIn(0.5));
            play("dapolianhuanma_2", [this] { fight(); });
        });
        enemy_.toFront();
    }

    void play(const char* effect, std::function<void()> ended)
    {
        const auto figure = EffectManager::playeArmatureOneTime(effect, true, guarded([ended = std::move(ended)](stage::Figure&) { ended(); }));
        figure->setPosition(near_);
        yard().addChild(figure);
    }

    /// The battle closes this window. Without one the enemy comes back.
    void fight()
    {
        const auto calm = [this] {
            fighting_ = false;
            show();
        };
        askOnce(
            "icon_jiaose", Service::challengeRequest(model().getInfoData().currentFloor),
            [calm](const protocol::FightVo& fight) {
                if (!FightEntryManager::requestTrialTowerFight(fight)) calm();
            },
            [calm](const protocol::AppException* error) {
                ErrorMessageManager::showError(error);
                calm();
            });
    }

    static void refuse(rules::Error reason) { ErrorMessageManager::showError(ErrorMessageManager::toText(reason, {})); }

    void sweep()
    {
        const protocol::TrialInfoVo& info = model().getInfoData();
        if (info.hasNextFloor == 1) return tellPassed();
        if (info.currentFloor > info.maxFloor) return refuse(rules::notPassedYet);
        if (info.challengeTimes <= 0) return tellUsedUp();
        const int floors = info.maxFloor - info.currentFloor + 1;
        const std::string text = fmt::format("扫荡到{}层时自动停止，\n扫荡结束后，将会获得扫荡关卡奖励！\n共{}层，用去{}次挑战，需{}分钟。",
            info.maxFloor, floors, std::min(floors, info.challengeTimes), floors * rules::tower::period / 60'000);
        offer("btn_sandang", text, Service::sweepRequest());
    }
    void offerReset()
    {
        if (model().getInfoData().surplusResetTimes <= 0) return refuse(rules::noResetsLeft);
        offer("btn_zhongzhi", "重置后，大破连环马层数将会变成1层！", Service::resetRequest());
    }

    void offer(std::string button, const std::string& text, protocol::Request<protocol::TrialInfoVo> request)
    {
        const auto confirm = [this, button = std::move(button), request = std::move(request)] {
            askOnce(button, request, [this](const protocol::TrialInfoVo& info) { take(info); });
        };
        CommonHintWindow::showWindow(guarded(confirm), {}, text);
    }

    void onDispose() override { model().removeSchedule(); }

    stage::Image& enemy_;
    const stage::Vec2 near_;
    TowerLists lists_;
    std::string unmet_;  // the condition that the last victory missed
    stage::Scheduler::Id counting_ = 0;
    bool fighting_ = false, chased_ = false;
};

}  // namespace

void TrialTower::show() { SceneManager::addUI(std::make_shared<TowerWindow>()); }
