#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Site.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/ModuleOpenManager.h"
#include "manager/PlayerManager.h"
#include "modules/site/SiteControl.h"
#include "modules/site/SiteModule.h"
#include "modules/site/model/SiteModel.h"
#include "modules/site/view/SiteBuildView.h"
#include "protocol/game_model_const.h"
#include "protocol/services/player.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/DateUtils.h"
#include "utils/DelayCall.h"

namespace {

struct Point {
    stage::Vec2 city;                   // its lower left corner
    std::array<stage::Vec2, 2> clouds;  // over it while it is closed
};
constexpr std::array<Point, 8> points{{
    {{5, 322}, {{{82, 452}, {170, 382}}}},
    {{192, 153}, {{{240, 227}, {372, 286}}}},
    {{13, 16}, {{{199, 77}, {153, 137}}}},
    {{503, 16}, {{{570, 110}, {659, 165}}}},
    {{475, 208}, {{{600, 344}, {560, 302}}}},
    {{274, 367}, {{{349, 517}, {432, 466}}}},
    {{485, 380}, {{{679, 520}, {637, 472}}}},
    {{711, 326}, {{{786, 412}, {874, 471}}}},
}};

constexpr stage::Vec2 cloudsToCity{-10, -48};

/// The land with its eight cities.
class SiteView : public Window, public CoversView {
public:
    SiteView() : Window("SiteView", "DiPan"), land_(layout().addChild(std::make_shared<stage::Widget>()))
    {
        stage::Widget& ground = find("bg_ditu");
        ground.setScale(std::max({1.0, GameScreen::GAME_WIDTH / ground.size().width, GameScreen::GAME_HEIGHT / ground.size().height}));
        for (const char* name : {"text_chuizi", "text_zongdengji", "text_haixudengji"}) setNumber(name, 0);
        setText("text_shijian", "");
        showPower();
        listen(PlayerManager::getInstance(), PlayerManager::PLAYER_POWER_UPDATE, [this] { showPower(); });
        listen(SiteModel::GET_SITE_DATA, [this] { build(); });
        listen(SiteModel::UPDATE_HAMMER_NUMBER, [this] { showHammers(); });
        listen(SiteModel::NEW_CITY_OPEN_NOTIFY, [this] { openCities(); });
        for (const char* event : {SiteModel::SITE_UPGRADE_NOTIFY, SiteModel::CITY_SPECIALTY_UPDATE}) listen(event, [this] { refresh(); });
        whenOutdated(SiteControl::getSiteVO);
        every(1, [this] {
            showHammers();
            for (const auto& place : places_) place.city->tick();
        });
        closeOn("btn_fanhui");
    }

private:
    struct Place {
        std::shared_ptr<SiteBuildView> city;
        std::vector<std::shared_ptr<stage::Image>> clouds;
    };
    static SiteModel& model() { return SiteModel::getInstance(); }

    void showPower() { setNumber("text_zhandouli", me::power()); }

    void build()
    {
        for (const Place& place : std::exchange(places_, {})) {
            place.city->dispose();
            for (const auto& cloud : place.clouds) cloud->dispose();
        }
        for (int id = 1; id <= int(points.size()); ++id) {
            const Point& point = points[std::size_t(id - 1)];
            Place place{land_->addChild(std::make_shared<SiteBuildView>(id, [this, id] { raised(id); })), {}};
            place.city->setPosition(point.city);
            for (int cloud = 0; !model().getCity(id) && cloud < 2; ++cloud) {
                const std::string picture = "images/NewUi/BackGround/bg_dpyun0" + std::to_string(cloud) + ".png";
                place.clouds.push_back(land_->addChild(std::make_shared<stage::Image>(picture), 1));
                place.clouds.back()->setPosition(point.clouds[std::size_t(cloud)] + cloudsToCity);
            }
            places_.push_back(std::move(place));
        }
        showLevels();
        showHammers();
    }

    void refresh()
    {
        for (const Place& place : places_) place.city->refresh();
        showLevels();
    }

    /// The clouds part over those that have opened.
    void openCities()
    {
        for (std::size_t i = 0; i < places_.size(); ++i) {
            if (places_[i].clouds.empty() || !model().getCity(int(i) + 1)) continue;
            for (double way = -100; const auto& cloud : std::exchange(places_[i].clouds, {})) {
                cloud->run(stage::sequence({stage::together({stage::moveBy(0.5, {way, 0}), stage::fadeOut(0.52)}), stage::removeSelf()}));
                way = -way;
            }
            places_[i].city->refresh();
            raised(1);
        }
    }

    /// All held together, and how much more opens the next one.
    void showLevels()
    {
        const int total = model().totalLevel();
        const auto& sites = DataCache::getDataList<SiteData>();
        const auto next = std::ranges::find_if(sites, [](const SiteData& site) { return !model().getCity(site.id); });
        setNumber("text_zongdengji", total);
        setNumber("text_haixudengji", next == sites.end() ? 0 : std::max(0, next->openLevel - total));
        setVisibleOf("Panel_xiayicheng", next != sites.end());
        setVisibleOf("text_quankai", next == sites.end());
    }

    void showHammers()
    {
        setNumber("text_chuizi", model().hammers());
        const std::int64_t left = model().untilHammer();
        setText("text_shijian", left > 0 ? DateUtils::getTimeString(double(left)) : "");
    }

    /// The new strength flies from the city to the player's power.
    void raised(int siteId)
    {
        showLevels();
        const stage::Widget& power = find("text_zhandouli");
        const stage::Vec2 goal = layout().fromScene(power.toScene({power.size().width / 2, power.size().height / 2}));
        constexpr stage::Vec2 middleOfCity{90, 86};
        constexpr int above = 5, loops = 2;
        const auto swords = layout().addChild(EffectManager::getArmature("eff_zhandoulitisheng_1", loops), above);
        swords->setPosition(points[std::size_t(siteId - 1)].city + middleOfCity);
        const auto arrive = [this, goal] {
            layout().addChild(EffectManager::playeArmatureOneTime("eff_zhandoulitisheng_3", true), above)->setPosition(goal);
        };
        swords->run(stage::sequence({stage::moveTo(2, goal), stage::call(arrive), stage::removeSelf()}));
    }

    const std::shared_ptr<stage::Widget> land_;
    std::vector<Place> places_;
};

}  // namespace

void SiteModule::openSiteView(bool afterVictory)
{
    if (SceneManager::getUIByName("SiteView")) return;
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    const bool opened = player && player->siteOpen;  // for this player, whatever the level
    if (!opened && !ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_SITE)) return;
    SceneManager::addUI(std::make_shared<SiteView>());
    SiteControl::getSiteVO();
    constexpr double victoryTold = 2.5;  // as its tip fades
    const auto tell = [] { ErrorMessageManager::showTip(fmt::format("城市升到{}级，可获得特产", rules::firstSpecialtyLevel)); };
    if (afterVictory) DelayCall::delay(tell, victoryTold);
}
