#include "game/data/DataCache.h"
#include "game/data/ScenarioTables.h"
#include "protocol/services/adventure.h"
#include "server/game.h"

namespace server {

using namespace protocol;

namespace {

/// Once the player has heard its last line, the waiting scene is over, and the chapters are open to him.
void submit(Player& player, int lineId)
{
    const auto line = DataCache::getQuestScenarioData(lineId);
    if (!line || !line->last || line->sameId != player.info.scenarioId) return;
    player.info.scenarioId = 0;
    player.tell(QuestScenarioNotify{0, true});
}

const Service scenarioService([](ServiceTable& table) { table.serve(ScenarioService::submitRequest, submit); });

}  // namespace

}  // namespace server
