#include "protocol/services/trial.h"

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

static FightVo challenge(Player& player, int floor)
{
    const FloorConditionData* row = DataCache::getFloorConditionData(floor);
    const SectionData* section = row ? DataCache::getSectionData(row->sectionDataId) : nullptr;
    require(section != nullptr, sectionClosed);
    return beginFight(player, *section, Const::FightVo_TYPE_TRIAL);
}

static const Service trial([](ServiceTable& table) { table.serve(TrialService::challengeRequest, challenge); });

}  // namespace server
