#include "publicUi/fightResultView/duels.h"

#include "game/rules/Limits.h"
#include "manager/PlayerManager.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/snatch/model/SnatchModel.h"
#include "modules/sports/SportsModule.h"
#include "modules/sports/model/SportsModel.h"
#include "protocol/services/player.h"

using protocol::AthleticsPrizeVo;
using protocol::SnatchResultVo;

namespace {

DuelSides commonOf(const auto& result)
{
    const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    DuelSides sides;
    sides.name = player.name, sides.power = player.power;
    sides.silver = result.silver, sides.exp = result.exp;
    sides.playerLevel = result.playerLevel, sides.playerExp = result.playerExp;
    return sides;
}

DuelSides read(const AthleticsPrizeVo& result)
{
    DuelSides sides = commonOf(result);
    sides.power = result.power;
    sides.rivalName = result.rivalName, sides.rivalPower = result.rivalPower;
    sides.energy = rules::duelEnergy;
    if (const auto& rival = SportsModel::getInstance().getSportPlayer()) sides.rivalId = rival->id, sides.robot = rival->robot;
    return sides;
}

DuelSides read(const SnatchResultVo& result)
{
    DuelSides sides = commonOf(result);
    sides.energy = result.energy;
    if (const auto& target = SnatchModel::getInstance().getSnatchPlayer()) {
        sides.rivalName = target->name, sides.rivalPower = target->power;
        sides.rivalId = target->id, sides.robot = target->robot;
    }
    return sides;
}

}  // namespace

DuelSides sidesOf(const DuelResult& result)
{
    return std::visit([](const auto& held) { return read(held); }, result);
}

void openDuels(const DuelResult& result, bool targetsAgain)
{
    if (const auto* arena = std::get_if<AthleticsPrizeVo>(&result)) SportsModule::openSports(SportsModule::Page::Challenge, arena->prestige);
    else SnatchModule::openSnathcView(SnatchModel::getInstance().getListType(), targetsAgain);  // with the treasure that he raids for
}
