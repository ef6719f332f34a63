#include "server/month/steps.h"

#include <cmath>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "server/expected.h"
#include "server/fight/battle.h"
#include "server/fight/troops.h"

namespace month {

using namespace server;

namespace {

double powerNeeded(ExpectedPlayers& players, const MonsterData& troops)
{
    constexpr int fights = 200;
    const auto waves = fight::troopsOf(troops, 1);
    double low = 0.05, high = 10;
    while (high / low > 1.01) {
        const double strength = std::sqrt(low * high);
        const auto own = times(players.lineUp(troops.level), strength);
        int won = 0;
        for (int seed = 1; seed <= fights; ++seed) {
            fight::Battle battle({own, waves}, unsigned(seed));
            battle.playOut();
            won += battle.outcome().won;
        }
        (won * 2 < fights ? low : high) = strength;
    }
    return high * double(players.power(troops.level));
}

}  // namespace

Steps measureSteps()
{
    ExpectedPlayers players;
    Steps steps;
    for (auto section = DataCache::getSectionData(1); section; section = DataCache::getSectionData(section->nextId)) {
        steps.sections.push_back(section->id);
        steps.powers.push_back(powerNeeded(players, *DataCache::getData<MonsterData>(section->id)));
    }
    return steps;
}

}  // namespace month
