/*
 * Checks what finished fights pay, without fighting them. A service that exists for these tests
 * puts a ready-made result into the player's state, and the ordinary reward requests then pay from
 * it. Further tests cover sweeps, which need no such result, and draw spoils straight from the
 * tables to compare their shares with the rates. The prepared result is shared by the whole file,
 * so it must be filled in before endFight is asked.
 */
#include <gmock/gmock.h>

#include "game/data/AdventureTables.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/interval.h"
#include "protocol/services/trial.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/story.h"
#include "test_client.h"

using namespace protocol;
using namespace server;
using Const = GameModelConst;
using Names = std::vector<std::string>;

namespace {

constexpr int story = 1;

// Lies outside the fixture so that the service's handlers, which capture nothing, can reach it. It
// outlives a test.
LastFight fought;
constexpr Action<void()> endFight{"test.endFight"};
constexpr Action<void()> loseTickets{"test.loseTickets"};
const Service service([](ServiceTable& table) {
    // The player gets a copy: a change to the shared result reaches him only when endFight is
    // asked again.
    table.serve(endFight, [](Player& player) { player.state<LastFight>() = fought; });
    // Takes exactly as many as the bag holds, so that a later sweep finds no ticket.
    table.serve(loseTickets, [](Player& player) { player.bag.take(rules::sweepTicket, player.bag.count(rules::sweepTicket)); });
});

class FightRewards : public ServerTest {
protected:
    TestClient client{server};

    void play(const char* likeness)
    {
        client.login(server.loginToken("tester", likeness));
        // Drops the notifications of the login, so the next call to heard() tells of later ones.
        client.heard();
    }
    /// A fight that has just ended.
    void end(int type, int section, int difficulty = 1, bool won = true)
    {
        // Clears what an earlier fight left, such as spoils. Tests that want more than these
        // fields must therefore set them after this call and ask endFight once more.
        fought = {};
        fought.type = type, fought.sectionDataId = section, fought.difficulty = difficulty;
        fought.outcome.over = true, fought.outcome.won = won;
        client.ask(endFight());
        client.heard();
    }
    // Leaves the notifications of the payment unread, so that a test can look at them.
    SectionRewardVo win(int section, int difficulty = 1)
    {
        end(story, section, difficulty);
        return client.ask(AdventureService::fightRewardRequest());
    }
    PlayerInfo player()
    {
        // The command sets no value that the tests look at; it is there to bring a fresh
        // PlayerNotify, as the last one may date from before the payment.
        server.command("set serverId 1");
        client.listen();
        return client.last<PlayerNotify>().player;
    }
};

/// What is drawn keeps to the tables, within four times the spread that chance has.
void expectShare(int count, int of, double share, const std::string& what)
{
    // For 1,000 draws at a share of 0.1 this allows 100 give or take about 38. At a share of 0 or
    // 1 the spread is nil, and the added half still demands the exact count.
    EXPECT_NEAR(count, of * share, 4 * std::sqrt(of * share * (1 - share)) + 0.5) << what;
}

}  // namespace

