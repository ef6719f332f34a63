/*
 * Plays fights as a client does, by requests to a test server, with a Referee following the
 * answers. begin() takes in the reply that opens a fight, playWave() asks for rounds until the
 * wave or the fight is over, and playOut() also calls the next waves. Two services defined here
 * add actions for the tests and count the tasks the server reports as done. The tests cover
 * charges, skipping, revival, orders to the leader, refusals and repeating a fight by its seed.
 */
#include "game/data/AdventureTables.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/hero.h"
#include "protocol/services/interval.h"
#include "protocol/services/trial.h"
#include "server/fight/troops.h"
#include "server/fights.h"
#include "server/game.h"
#include "tests/fight/referee.h"
#include "tests/server/test_client.h"

using namespace protocol;
using Fight = FightService;

namespace {

/// Arena, raids and others begin their fights so: against another player, or against a row of MonsterData.
constexpr Action<FightVo(int row)> duel{"test.duel"};
// Moves the player's fight on and then refuses, to show that a refusal takes back what was done
// before it.
constexpr Action<void()> playAndRefuse{"test.playAndRefuse"};
const server::Service duels([](server::ServiceTable& table) {
    table.serve(duel, [](server::Player& player, int row) {
        // Row 0 means the line-up of the person with id 1. Any other row is a line of MonsterData,
        // of which the last wave is fought.
        auto enemies = row ? fight::troopsOf(*DataCache::getData<MonsterData>(row)).back() : lineUpOf(*player.game.people().at(1), false);
        return fightOut(player, std::move(enemies), 8001).record;
    });
    table.serve(playAndRefuse, [](server::Player& player) {
        playOn(player, true);
        server::require(false, server::notPossible);
    });
});

// Shared by all tests in this program, so a test that reads it has to clear it first.
std::map<server::Task, int> counted;
const server::Service counter(
    [](server::ServiceTable& table) { table.whenDone([](server::Player&, server::Task task, int times) { counted[task] += times; }); });

class FightOnTheWire : public ServerTest {
protected:
    void login(const std::string& likeness) { client.login(server.loginToken("somebody", likeness)); }
    void hear(const std::vector<InstPtr>& instructions)
    {
        referee.hear(instructions);
        // A wave is over when its record comes last. Any other answer, an empty one included,
        // clears the flag, and so the first records of the next wave let playWave() go on.
        waveOver = !instructions.empty() && std::holds_alternative<WaveInst>(static_cast<const Inst::variant&>(*instructions.back()));
    }
    void begin(const FightVo& fight)
    {
        // A fresh referee for each fight, since it expects an empty field and counts rounds from
        // 0.
        referee = {};
        hear(fight.instructions);
    }
    // Stops at a failure as well, or a fight whose records have gone wrong might be asked for
    // rounds without end.
    void playWave()
    {
        while (!referee.winCamp && !waveOver && !HasFailure()) hear(client.ask(Fight::nextRoundRequest()).instructions);
    }
    // May be called at any point of a fight. If the wave is over already, playWave() returns at
    // once and the next wave is asked for.
    void playOut()
    {
        for (playWave(); !referee.winCamp && !HasFailure(); playWave()) hear(client.ask(Fight::nextWaveRequest()).instructions);
    }

    TestClient client{server};
    Referee referee;
    bool waveOver = false;
};

}  // namespace

