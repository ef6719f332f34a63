#include <gmock/gmock.h>
#include <set>

#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/feast.h"
#include "protocol/services/home.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

namespace {

class Leisure : public ServerTest {
protected:
    using ServerTest::ServerTest;

    TestClient client{server};

    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void say(const std::string& line) { server.command(line); }
    void give(int item, int count) { say("give " + std::to_string(item) + " " + std::to_string(count)); }
    std::vector<PlayerHeroPtr> heroes() { return client.ask(HeroService::getPlayerHerosRequest()).heroVos; }
    PlayerHeroVo hero(int heroId)
    {
        for (const auto& each : heroes())
            if (each->heroId == heroId) return *each;
        ADD_FAILURE() << "no hero " << heroId;
        return {};
    }
    int have(int item)
    {
        int count = 0;
        for (const auto& each : client.ask(ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_PROPS)).items)
            if (each->itemId == item) count += each->count;
        return count;
    }
    FeastHeroVo guest(int heroId)
    {
        for (const FeastHeroVo& each : client.ask(FeastService::getFeastHeroListRequest()).feastHeroListVo)
            if (each.heroId == heroId) return each;
        return {};
    }
    HomeVo garden() { return client.ask(HomeService::getHomeRequest()); }
};

constexpr int bottle = 1644, otherHero = 511;

struct LongLeisure : Leisure {
    LongLeisure() : Leisure(0) {}
};

}  // namespace

TEST_F(Leisure, IsRefusedBelowItsLevel)
{
    play("new");
    EXPECT_EQ(client.refusal(FeastService::getFeastHeroListRequest()), 10000);
    EXPECT_EQ(client.refusal(FeastService::oneKeyGiveRequest(101)), 10000);
    EXPECT_EQ(client.refusal(HomeService::getHomeRequest()), 10000);
    EXPECT_EQ(client.refusal(HomeService::prizeRequest()), 10000);
    EXPECT_EQ(client.refusal(PlayerService::getConstellationRequest()), 10000);
    EXPECT_EQ(client.refusal(PlayerService::constellationUpgradeRequest()), 10000);
}

TEST_F(Leisure, AFavouriteIsStrongerAndSoIsEverybody)
{
    play("middle");
    const FeastVo feast = client.ask(FeastService::getFeastHeroListRequest());
    EXPECT_EQ(feast.choiceHeroId, 504);
    EXPECT_EQ(feast.totalFriendlyLevel, 9);
    std::set<int> invited;
    for (const FeastHeroVo& each : feast.feastHeroListVo) {
        EXPECT_TRUE(invited.insert(each.heroId).second) << "copies are one guest";
        EXPECT_EQ(DataCache::getHeroData(each.heroId)->hero().maxExp, 0);
        EXPECT_NEAR(each.odds * 100, std::round(each.odds * 100), 1e-9);
    }
    const PlayerHeroVo before = hero(504), other = hero(416);
    EXPECT_EQ(client.refusal(FeastService::oneKeyGiveRequest(531)), 21001) << "he is not here";
    EXPECT_EQ(client.refusal(FeastService::upgradeFeastHeroRequest(504, EntryId{9999})), 60002);

    const FeastUpgradeVo fed = client.ask(FeastService::oneKeyGiveRequest(504));
    EXPECT_GT(fed.friendlyLevel, 9);
    EXPECT_EQ(fed.addLevel, fed.friendlyLevel - 9);
    EXPECT_EQ(have(bottle), 0);
    EXPECT_EQ(client.refusal(FeastService::oneKeyGiveRequest(504)), 60002);
    EXPECT_GT(hero(504).attack + hero(504).life + hero(504).physicalDefence + hero(504).magicDefence,
        before.attack + before.life + before.physicalDefence + before.magicDefence);
    EXPECT_EQ(hero(416).attack, other.attack) << "no further achievement yet";

    give(bottle, 2000);
    client.ask(FeastService::oneKeyGiveRequest(504));
    EXPECT_GE(client.ask(FeastService::getFeastHeroListRequest()).totalFriendlyLevel, 25);
    EXPECT_GE(hero(416).attack, other.attack + 2) << "an achievement is for all";
}

