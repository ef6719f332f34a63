/*
 * Checks how star stones grow, are won and are worn. Growth and prices come from the rules
 * directly, and the server's answers in play are held against them; commands give levels, money
 * and stones. The tests name stones by their place in the pack, so they count on the order of
 * giving being kept, even while a stone is worn.
 */
#include "game/data/ItemData.h"
#include "game/rules/Prices.h"
#include "game/rules/Stones.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/war_soul.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;
using Stones = WarSoulService;

namespace {

constexpr int plain = 7001;  // a white attack stone, with a step of 20

class StarStoneTest : public ServerTest {
protected:
    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void say(const std::string& line) { server.command(line); }
    std::vector<PackItemPtr> stones() { return client.ask(ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_WAR_SOUL)).items; }
    // Null when nobody stands in that slot; the tests read through the result unchecked and so
    // need it filled.
    PlayerHeroPtr hero(int slot)
    {
        for (const auto& each : client.ask(HeroService::getPlayerHerosRequest()).heroVos)
            if (each->lineup == slot) return each;
        return nullptr;
    }
    static int rarityOf(const PackItemPtr& stone) { return DataCache::getItemData(stone->itemId)->rarity(); }

    TestClient client{server};
};

PackItemVo stone(int kind, int level, std::int64_t exp) { return {EntryId{1}, kind, 1, WarSoulExtensionVo{{"1", "", level, {}}, exp}}; }

TEST_F(StarStoneTest, AStoneGrowsByAllThatTheOthersHaveLearnt)
{
    namespace rules = rules::stones;
    EXPECT_EQ(rules::worth(stone(plain, 0, 0)), 20);
    // Besides its own 20 and the 5 learnt, the levels count at what they cost: 20 for the first
    // and 40 for the second, 85 in all.
    EXPECT_EQ(rules::worth(stone(plain, 2, 5)), 20 + 5 + 20 + 40);
    // A level is gained only by more than it costs. The second costs 40: 30 + 10 just reaches that
    // and stays, 30 + 11 passes it and leaves 1. The 61 pay for two levels, 20 and 40, with 1
    // left.
    const struct {
        int level;
        std::int64_t exp, food;
        int levels;
        std::int64_t left;
    } cases[] = {{1, 30, 10, 0, 40}, {1, 30, 11, 1, 1}, {0, 0, 61, 2, 1}, {0, 5, 0, 0, 5}};
    for (const auto& each : cases) {
        const auto grown = rules::growth(stone(plain, each.level, each.exp), each.food);
        EXPECT_EQ(std::pair(grown.levels, grown.exp), std::pair(each.levels, each.left)) << each.level << " fed with " << each.food;
    }
    EXPECT_EQ(rules::growth(stone(1001, 0, 0), 1'000'000).levels, 0) << "no step, and no end without this";
}

TEST_F(StarStoneTest, HuntsCostWhatTheBeadSaysAndTheFirstIsFree)
{
    play("middle");
    EXPECT_EQ(client.refusal(Stones::huntSoulRequest(1)), 10013);
    for (const char* line : {"set level 35", "set silver 0"}) say(line);
    WarSoulHuntVo hunt = client.ask(Stones::huntSoulRequest(1));
    EXPECT_EQ(std::tuple(hunt.huntSoulTimes, hunt.warSouls.size()), std::tuple(1, 1u));
    EXPECT_EQ(client.refusal(Stones::huntSoulRequest(1)), 10006);
    say("set silver 9000000");
    std::set<int> beads;
    // One stone is there from the free hunt: 1 + 29 * 10 = 291. The next ten then find nine
    // places, and at 300 the pack is too full for a summon as well.
    for (int round = 0; round < 29; ++round) {
        hunt = client.ask(Stones::huntSoulRequest(10));
        beads.insert(hunt.currBead);
        for (const WarSoulGainVo& gained : hunt.warSouls) EXPECT_LE(gained.rarity, 5);
    }
    EXPECT_GT(beads.size(), 2u);
    EXPECT_EQ(stones().size(), 291u);
    client.ask(Stones::huntSoulRequest(10));
    EXPECT_EQ(stones().size(), 300u) << "as many as there was room for";
    EXPECT_EQ(client.refusal(Stones::summonRequest()), 20013);
    now += day;
    EXPECT_EQ(client.ask(Stones::getWarSoulInfoRequest()).huntSoulTimes, 0);
}