TEST_F(FightOnTheWire, EveryKindIsPlayedToItsEndAndSkippedOnceItWasWon)
{
    for (const char* generous : {"activity 2 off", "activity 9 off"}) server.command(generous);  // more fights, and all of them open
    login("rich");
    // Only after the login, so that tasks done by logging in don't count.
    counted.clear();
    using Const = GameModelConst;
    struct Kind {
        Request<FightVo> begin;
        int type, waves;
        // In the order of arrival, so charges must be told before the response itself.
        std::vector<std::string> charged;  // what the client is told
    };
    const Kind kinds[] = {
        {AdventureService::fightRequest(16, 2), 1, 1, {"AutoFightNotify", "PlayerCurrencyNotify", "Amf3Response"}},
        {AdventureService::eliteFightRequest(120), Const::FightVo_TYPE_ELITE_CHAPTER, 2,
            {"EliteTimesNotify", "PlayerCurrencyNotify", "Amf3Response"}},
        {IntervalService::fightRequest(4006), Const::FightVo_TYPE_INTERVAL, 3, {"PlayerCurrencyNotify", "Amf3Response"}},
        {TrialService::challengeRequest(1), Const::FightVo_TYPE_TRIAL, 1, {"Amf3Response"}},
    };
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.begin.action);
        client.login(server.loginToken("somebody", "rich"));  // what the last fight has won is paid
        // Empties the list of what was heard, so that only messages caused by the next request are
        // compared.
        client.heard();
        FightVo fight = client.ask(kind.begin);
        auto told = client.heard();
        std::erase(told, "RedPointNotify");
        EXPECT_EQ(told, kind.charged);
        EXPECT_EQ(std::tuple(fight.mode, fight.type, fight.wave), std::tuple(Const::FightVo_MODE_NORMAL, kind.type, kind.waves));
        begin(fight);
        playOut();
        EXPECT_EQ(referee.winCamp, 0);
        // Each wave brings its enemies in one record, the first together with the player's own
        // side.
        EXPECT_EQ(referee.heard["AddUnitInst"], kind.waves);

        // A trial floor once won isn't fought again, so the next one is taken. The other kinds are
        // simply begun a second time.
        fight = client.ask(kind.type == Const::FightVo_TYPE_TRIAL ? TrialService::challengeRequest(2) : kind.begin);  // the floor above
        EXPECT_TRUE(fight.skippable);
        begin(fight);
        // The skip answers with all that was left of the fight, so the referee must reach the end
        // from this one reply.
        hear(client.ask(Fight::skipRequest()).instructions);
        EXPECT_EQ(referee.winCamp, 0);
        EXPECT_TRUE(client.ask(Fight::nextRoundRequest()).instructions.empty()) << "a request that the skip has overtaken";
    }
    using server::Task;
    // Each kind was won twice, once played and once skipped, and both must count.
    EXPECT_EQ(counted, (std::map<Task, int>{{Task::climbTower, 2}, {Task::winActivityFight, 2}, {Task::winSection, 2}, {Task::winEliteSection, 2}}));
    EXPECT_EQ(client.refusal(IntervalService::fightRequest(4006)), server::noTimesLeft);
    EXPECT_EQ(client.refusal(IntervalService::fightRequest(4012)), server::closedToday);
    EXPECT_EQ(client.refusal(AdventureService::fightRequest(16, 3)), server::sectionClosed);
}

TEST_F(FightOnTheWire, BetweenWavesTheFallenAreRevivedAndTheOthersRearranged)
{
    login("middle");
    server.command("set level 37");
    std::vector<Id> beginners;
    // Heroes of level 1 who stand in no line-up. Put beside the leader in slots 2 and 3, they are
    // likely to fall in the first wave while he lives.
    for (const auto& hero : client.ask(HeroService::getPlayerHerosRequest()).heroVos)
        if (hero->lineup == 0 && hero->level == 1) beginners.push_back(hero->playerHeroId);
    ASSERT_GE(beginners.size(), 2u);
    for (int slot : {2, 3}) client.ask(FormationService::lineupRequest(slot, beginners[slot - 2]));
    auto life = [&](int unit) { return referee.units[unit].record.hp; };
    // Life is never negative, so a sum of 0 means that both have fallen.
    auto bothFell = [&] { return waveOver && life(1) > 0 && life(2) + life(3) == 0; };
    // Whether just these two fall is left to chance, hence up to 50 tries. Whole weeks pass
    // between them because some of these fights are closed on certain days, and this keeps the
    // weekday.
    for (int week = 0; week < 50 && !bothFell(); ++week, now += 7 * day) {
        begin(client.ask(IntervalService::fightRequest(4009)));
        EXPECT_EQ(client.refusal(Fight::lineupRequest("1,2,3,4,5,6")), server::notPossible) << "during a round";
        playWave();
    }
    ASSERT_TRUE(bothFell());
    // Once a wave is over, only the next wave leads on, not another round.
    EXPECT_EQ(client.refusal(Fight::nextRoundRequest()), server::notPossible);
    EXPECT_EQ(client.refusal(Fight::reviveRequest(1)), server::notPossible) << "he lives";
    EXPECT_EQ(client.refusal(Fight::lineupRequest("1,2,3,4,5,6")), server::notPossible) << "two have fallen";

    client.heard();
    client.ask(Fight::reviveRequest(2));
    // Read after the first revival, so that the difference below is the price of the second alone.
    const auto silver = client.last<PlayerCurrencyNotify>().value;
    client.ask(Fight::reviveRequest(3));
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, silver - rules::revivalSilver(1)) << "the second costs more";
    // The leader and the two revived change seats; the rest follow by id, with 0 for the fallen.
    // If only 5 had fallen, this gives "2,3,1,6,0,4". Units 2 and 3 are written out because the
    // referee hasn't heard of their revival yet and still holds them for dead.
    std::string seats = "2,3,1";
    for (int unit : {6, 5, 4}) seats += "," + std::to_string(referee.units[unit].record.hp > 0 ? unit : 0);
    client.ask(Fight::lineupRequest(seats));
    const int before = referee.heard["HpUpdateInst"];
    hear(client.ask(Fight::nextWaveRequest()).instructions);
    // At least one record for each of the two revived. These are the ones the referee accepts for
    // units without life.
    EXPECT_GE(referee.heard["HpUpdateInst"], before + 2) << "they are told once they stand among the others";
    playOut();
}

