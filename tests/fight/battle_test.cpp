#include "game/data/AdventureTables.h"
#include "server/fight/battle.h"
#include "server/fight/troops.h"
#include "tests/fight/referee.h"

#include <fstream>

using namespace protocol;

class BattleTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        DataCache::setSource([](const std::string& name) -> std::optional<std::string> {
            std::ifstream file(SOURCE_DIR "/res/tables/" + name + ".tsv", std::ios::binary);
            return std::string(std::istreambuf_iterator<char>(file), {});
        });
    }

    static std::vector<fight::Fighter> six(std::array<int, 6> heroes, int level = 30)
    {
        MonsterData row{0, level, {100}, {100}, {}};
        std::copy(heroes.begin(), heroes.end(), row.heroIds.begin());
        return fight::troopsOf(row)[0];
    }
};

TEST_F(BattleTest, NoSeedBreaksARuleAndAllKindsOfRecordsOccur)
{
    std::map<std::string, int> heard;
    std::set<int> states, winners;
    for (unsigned seed = 1; seed <= 1000; ++seed) {
        Referee referee;
        const int level = 10 + static_cast<int>(seed) % 30;
        auto own = seed % 2 ? six({504, 416, 407, 414, 302, 522}, level) : six({509, 516, 510, 513, 528, 409}, level);
        fight::Battle battle({own, {six({602, 673, 0, 620, 9002, 0}), six({651, 0, 623, 0, 9001, 652})}}, seed, 3);
        referee.hear(battle.playOut());
        ASSERT_FALSE(HasFailure()) << "seed " << seed;
        EXPECT_EQ(referee.winCamp, battle.outcome().won ? 0 : 1);
        winners.insert(*referee.winCamp);
        for (auto& [name, times] : referee.heard) heard[name] += times;
    }
    EXPECT_EQ(winners.size(), 2u);
    for (const char* kind : {"InitUnitInst", "AddUnitInst", "RoundInst", "WaveInst", "AttackInst", "HpUpdateInst", "RageUpdateInst", "BuffUpdateInst",
             "DropHeroInst", "CounterStrikeInst", "TransformInst", "EndFightInst"})
        EXPECT_GT(heard[kind], 0) << kind;
}