TEST_F(FightRewards, AVictoryPaysOnceAndTellsTheLevelByItself)
{
    play("new");
    const SectionRewardVo reward = win(1);
    const Names heard = client.heard();
    EXPECT_THAT(heard, testing::IsSupersetOf({"ChapterUpdateNotify", "SectionNotify", "PlayerCurrencyNotify"}));
    // The answer to the reward request carries level and experience itself. A payment nobody asked
    // for does send this notification, as a later test shows.
    EXPECT_THAT(heard, testing::Not(testing::Contains("PlayerExpNotify")));
    EXPECT_EQ(heard.back(), "Amf3Response");
    EXPECT_TRUE(reward.firstPass);
    EXPECT_FALSE(reward.firstPassChapter);
    // The ten experience are used up by the step to level 2, which leaves 0.
    EXPECT_EQ(std::tuple(reward.silver, reward.spirit, reward.exp, reward.playerLevel, reward.playerExp), std::tuple(50, 25, 10, 2, 0));
    // The first request has used up the result, so a second must not pay again.
    EXPECT_EQ(client.refusal(AdventureService::fightRewardRequest()), 10000);
    EXPECT_EQ(player().silver, 10'050);

    const SectionRewardVo harder = win(1, 2);
    EXPECT_EQ(std::tuple(harder.silver, harder.spirit, harder.firstPass),
        std::tuple(rules::onDifficulty(2, reward.silver), rules::onDifficulty(2, reward.spirit), false));
    // A lost fight is answered too, with nothing in it, and the level stays as it was.
    end(story, 2, 1, false);
    const SectionRewardVo lost = client.ask(AdventureService::fightRewardRequest());
    EXPECT_EQ(std::tuple(lost.sectionDataId, lost.silver, lost.exp, lost.playerLevel), std::tuple(2, 0, 0, 2));
    EXPECT_EQ(client.refusal(IntervalService::fightRewardRequest()), 10000) << "of another kind";
}

TEST_F(FightRewards, EachVictoryOpensWhatFollowsInTheTables)
{
    play("new");
    int chapters = 0;
    // Follows nextId from the first section until it is 0, winning each difficulty in rising order
    // before going on.
    for (int id = 1; id; id = DataCache::getSectionData(id)->nextId)
        for (int difficulty = 1; difficulty <= DataCache::getSectionData(id)->difficulty; ++difficulty) {
            chapters += win(id, difficulty).firstPassChapter;
            // Stops at the first section that goes wrong, since the later ones build on it.
            ASSERT_FALSE(HasFailure()) << id;
        }
    EXPECT_EQ(chapters, 8);
    // Free sweeps are no part of the story's progress and none was used, so their count is filled
    // in by hand.
    PlayerAdventureVo expected = storyAfter(8);
    expected.sweepFreeCount = FreeSweeps::most;
    EXPECT_EQ(jsonText(client.ask(AdventureService::getAdventureRequest())), jsonText(expected));

    // Passing the first elite chapter must open the second and leave the third closed.
    EXPECT_TRUE(win(120).firstPassChapter);
    const auto& elite = client.ask(AdventureService::getAdventureRequest()).eliteChapters;
    EXPECT_EQ(std::tuple(elite[0]->status, elite[1]->status, elite[2]->status),
        std::tuple(Const::ChapterVo_STATUS_PASS, Const::ChapterVo_STATUS_OPEN, Const::ChapterVo_STATUS_CLOSE));
}

TEST_F(FightRewards, WhatNobodyAskedForIsPaidAtTheNextLoginOrFight)
{
    play("new");
    end(story, 1);
    // Logging in again pays the waiting reward, so the request two lines below finds nothing.
    client.login(server.loginToken("tester", "new"));
    EXPECT_EQ(client.last<PlayerNotify>().player.level, 2);
    EXPECT_EQ(client.refusal(AdventureService::fightRewardRequest()), 10000);
    end(story, 2);
    // Starting a fight replaces the last result, so the old one has to be paid first. The new
    // level comes as a notification, there being no reward answer to carry it.
    client.ask(AdventureService::fightRequest(1, 1));
    EXPECT_EQ(client.last<PlayerExpNotify>().level, 3);
}

TEST_F(FightRewards, ScriptedFightsCountOnceWhereTheStoryHasThem)
{
    play("new");
    server.command("set newbie true");
    EXPECT_EQ(client.refusal(AdventureService::scriptFightRewardRequest(2)), 30001) << "not reached";
    EXPECT_TRUE(client.ask(AdventureService::scriptFightRewardRequest(1)).firstPass);
    EXPECT_FALSE(player().newbie);
    EXPECT_EQ(client.refusal(AdventureService::scriptFightRewardRequest(1)), 30001) << "won already";
    // Winning section 2 makes section 3 reachable, so the refusal below is due to the kind of
    // fight.
    win(2);
    EXPECT_EQ(client.refusal(AdventureService::scriptFightRewardRequest(3)), 30001) << "an ordinary fight";
}

TEST_F(FightRewards, SweepsTakeFreeOnesThenTicketsThenGold)
{
    play("middle");
    // The answer holds one list of drops for each sweep, so its size is the number of sweeps done.
    const auto sweep = [&](int section) { return int(client.ask(AdventureService::fightMultiTimesRequest(section, 1))->dropItemsMultiple->size()); };
    const auto before = player();
    constexpr int most = rules::mostSweeps;
    EXPECT_EQ(sweep(31), most);
    EXPECT_EQ(client.last<SweepFreeNotify>().count, 0);
    EXPECT_EQ(client.last<SweepFreeNotify>().recoverCd, 4 * hour);
    EXPECT_EQ(player().stamina, before.stamina - most * DataCache::getSectionData(31)->needStamina);
    int tickets = 0;
    for (const auto& item : client.ask(ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_PROPS)).items)
        if (item->itemId == rules::sweepTicket) tickets = item->count;
    // Enough tickets for the second round, which must not touch the gold.
    EXPECT_GE(tickets, 20);
    EXPECT_EQ(sweep(31), most);
    EXPECT_EQ(client.refusal(AdventureService::fightMultiTimesRequest(31, 1)), 30002) << "ten a day";
    EXPECT_EQ(player().gold, before.gold) << "no level was won";

    // Moves the clock by exactly the recovery time told above; all five free sweeps come back
    // together.
    now += 4 * hour;
    client.listen();
    EXPECT_EQ(client.last<SweepFreeNotify>().count, 5);

    // Another section, as 31 has reached its daily limit. This round uses up the free sweeps; then
    // the tickets are taken away, and gold is all that can pay for the next. The gold must be read
    // after both steps.
    sweep(32);
    client.ask(loseTickets());
    const std::int64_t gold = player().gold;
    EXPECT_EQ(sweep(32), most);
    EXPECT_EQ(player().gold, gold - most * rules::sweepPrice);
}