TEST_F(Leisure, FavourEndsAtItsTopAndLeavesTheRestOfTheFood)
{
    play("rich");
    EXPECT_EQ(client.refusal(FeastService::oneKeyGiveRequest(531)), 60001);
    EXPECT_EQ(guest(531).nowExperience, 58750) << "the bar is full";
    give(1647, 900);
    const int dearest = have(1647);
    const FeastUpgradeVo fed = client.ask(FeastService::oneKeyGiveRequest(otherHero));
    EXPECT_EQ(fed.friendlyLevel, 50);
    EXPECT_EQ(have(1632), 0) << "the cheapest went first";
    EXPECT_GT(have(1647), 0);
    EXPECT_LE(have(1647), dearest);
}

TEST_F(Leisure, TheOwnHeroStaysTheSameGuestWhenHeBecomesRarer)
{
    play("middle");
    client.ask(FeastService::oneKeyGiveRequest(101));
    const int level = guest(101).friendlyLevel;
    EXPECT_GT(level, 0);
    client.ask(PlayerService::constellationUpgradeRequest());
    client.ask(PlayerService::constellationUpgradeRequest());
    EXPECT_EQ(guest(102).friendlyLevel, level);
}

TEST_F(Leisure, AGroupOfPlantsBringsIntimacyAndOneThing)
{
    play("rich");
    say("clock Mon 08:00");
    HomeVo home = garden();
    EXPECT_EQ(home.selects, 30);
    EXPECT_EQ(home.harmony, 0);
    EXPECT_THAT(home.plants, testing::SizeIs(6));
    EXPECT_EQ(client.refusal(HomeService::lightRequest(0)), 60006);
    EXPECT_EQ(client.refusal(HomeService::prizeRequest()), 60005);

    bool complete = false;
    while (!complete) {
        home = garden();
        const auto wanted = std::ranges::find(home.plants, true, &PlantVo::matching);
        if (wanted == home.plants.end()) {
            client.ask(HomeService::refreshPlantRequest());
            continue;
        }
        const HomeLightVo planted = client.ask(HomeService::lightRequest(wanted->id));
        ASSERT_GE(planted.index, 0);
        EXPECT_EQ(home.illumePlants[std::size_t(planted.index)].id, wanted->id);
        complete = planted.allLight;
        EXPECT_EQ(planted.lightAward.has_value(), complete);
    }
    home = garden();
    EXPECT_EQ(home.harmony, 30);
    EXPECT_EQ(home.selects, 25);
    EXPECT_EQ(home.getAwardNumber, 2);
    EXPECT_THAT(home.illumePlants, testing::Each(testing::Field(&IllumePlantVo::light, false)));

    const std::vector<int> prizes = home.awardList;
    client.ask(HomeService::prizeRequest());
    EXPECT_EQ(client.refusal(HomeService::prizeRequest()), 60005);
    const std::vector<int> others = client.ask(HomeService::refreshAwardRequest());
    EXPECT_TRUE(std::equal(others.begin(), others.begin() + 2, prizes.begin())) << "what is claimed stays";
    for (int left = garden().freeRefreshAwardTimes; left > 0; --left) client.ask(HomeService::refreshAwardRequest());
    EXPECT_EQ(client.refusal(HomeService::refreshAwardRequest()), 60004);

    const std::vector<PlantVo> plants = garden().plants;
    say("clock Tue 00:01");
    home = garden();
    EXPECT_EQ(home.harmony + home.getAwardTimes, 0);
    EXPECT_EQ(home.selects, 30);
    EXPECT_EQ(home.plants.front().id, plants.front().id) << "an open garden goes on";
}

TEST_F(Leisure, OtherPlantsAreFreeThenTakeAPropThenGold)
{
    play("middle");
    say("set level 33");
    give(1097, 1);
    say("set gold 15");
    for (int left = 5; left > 0; --left) {
        EXPECT_EQ(garden().freeRefreshTimes, left);
        client.ask(HomeService::refreshPlantRequest());
    }
    EXPECT_EQ(have(1097), 1);
    client.ask(HomeService::refreshPlantRequest());
    EXPECT_EQ(have(1097), 0);
    client.ask(HomeService::refreshPlantRequest());
    EXPECT_EQ(client.refusal(HomeService::refreshPlantRequest()), 10005) << "five are left";
    for (int left = 30; left > 0; --left) client.ask(HomeService::lightRequest(garden().plants.front().id));
    EXPECT_EQ(client.refusal(HomeService::lightRequest(garden().plants.front().id)), 60003);
    EXPECT_LE(garden().harmony, 141);
}

