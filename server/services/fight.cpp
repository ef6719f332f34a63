/*
 * Serves what a player may do during an open fight: use a skill, play on, skip, revive a unit or
 * rearrange the line-up. Each handler checks the request against the battle's state before it
 * changes anything, and playOn yields the instructions that the client then shows.
 */
#include "game/rules/Prices.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;
using Next = fight::Battle::Next;

namespace {

const Service fightsService([](ServiceTable& table) {
    table.serve(FightService::useSkillRequest, [](Player& player, int index) {
        // An index below 1 gets the same refusal as a skill that the battle does not accept.
        require(index >= 1 && openFight(player).battle.command(index), notEnoughRage);
        return UseSkillVo{index};
    });

    // After a skip nothing is left for these two, and nothing is wrong.
    table.serve(FightService::nextRoundRequest, [](Player& player) {
        // Only a battle waiting for its next wave is refused, so one that is already over still
        // gets an answer.
        require(openFight(player).battle.next() != Next::wave, notPossible);
        return FightInstructionsVo{playOn(player)};
    });
    table.serve(FightService::nextWaveRequest, [](Player& player) {
        require(openFight(player).battle.next() != Next::round, notPossible);
        return FightInstructionsVo{playOn(player)};
    });

    table.serve(FightService::skipRequest, [](Player& player) {
        require(player.fight && player.state<LastFight>().skippable, notPossible);
        return FightInstructionsVo{playOn(player, true)};
    });

    table.serve(FightService::reviveRequest, [](Player& player, int unitId) {
        OpenFight& fight = openFight(player);
        const int type = player.state<LastFight>().type;
        require(type == Const::FightVo_TYPE_ELITE_CHAPTER || type == Const::FightVo_TYPE_INTERVAL, notPossible);
        require(fight.battle.canRevive(unitId), notPossible);
        // Paid only after canRevive has agreed. The price follows from the revivals so far, so the
        // counter rises afterwards.
        player.pay(&PlayerInfo::silver, rules::revivalSilver(fight.revives), notEnoughSilver);
        fight.battle.revive(unitId);
        ++fight.revives;
    });

    table.serve(FightService::lineupRequest, [](Player& player, const std::string& unitIds) {
        std::vector<int> seats;
        // Only the first number of each part is used.
        for (const auto& part : numbersIn(unitIds, ',', ';')) seats.push_back(part.front());
        require(openFight(player).battle.arrange(seats), notPossible);
    });
});

}  // namespace

}  // namespace server
