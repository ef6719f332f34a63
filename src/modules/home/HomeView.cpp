#include <fmt/format.h>

#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PackageManager.h"
#include "modules/home/HomeModel.h"
#include "modules/home/HomeModule.h"
#include "modules/home/HomePlantItem.h"
#include "modules/home/HomeRewardView.h"
#include "protocol/game_model_const.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/DescribleWindow.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

using protocol::HomeLightVo;
using protocol::HomeService;
using protocol::HomeVo;
using protocol::PlantVo;

constexpr int progressStep = 5;  // of the planting, in percent a frame
constexpr double flightSeconds = 0.4;
constexpr double leastShareWithHead = 0.1;

/// The garden, where the player plants what is wanted today.
class HomeView : public Window, public CoversView {
public:
    HomeView()
        : Window("HomeView", "JiaYuan"),
          offered_(find("Panel_KeXuan")),
          wanted_(find("Panel_XianShi")),
          reward_(find("Panel_LingQuJiangLi"), [this] { showDot(); }),
          glow_(find("Panel_GuangXiao")),
          glowWidth_(glow_.size().width)
    {
        offered_.setTouchFunc([this](const PlantVo& plant, stage::Vec2 from) { choose(plant, from); });
        setNumber("Text_YuanBaoShu", rules::otherPlantsPrice);
        addGlow();
        EffectManager::playIn(find("Panel_HuaBan"), "eff_jiayuan");
        closeOn("Btn_GuanBi");
        onTap("Btn_ShuoMing", HomeModule::openHomeDecsView);
        onTap("Btn_LingQuJiangLi", [this] {
            if (loaded_) reward_.show();
        });
        onSingleTap("Btn_ShuaXin", [this] { refresh(); });
        listen(PackageManager::getInstance(), PackageManager::UPDATE_PROPS_PACKAGE, [this] { showProps(); });
        whenOutdated([this] { load(); });
        load();
    }

private:
    static HomeVo& home() { return *HomeModel::getInstance().getHomeVo(); }

    void load()
    {
        ask(HomeService::getHomeRequest(), [this](const HomeVo& home) { updateHoemVo(home); });
    }

    void updateHoemVo(const HomeVo& home)
    {
        HomeModel::getInstance().setHomeVo(home);
        loaded_ = true;
        offered_.updateData(home.plants);
        wanted_.updateData(home.illumePlants);
        setNumber("AtlasLabel_ShuZi02", home.rewardHarmony4);
        for (const char* words : {"AtlasLabel_ShuZi02", "AtlasLabel_ShuZi01", "Txt_NeiRong01"}) setVisibleOf(words, home.rewardHarmony4 > 0);
        setVisibleOf("Txt_NeiRong05", home.rewardHarmony4 <= 0);
        showNumbers();
        showDot();
        if (find("Panel_LingQuJiangLi").visible()) reward_.show();
    }

    void showNumbers()
    {
        setNumber("Text_CiShu", home().selects);
        setNumber("Text_ShuaXin", home().freeRefreshTimes);
        showProps();
        constexpr int most = rules::mostHarmony;
        setText("Text_HeMuZhi", fmt::format("{}/{}", home().harmony, most));
        const int percent = std::clamp(home().harmony * 100 / most, 0, 100);
        find<stage::ProgressBar>("ProgressBar_JingDu").setPercent(percent);
        const double share = percent / 100.0;
        glow_.setSize({glowWidth_ * share, glow_.size().height});
        head_->setPosition(glow_.position() + stage::Vec2{glow_.size().width, glow_.size().height / 2});
        head_->setVisible(share > leastShareWithHead);
    }

    void showProps() { setNumber("Text_YongYou", PackageManager::getInstance().getPropsNum(rules::plantToken)); }
    void showDot() { setVisibleOf("Icon_TiShi", home().getAwardNumber > home().getAwardTimes); }