TEST_F(Leisure, StarsMakeTheOwnHeroNoblerAndTeachHim)
{
    play("middle");
    EXPECT_EQ(client.ask(PlayerService::getConstellationRequest()).constellationId, 75);
    PlayerHeroVo before = hero(101);
    client.ask(PlayerService::constellationUpgradeRequest());
    const ConstellationVo stars = client.ask(PlayerService::constellationUpgradeRequest());
    EXPECT_EQ(stars.constellationId, 77);
    const PlayerHeroVo nobler = hero(102);
    EXPECT_EQ(nobler.name, before.name);
    EXPECT_EQ(nobler.carry.items[0]->itemId, before.carry.items[0]->itemId);
    EXPECT_THAT(nobler.skillDataIds, testing::ElementsAre(11, 12, 13));
    EXPECT_GT(nobler.attack, before.attack);
    say("set star 0");
    EXPECT_EQ(client.refusal(PlayerService::constellationUpgradeRequest()), 60008);
    say("set star 999");
    say("set silver 9");
    EXPECT_EQ(client.refusal(PlayerService::constellationUpgradeRequest()), 10006);
    say("set silver 99999999");
    for (int star = 78; star <= 154; ++star) client.ask(PlayerService::constellationUpgradeRequest());
    EXPECT_THAT(hero(102).skillDataIds, testing::ElementsAre(11, 12, 13, 14));
}

TEST_F(Leisure, TheLastStarTeachesTheLastSkill)
{
    play("rich");
    EXPECT_THAT(hero(103).skillDataIds, testing::ElementsAre(11, 12, 13, 14));
    const int friends = hero(531).attack;
    client.ask(PlayerService::constellationUpgradeRequest());
    client.ask(PlayerService::constellationUpgradeRequest());
    EXPECT_THAT(hero(103).skillDataIds, testing::ElementsAre(11, 12, 13, 14, 15));
    EXPECT_EQ(hero(531).attack, friends) << "stars are for the own hero";
    EXPECT_EQ(client.refusal(PlayerService::constellationUpgradeRequest()), 60007);
}

/// What the designers count on, played out: how many bottles a favour takes, and how far a day in the garden leads.
TEST_F(LongLeisure, LastsAsLongAsWished)
{
    play("new");
    say("set level 60");
    say("set gold 99999999");
    say("seed 1");
    std::vector<int> heroes;
    for (const ItemData& row : DataCache::getDataList<HeroData>())
        if (row.kind() == "HeroData" && row.rarity() == Const::ItemData_RARITY_PURPLE && !row.hero().player && !row.hero().maxExp &&
            heroes.size() < 12)
            heroes.push_back(row.id());
    for (const int hero : heroes) give(hero, 1);
    int bottles = 0;
    for (const auto& [level, atOnce, wished] : {std::tuple(10, 5, 100), std::tuple(20, 20, 600), std::tuple(50, 100, 5400)}) {
        for (const int hero : heroes)
            for (int reached = 0; reached < level && !HasFailure(); bottles += atOnce) {
                give(bottle, atOnce);
                reached = client.ask(FeastService::oneKeyGiveRequest(hero)).friendlyLevel;
            }
        EXPECT_NEAR((bottles - have(bottle)) / double(heroes.size()), wished, wished * 0.15) << "to level " << level;
    }

    const auto usualDay = [&](int paidRefreshes) {
        say("clock Mon 08:00");
        HomeVo home = garden();
        for (int refreshes = 5 + paidRefreshes; home.selects > 0 && !HasFailure();) {
            const auto wanted = std::ranges::find(home.plants, true, &PlantVo::matching);
            if (wanted == home.plants.end() && refreshes-- > 0) {
                home.plants = client.ask(HomeService::refreshPlantRequest());
                continue;
            }
            home.plants = client.ask(HomeService::lightRequest((wanted == home.plants.end() ? home.plants.front() : *wanted).id)).plants;
            --home.selects;
        }
        return garden().getAwardNumber;
    };
    for (const auto& [paidRefreshes, wished] : {std::pair(0, 7), std::pair(15, 9)}) {
        std::vector<int> places;
        for (int each = 0; each < 31; ++each) places.push_back(usualDay(paidRefreshes));
        std::ranges::sort(places);
        EXPECT_EQ(places[places.size() / 2], wished) << "with " << paidRefreshes << " paid refreshes";
    }
}
