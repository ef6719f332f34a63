#include "game/data/ItemData.h"
#include "manager/PlayerManager.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/snatch/model/SnatchModel.h"
#include "modules/snatch/view/PetDebrisInfoView.h"
#include "modules/snatch/view/SnatchListView.h"
#include "modules/sports/SportsModule.h"
#include "modules/sports/model/SportsModel.h"
#include "samples.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

using namespace protocol;
using Page = SportsModule::Page;

const char* const longestName = "天下第一大英雄哥";

AthleticsRivalVo rival(int rank, const Id& id, int heroes, int level, std::int64_t amount)
{
    const std::vector<int> six{531, 511, 515, 522, 510, 103};
    return {id, rank, level, longestName, {six.begin(), six.begin() + heroes}, level > 50 ? 9 : 0, rank % 2 == 0, {amount, amount / 100}};
}

/// The window shows these values, also when the server has answered what it asks for first.
void insist(EventDispatcher& model, const Event<>& event, const char* window, const std::function<void()>& set)
{
    set();
    const auto answered = std::make_shared<bool>(false);
    const auto again = [set, answered] {
        if (!std::exchange(*answered, true)) set();
    };
    if (const View* opened = SceneManager::getUIByName(window)) model.addEventListener(event, again, opened->lifetime());
}

/// The list as it stands when the player is at that place of it, counted from 0.
void arena(Page page, int ownPlace, int heroes, std::int64_t amount)
{
    SportsModule::openSports(page, 0);
    AthleticsInfoVo info;
    for (int place = 0; place < 12; ++place)
        info.athleticsRivals.push_back(rival(
            1 + 85 * place, place == ownPlace ? PlayerManager::getInstance().getPlayerInfo()->id : Id(1000 + place), heroes, heroes * 15, amount));
    for (int place = 1; place <= 10; ++place) info.frontTenRanking.push_back(rival(place, place, heroes, 100, amount));
    info.countDown = 86'399'000;
    insist(SportsModel::getInstance(), SportsModel::SPORTS_INFO_UPDATE, "SportsView", [info] { SportsModel::getInstance().setSportsVo(info); });
}

/// The overview with that treasure chosen, and so many of each of its fragments.
void raids(int petDataId, int count)
{
    const PetData& treasure = *DataCache::getPetData(petDataId);
    SnatchPetVo pet{petDataId, 1, {}};
    for (int part = petDataId * 10 + 1; DataCache::getItemData(part); ++part) pet.debrisItems.push_back({part, part % 2 ? count : count / 2});
    SnatchModule::openSnathcView(treasure.type() == 6 ? SnatchModule::MOUNT_TYPE : SnatchModule::SUMMON_TYPE);
    const SnatchPetsVo overview{{pet}, count ? 86'399'000 : 0};
    insist(SnatchModel::getInstance(), SnatchModel::UPDATE_PET_DEBRIS_DATA, "SnatchView",
        [overview] { SnatchModel::getInstance().setPetDebrisData(overview); });
}

void targets(int heroes)
{
    std::vector<SnatchPlayerVo> players;
    const std::vector<int> six{531, 511, 515, 522, 510, 103};
    for (int rate = 5; rate >= 1; --rate)
        players.push_back({Id(1000 + rate), rate != 3, rate, 15 * heroes, longestName, {six.begin(), six.begin() + heroes}, heroes, 99'999'999});
    SnatchModel::getInstance().setTargets({longestItem("PetDebrisData").id(), players});
    SnatchListView::showAgain();
}

const Samples samples([] {
    return std::vector<Sample>{
        {"SportsView", "first", [] { arena(Page::Challenge, 0, 1, 5000); }},
        {"SportsView", "last", [] { arena(Page::Challenge, 11, 6, 100'000); }},
        {"SportsView", "shop", [] { arena(Page::Exchange, 5, 6, 5000); }},
        {"SportsView", "best", [] { arena(Page::Ranking, 5, 6, 100'000); }},
        {"SnatchView", "three", [] { raids(3511, 0); }},
        {"SnatchView", "four", [] { raids(3605, 1); }},
        {"SnatchView", "six", [] { raids(3602, 99); }},
        {"SnatchView", "truce", [] { raids(3511, 0); }, "btn_mianzhan"},
        {"SnatchPetInfo", "missing",
            [] {
                SnatchPetInfo::show({35111, 0});
            }},
        {"SnatchPetInfo", "owned",
            [] {
                SnatchPetInfo::show({longestItem("PetDebrisData").id(), 999});
            }},
        {"SnatchListView", "one hero", [] { targets(1); }},
        {"SnatchListView", "six heroes", [] { targets(6); }},
    };
});

}  // namespace
