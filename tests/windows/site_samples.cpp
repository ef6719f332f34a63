/*
 * Enters the windows of the city map with made-up cities in place of the server's. Each sample
 * writes a SiteInfoVo into SiteModel; the map is opened before that and keeps the values by a
 * listener, while the upgrade and specialty windows are opened after it, since they look their
 * city up by id. The attack windows take only an id.
 */
#include "game/data/ArenaTables.h"
#include "modules/site/SiteModule.h"
#include "modules/site/model/SiteModel.h"
#include "protocol/game_model_const.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/app.h"

namespace {

using namespace protocol;

// In milliseconds: 60 * 60 * 1000.
constexpr std::int64_t hour = 3'600'000;

/// One that shows all it can.
SitePtr busy(int id)
{
    // The id varies the picture: city 1 gets level 100, icon 2, quality 2 and output that is due,
    // city 2 level 101, icon 1216, quality 3 and a wait one second short of 168 hours.
    auto city = std::make_shared<SiteVo>();
    city->id = id;
    city->level = 99 + id;
    city->active = city->occupy = city->upgrade = true;
    city->upgradeCD = hour, city->totalUpgradeTime = 2 * hour;
    city->outputItems = {2}, city->outputItemNumber = {80};
    city->typeIcon = id % 2 ? 2 : 1216;
    city->itemQuality = 1 + id % 3;
    city->outputCD = id % 2 ? 0 : 168 * hour - 1000;
    return city;
}

SitePtr open(int id, bool held, int level)
{
    auto city = std::make_shared<SiteVo>();
    city->id = id;
    city->level = level;
    city->active = true;
    city->occupy = held;
    return city;
}

/// The map keeps these values, also when the server has answered.
void map(const SiteInfoVo& territory)
{
    SiteModule::openSiteView();
    SiteModel::getInstance().setSiteVo(territory);
    const View* window = SceneManager::getUIByName("SiteView");
    if (!window) return;
    // Shared, because the listener may be copied and all copies must see one flag.
    const auto own = std::make_shared<bool>(false);
    const auto again = [territory, own](const std::any&) {
        // Writing the values back can announce site data again; the flag makes that inner call
        // return at once instead of running in a circle.
        if (std::exchange(*own, true)) return;
        SiteModel::getInstance().setSiteVo(territory);
        *own = false;
    };
    // Tied to the window's lifetime, so the values are no longer forced on the model when the map
    // is gone.
    stage::App::get().events().listen(SiteModel::GET_SITE_DATA, again, window->lifetime());
}

void specialty(int kind, int grade, std::size_t items, std::int64_t left)
{
    // Starts from the full city and replaces only what the specialty window is to vary.
    const SitePtr city = busy(1);
    city->typeIcon = kind, city->itemQuality = grade, city->outputCD = left;
    city->outputItems.clear(), city->outputItemNumber.clear();
    // One item means the kind itself, once; more are taken from drops, 9999 of each. Items and
    // numbers are parallel lists, so both are filled in the same step.
    for (const DropItemVo& item : items > 1 ? drops(items, 9999) : std::vector<DropItemVo>{{kind, 1}})
        city->outputItems.push_back(item.itemDataId), city->outputItemNumber.push_back(item.count);
    // The model then holds city 1 alone, the id that is opened next.
    SiteModel::getInstance().setSiteVo({{city}, 0, 0, 0, 0});
    SiteModule::openCitySpecialtyInfoView(1);
}

const Samples territory([] {
    return std::vector<Sample>{
        {"SiteView", "one",
            [] {
                map({{open(1, false, 1)}, 10, 0, 0, 0});
            }},
        {"SiteView", "all",
            [] {
                SiteInfoVo all{{}, 9, 0, 299'000, 0};
                // Odd ids have output that is due, even ones still wait, so both states stand on
                // one map.
                for (int id = 1; id <= 8; ++id) all.sites.push_back(busy(id));
                map(all);
            }},
        {"AttackCityView", "first", [] { SiteModule::openAttackCityView(1); }},
        {"AttackCityView", "last", [] { SiteModule::openAttackCityView(8); }},
        {"CityUpgradeView", "low",
            [] {
                SiteModel::getInstance().setSiteVo({{open(1, true, 1)}, 0, 0, 0, 0});
                SiteModule::openCityUpgradeView(1);
            }},
        {"CityUpgradeView", "high",
            [] {
                SiteModel::getInstance().setSiteVo({{open(2, true, 199)}, 0, 0, 0, 0});
                SiteModule::openCityUpgradeView(2);
            }},
        {"CitySpecialtyInfoView", "gold", [] { specialty(2, 1, 1, 4 * hour); }},
        {"CitySpecialtyInfoView", "bag", [] { specialty(1216, 1, 1, 168 * hour - 1000); }},
        {"CitySpecialtyInfoView", "eight", [] { specialty(9, 1, 8, hour); }},
    };
});

}  // namespace
