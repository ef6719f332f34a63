/*
 * Plays whole battles without a server and has a Referee check their records. Fighters come from
 * rows of MonsterData built by six(), which needs the shipped tables to be read first. Chance
 * depends on the seed alone, so the tests run many seeds for breadth and name the seed when
 * something fails. The last test plays no battle: it sets up a field by hand and asks targetsOf()
 * whom a skill meets.
 */
#include "game/data/AdventureTables.h"
#include "server/fight/battle.h"
#include "server/fight/troops.h"
#include "tests/fight/referee.h"
#include "tests/shipped_tables.h"

using namespace protocol;

class BattleTest : public testing::Test {
protected:
    static void SetUpTestSuite() { readShippedTables(); }

    // Makes one troop from up to six hero ids in the order of their seats; ids left out become 0.
    // The row describes a single wave here, hence the [0].
    static std::vector<fight::Fighter> six(std::array<int, 6> heroes, int level = 30)
    {
        MonsterData row{.level = level, .attack = {100}, .life = {100}};
        std::copy(heroes.begin(), heroes.end(), row.heroIds.begin());
        return fight::troopsOf(row)[0];
    }
};

TEST_F(BattleTest, NoSeedBreaksARuleAndAllKindsOfRecordsOccur)
{
    // Gathered over all seeds, since a single fight need not show every kind of record, both
    // winners or every state.
    std::map<std::string, int> heard;
    std::map<int, std::set<int>> lasted;
    std::set<int> winners;
    for (unsigned seed = 1; seed <= 1000; ++seed) {
        Referee referee;
        // Levels run from 10 to 39 against enemies at the default 30, so that both sides get their
        // victories. Seed 31, for example, gives level 11 and the first line-up.
        const int level = 10 + static_cast<int>(seed) % 30;
        auto own = seed % 2 ? six({504, 416, 407, 414, 302, 522}, level) : six({509, 516, 510, 513, 528, 409}, level);
        fight::Battle battle({own, {six({602, 673, 0, 620, 9002, 0}), six({651, 0, 623, 0, 9001, 652})}}, seed, 3);
        referee.hear(battle.playOut());
        // The referee only notes failures and plays on. Stopping at the first bad seed keeps the
        // output short and names the fight to play again.
        ASSERT_FALSE(HasFailure()) << "seed " << seed;
        EXPECT_EQ(referee.winCamp, battle.outcome().won ? 0 : 1);
        winners.insert(*referee.winCamp);
        // The last argument of the battle asks for three drops. A won fight must have shown all of
        // them, while a lost one may end before that.
        EXPECT_TRUE(!battle.outcome().won || referee.heard["DropHeroInst"] == 3) << "seed " << seed;
        for (auto& [name, times] : referee.heard) heard[name] += times;
        // merge() moves the entries out of the referee's sets, which is fine as this referee ends
        // with the loop's turn.
        for (auto& [state, rounds] : referee.lasted) lasted[state].merge(rounds);
    }
    EXPECT_EQ(winners.size(), 2u);
    for (const char* kind : {"InitUnitInst", "AddUnitInst", "RoundInst", "WaveInst", "AttackInst", "HpUpdateInst", "RageUpdateInst", "BuffUpdateInst",
             "DropHeroInst", "CounterStrikeInst", "TransformInst", "EndFightInst"})
        EXPECT_GT(heard[kind], 0) << kind;
    // The set is sorted, so its first entry is the shortest time seen. Longer ones may occur where
    // a state was prolonged.
    EXPECT_EQ(*lasted.at(fight::poison).begin(), 2) << "rounds, where nothing prolonged it";
    EXPECT_EQ(*lasted.at(fight::stun).begin(), 1);
}

TEST_F(BattleTest, ASeedGivesItsFightAgain)
{
    auto record = [](unsigned seed) {
        fight::Battle battle({six({504, 416, 407, 414, 302, 522}), {six({509, 516, 510, 513, 528, 409})}}, seed);
        // Turned into a value, the records of two battles can be compared by their contents.
        return toValue(FightInstructionsVo{battle.playOut()});
    };
    EXPECT_EQ(record(7), record(7));
    // Without this, a battle that ignored its seed would pass too.
    EXPECT_FALSE(record(7) == record(8));
}