TEST_F(FightOnTheWire, TheLeaderUsesWhatHeIsToldTo)
{
    login("rich");
    EXPECT_EQ(client.refusal(Fight::nextRoundRequest()), server::notPossible) << "no fight";
    // Nobody falls here before the leader has had his turns.
    begin(client.ask(AdventureService::fightRequest(112, 3)));
    // A reference into the referee's map, so it shows the leader's rage after every hear(). It
    // must be taken after begin(), which replaces the referee.
    const auto& leader = referee.units[1].record;
    ASSERT_EQ(leader.heroDataId, 0);
    EXPECT_EQ(leader.rage, 100);
    EXPECT_EQ(client.ask(Fight::useSkillRequest(1)).index, 1);
    // The first order hasn't been carried out, yet its rage is no longer free for a second.
    EXPECT_EQ(client.refusal(Fight::useSkillRequest(2)), server::notEnoughRage) << "one at a time";
    hear(client.ask(Fight::nextRoundRequest()).instructions);
    EXPECT_EQ(leader.rage, 0) << "the skill is paid for";
    EXPECT_EQ(client.refusal(Fight::useSkillRequest(1)), server::notEnoughRage);
}

TEST_F(FightOnTheWire, ARefusedActionLeavesTheFightWhereItStood)
{
    login("rich");
    begin(client.ask(AdventureService::fightRequest(112, 3)));
    EXPECT_EQ(client.refusal(playAndRefuse()), server::notPossible);
    // The client never saw what was played before the refusal. Had the server kept it, this answer
    // would run ahead of the referee's count of rounds and its checks would fail.
    const auto second = client.ask(Fight::nextRoundRequest()).instructions;
    ASSERT_FALSE(second.empty());
    hear(second);
    playOut();
}

TEST_F(FightOnTheWire, ADuelComesWhole)
{
    login("rich");
    for (int row : {0, 7001}) {
        const FightVo fight = client.ask(duel(row));
        EXPECT_EQ(std::tuple(fight.mode, fight.skippable, fight.wave), std::tuple(GameModelConst::FightVo_MODE_RECORD, true, 1));
        begin(fight);
        // Asks whether there is a winner at all. Either camp will do, as an optional holding 0 is
        // true as well.
        EXPECT_TRUE(referee.winCamp);
        EXPECT_EQ(referee.units[1].record.heroDataId, 0);
        // Unit 11 stands in the first seat of the other side, whose ids begin there. The player's
        // own leader has the hero id 0 instead of a real one.
        const ItemData& rival = *DataCache::getHeroData(referee.units[11].record.heroDataId);
        EXPECT_EQ(rival.hero().player, row == 0) << "a rival's leader goes by his id";
    }
}

TEST_F(FightOnTheWire, AReportedFightCanBeHadAgain)
{
    login("rich");
    std::vector<Value> fights;
    for (int again = 0; again < 2; ++again) {
        // Set before each fight, as one seed is meant for one fight. The fight's id is that seed,
        // so the id in a report is enough to play it again.
        server.command("seed 77");
        const FightVo fight = client.ask(AdventureService::fightRequest(112, 3));
        EXPECT_EQ(fight.id, 77);
        fights.push_back(toValue(fight));
    }
    // Compares the whole answers, the opening records included, not just the ids.
    EXPECT_EQ(fights[0], fights[1]);
}