    /// The bar shines as far as it is full; its head may stand out.
    void addGlow()
    {
        const auto shine = glow_.addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_HOME_PLANT_PRO_1));
        shine->setPosition(glowWidth_ / 2, glow_.size().height / 2);
        head_ = glow_.parent()->addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_HOME_PLANT_PRO), glow_.z());
        find("Text_HeMuZhi").toFront();
        glow_.setSize({0, glow_.size().height});
        head_->setVisible(false);
    }

    // ------------------------------------------------------------ planting

    void choose(const PlantVo& plant, stage::Vec2 from)
    {
        if (!loaded_) return;
        if (home().selects <= 0) return ErrorMessageManager::showError("今日种植次数已经用完！");
        if (plant.matching || !offered_.isLightItem()) return lightPlant(plant.id, from);
        CommonHintWindow::showWindow(guarded([this, plant, from] { lightPlant(plant.id, from); }), {}, "已有合适的植物？真的要种植别的吗？");
    }

    void lightPlant(int plantId, stage::Vec2 from)
    {
        if (planting_.underWay() || find("Panel_ZhongZhiZhong").visible()) return;
        auto& bar = find<stage::ProgressBar>("Pb_JinDu");
        bar.setPercent(0);
        setVisibleOf("Panel_ZhongZhiZhong", true);
        frames_ = every(0, [this, &bar, plantId, from] {
            if (bar.percent() + progressStep < 100) return bar.setPercent(bar.percent() + progressStep);
            stage::App::get().scheduler().remove(frames_);
            setVisibleOf("Panel_ZhongZhiZhong", false);
            send(plantId, from);
        });
    }

    void send(int plantId, stage::Vec2 from)
    {
        const auto answered = [this, from](const HomeLightVo& planted) { show(planted, from); };
        planting_.ask(HomeService::lightRequest(plantId), guarded(answered));
    }

    void show(const HomeLightVo& planted, stage::Vec2 from)
    {
        home().selects = std::max(0, home().selects - 1);
        home().harmony = std::min(home().harmony + 1, rules::mostHarmony);
        if (planted.awardNumber) home().getAwardNumber = *planted.awardNumber;
        offered_.updateData(planted.plants);
        wanted_.updateLightData(planted.index);
        showNumbers();

        const std::function<void()> tell = [award = planted.lightAward] {
            if (award && !award->empty()) UsePropGetAwardWindow::showView(*award);
        };
        if (!planted.allLight) {
            if (planted.index >= 0) fly(from, tell);
            return;
        }
        ask(
            HomeService::getHomeRequest(),
            [this, from, tell](const HomeVo& home) {
                updateHoemVo(home);
                fly(from, tell);
            },
            [tell](const protocol::AppException* error) {
                ErrorMessageManager::showError(error);
                tell();
            });
    }

    /// A spark from the plant to the head of the bar, where it bursts.
    void fly(stage::Vec2 from, const std::function<void()>& arrived)
    {
        const stage::Vec2 head = layout().fromScene(head_->parent()->toScene(head_->position()));
        const auto spark = layout().addChild(EffectManager::getHomeEffect(1), 1);
        spark->setPosition(layout().fromScene(from));
        const auto burst = [this, head, arrived] {
            const auto last = std::make_shared<stage::Weak<stage::Figure>>();
            const auto figure = EffectManager::getHomeEffect(1, [last, arrived] {
                if (const auto played = last->lock()) played->removeFromParent();
                arrived();
            });
            *last = figure;
            layout().addChild(figure, 1)->setPosition(head);
        };
        spark->run(stage::sequence({stage::moveTo(flightSeconds, head), stage::call(burst), stage::removeSelf()}));
    }

    // ------------------------------------------------------------ other plants

    void refresh()
    {
        if (!loaded_) return;
        if (home().selects <= 0) return ErrorMessageManager::showError("今日种植次数已经用完！无法刷新");
        if (!offered_.isLightItem()) return sendRefresh();
        CommonHintWindow::showWindow(guarded([this] { sendRefresh(); }), {}, "已经存在目标植物，是否确定刷新");
    }

    void sendRefresh()
    {
        askOnce("Btn_ShuaXin", HomeService::refreshPlantRequest(), [this](const std::vector<PlantVo>& plants) {
            home().freeRefreshTimes = std::max(0, home().freeRefreshTimes - 1);
            offered_.updateData(plants);
            showNumbers();
        });
    }

    HomePlantItem offered_, wanted_;
    HomeRewardView reward_;
    stage::Widget& glow_;
    const double glowWidth_;
    std::shared_ptr<stage::Figure> head_;
    bool loaded_ = false;
    OneRequest planting_;
    stage::Scheduler::Id frames_ = 0;
};

}  // namespace

void HomeModule::openHomeView()
{
    if (ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_HOME)) SceneManager::addUI(std::make_shared<HomeView>());
}

void HomeModule::openHomeDecsView()
{
    DescribleWindow::showWindow(" 1.选择任意植物可以获得1点亲密度；点亮种植数上的一组目标植物，可以获得额外亲密度奖励，\n"
                                " 2.通过获得亲密度可以兑换奖励，亲密度越多，奖励越丰厚；\n"
                                " 3.每日凌晨0点刷新亲密度以及亲密度奖励，记得及时领取哦；");
}