TEST_F(StarStoneTest, ASummonTakesATokenOrElseGold)
{
    play("middle");
    const int first = rules::summonPrice(0), second = rules::summonPrice(2);  // a token counts, too
    say("set level 35");
    say("set gold " + std::to_string(first + second));
    const auto goldAfterSummon = [this] {
        EXPECT_GE(client.ask(Stones::summonRequest()).warSouls.at(0).rarity, 4);
        // The newest notice about a currency, even one from an earlier request. The gold goes from
        // first + second to second, stays there for the token, and ends at 0.
        return client.last<PlayerCurrencyNotify>().value;
    };
    EXPECT_EQ(goldAfterSummon(), second) << "the day's first one";
    say("give 1018 1");
    EXPECT_EQ(goldAfterSummon(), second) << "a token";
    EXPECT_EQ(goldAfterSummon(), 0);
    EXPECT_EQ(client.refusal(Stones::summonRequest()), 10005);
}

TEST_F(StarStoneTest, FeedingDoesWhatThePreviewSays)
{
    play("middle");
    for (const char* line : {"give 7001 3", "give 7141 1"}) say(line);
    const auto all = stones();
    // Food is named by pack entries, each followed by a comma; the stone that is fed goes by the
    // id in its extension, as do stones to be worn.
    const auto id = [&](std::size_t place) { return Id(all[place]->id).text() + ","; };
    const Id fed = all[0]->extension->id;
    EXPECT_EQ(client.refusal(Stones::upgradeRequest(fed, "")), 20017);
    EXPECT_EQ(client.refusal(Stones::upgradeRequest(fed, id(0))), 20003) << "itself";
    EXPECT_EQ(client.refusal(Stones::upgradeRequest(fed, id(1) + id(1))), 20001) << "twice";
    // Worked out from the stones as they were before the request. The levels gained can be
    // compared with nowLevel only because the fed stone starts at level 0.
    const auto preview = rules::stones::growth(*all[0], rules::stones::worth(*all[1]) + rules::stones::worth(*all[3]));
    const WarSoulUpgradeVo grown = client.ask(Stones::upgradeRequest(fed, id(1) + id(3)));
    EXPECT_EQ(std::pair(grown.nowLevel, grown.nowExp), std::pair(preview.levels, preview.exp));
    EXPECT_EQ(grown.nowLevel, 2);
    EXPECT_EQ(stones().size(), 2u);
    // 6 at level 0 and 6 more for each of the two levels: 18.
    EXPECT_EQ(stones()[0]->extension->effects[0].value, 6 + 2 * 6);
}

TEST_F(StarStoneTest, AStoneHasOneWearerAndMakesHimStronger)
{
    using Formation = FormationService;
    play("middle");
    for (const char* line : {"set level 40", "give 7005 1", "give 7001 1", "give 7141 1"}) say(line);
    const auto all = stones();
    const int before = hero(2)->attack;
    client.ask(Formation::equipWarSoulRequest(2, 1, all[0]->extension->id));
    EXPECT_EQ(hero(2)->attack, before + 36);
    // Fails unless a notice of this class has come; its content does not matter here.
    client.last<AttrUpdateNotify>();
    EXPECT_EQ(client.refusal(Formation::equipWarSoulRequest(2, 3, all[1]->extension->id)), 21012) << "open from level 45 on";
    EXPECT_EQ(client.refusal(Formation::equipWarSoulRequest(2, 2, all[2]->extension->id)), 20003) << "food";
    EXPECT_EQ(client.refusal(Stones::upgradeRequest(all[1]->extension->id, Id(all[0]->id).text() + ",")), 20003) << "worn";

    // The stone goes to another hero without being taken off first: the server moves it, and the
    // attack of the first wearer falls back to what it was.
    client.ask(Formation::equipWarSoulRequest(3, 1, all[0]->extension->id));
    EXPECT_EQ(hero(2)->attack, before);
    client.ask(Formation::equipWarSoulRequest(3, 1, all[1]->extension->id));
    EXPECT_EQ(stones()[0]->extension->heroId, "") << "back in the pack";

    client.ask(Formation::warSoulOneKeyRequest(3));
    const auto worn = hero(3)->warSoul->items;
    EXPECT_EQ(std::pair(rarityOf(worn[0]), rarityOf(worn[1])), std::pair(5, 1))
        << "the better one takes the place of the other, which takes the next";

    // Slot 0 marks a hero outside the line-up; if there are several, the last one found is taken.
    Id reserve;
    for (const auto& each : client.ask(HeroService::getPlayerHerosRequest()).heroVos)
        if (each->lineup == 0) reserve = each->playerHeroId;
    client.ask(Formation::lineupRequest(3, reserve));
    EXPECT_EQ(stones()[0]->extension->heroId, reserve.text()) << "who comes takes them over";
}

}  // namespace