TEST_F(BattleTest, AnOrderStandsUntilItIsCarriedOut)
{
    int carriedOut = 0, orderedBetweenWaves = 0;
    for (unsigned seed = 1; seed <= 200; ++seed) {
        auto own = six({509, 103, 0, 528, 0, 0}, 60);
        own[1].own = true;
        // These stun, and take rage.
        fight::Battle battle({own, {six({511, 504, 541}, 30), six({511, 504, 541}, 40)}}, seed, 0, true);
        // The skill id of the order still waiting, or 0 when there is none.
        int ordered = 0;
        while (battle.next() != fight::Battle::Next::nothing) {
            // The first wave is announced before any round has been played, so it doesn't count as
            // a pause between waves.
            const bool betweenWaves = battle.next() == fight::Battle::Next::wave && battle.outcome().rounds > 0;
            // Wishes 1 to 4, by the seed: 7 gives 1 + 3 = 4. Index 0 is the attack made without an
            // order, which is why the loop below passes over it.
            const int wish = 1 + static_cast<int>(seed) % 4;
            const bool accepted = battle.command(wish);
            EXPECT_FALSE(accepted && ordered) << "seed " << seed;
            orderedBetweenWaves += accepted && betweenWaves;
            if (accepted) ordered = own[1].skillIds[wish];
            for (const InstPtr& instruction : battle.play()) {
                const auto* attack = std::get_if<AttackInst>(static_cast<const Inst::variant*>(instruction.get()));
                if (!attack || attack->unitId != 2 || attack->skillDataId == own[1].skillIds[0]) continue;
                // Any other skill of unit 2 must be the one ordered. As the order is cleared
                // afterwards, using it twice would compare with 0 and fail.
                EXPECT_EQ(attack->skillDataId, ordered) << "seed " << seed;
                ordered = 0;
                ++carriedOut;
            }
        }
    }
    // More than one for each fight on average, so the checks above can't pass merely because no
    // order was ever carried out.
    EXPECT_GT(carriedOut, 200);
    EXPECT_GT(orderedBetweenWaves, 0);
}

TEST_F(BattleTest, WhoHasNotWonAfterThirtyRoundsHasLost)
{
    fight::Battle battle({six({414}), {six({414})}}, 1);  // healers
    Referee referee;
    referee.hear(battle.playOut());
    EXPECT_EQ(referee.rounds, 30);
    EXPECT_EQ(referee.winCamp, 1);
}

TEST_F(BattleTest, WhomASkillMeetsFollowsFromTheSeats)
{
    // Seats 1 to 3 are the front and 4 to 6 the back, with 4 behind 1, 5 behind 2 and 6 behind 3.
    // The expected seats are compared in order, too.
    struct Case {
        int targetType, attacker;
        std::vector<int> enemies, met;
    };
    const Case cases[] = {
        {1, 5, {1, 2, 3, 5}, {2}},     // the one opposite
        {1, 3, {1, 2, 6}, {2}},        // else the nearest row; the front covers the back
        {1, 1, {5, 6}, {5}},           //
        {9, 2, {1, 2, 5, 6}, {2, 5}},  // a whole row
        {9, 3, {1, 4, 6}, {1, 4}},     // of somebody in front
        {4, 1, {2, 3, 5}, {2, 3}},     // the front
        {4, 1, {5, 6}, {5, 6}},        // or who is left
        {5, 1, {2, 3, 5}, {5}},        // the back
        {5, 1, {2, 3}, {2, 3}},        //
        {3, 1, {1, 3, 6}, {1, 3, 6}},  //
        {2, 1, {1, 4, 6}, {6}},        // the weakest
    };
    for (const Case& each : cases) {
        fight::Field field(1);
        auto stand = [&](int seat, int camp) {
            fight::Fighter fighter = six({602})[0];
            fighter.seat = seat;
            // Life falls with the seat's number: seat 1 has 0.9 of it and seat 6 only 0.4. The
            // weakest is therefore the one with the highest seat.
            fighter.lifeShare = 1 - seat / 10.0;
            field.sides[camp].emplace_back(fighter, camp);
        };
        stand(each.attacker, 0);
        for (int seat : each.enemies) stand(seat, 1);
        std::vector<int> met;
        for (const fight::Unit* unit : targetsOf(each.targetType, field.sides[0][0], 1, field)) met.push_back(unit->seat);
        // The case's number comes from its address, so the loop must go by reference.
        EXPECT_EQ(met, each.met) << "skill " << each.targetType << " from seat " << each.attacker << ", case " << &each - cases;
    }
}