TEST_F(FightRewards, DropsKeepToTheirRatesAndCounts)
{
    constexpr int times = 1000;
    const SectionData& section = *DataCache::getSectionData(6);
    std::map<int, int> drops;
    for (int seed = 1; seed <= times; ++seed)
        for (const DropItemVo& item : spoilsOf(section, seed)) {
            ++drops[item.itemDataId];
            // Ids, rates and greatest counts are parallel lists, so the place of an id finds its
            // other values.
            const auto place = std::ranges::find(section.rewardItemIds, item.itemDataId) - section.rewardItemIds.begin();
            EXPECT_LE(item.count, section.rewardItemMaxCounts[place]);
        }
    // Rates are percentages, and an id of 0 marks an empty place. An item that never dropped
    // counts as 0 through the map.
    for (std::size_t place = 0; place < section.rewardItemIds.size(); ++place)
        if (int item = section.rewardItemIds[place]) expectShare(drops[item], times, section.rewardItemRates[place] / 100.0, std::to_string(item));

    int critical = 0, better = 0, all = 0;
    for (int seed = 1; seed <= times; ++seed) {
        const auto prizes = spoilsOf(*DataCache::getSectionData(4013), seed);
        // Two prizes mean a critical. The share of the rarer prize is therefore taken of all
        // prizes: 100 criticals in 1,000 fights make 1,100 prizes, about 440 of them the rarer.
        critical += prizes.size() == 2;
        for (const DropItemVo& item : prizes) ++all, better += item.itemDataId == 1718;
    }
    expectShare(critical, times, 0.1, "criticals");
    expectShare(better, all, 0.4, "the rarer prize");
}

TEST_F(FightRewards, AnActivityGivesWhatItsFightHasShown)
{
    play("new");
    end(Const::FightVo_TYPE_INTERVAL, 4013);
    // Set after end(), which clears the spoils, and sent again. Two spoils make the reward a
    // critical one.
    fought.spoils = {{1717, 1}, {1718, 1}};
    client.ask(endFight());
    const auto reward = client.ask(IntervalService::fightRewardRequest());
    EXPECT_EQ(reward.critStatus, Const::IntervalRewardVo_IS_CRIT);
    EXPECT_EQ(reward.dropItems.back().itemDataId, 1718);
    EXPECT_EQ(reward.dropItems.front().itemDataId, rules::silver) << "the window tells things only";
    EXPECT_EQ(reward.dropItems.front().count, DataCache::getSectionData(4013)->rewardSilver);
}

TEST_F(FightRewards, AFloorIsPaidWhenItsConditionIsMet)
{
    play("new");
    // Pairs on either side of a limit: floor 6012 allows 0.72 of life lost but not 0.73, 6013 four
    // fallen but not five, 6014 18 rounds but not 19. Floor 6001 is met even with poor figures.
    struct {
        int floor, fallen, rounds;
        double lifeLost;
        bool met;
    } cases[] = {{6001, 5, 30, 0.9, true}, {6012, 0, 9, 0.72, true}, {6012, 0, 9, 0.73, false}, {6013, 4, 9, 0, true}, {6013, 5, 9, 0, false},
        {6014, 0, 18, 0, true}, {6014, 0, 19, 0, false}};
    for (const auto& each : cases) {
        end(Const::FightVo_TYPE_TRIAL, each.floor);
        // The outcome takes rounds before fallen, the other way round than the cases above.
        fought.outcome = {true, true, each.rounds, each.fallen, each.lifeLost};
        client.ask(endFight());
        const TrialPrizeVo prize = client.ask(TrialService::challengeResultRequest());
        // The fight counts as won even where the condition fails; only the prize depends on it.
        EXPECT_TRUE(prize.fightResult);
        EXPECT_EQ(std::tuple(prize.conditionResult, prize.silver > 0), std::tuple(each.met, each.met)) << each.floor;
    }
}
