#include "protocol/services/adventure.h"

#include "server/rules.h"
#include "server/services/services.h"

namespace server {

using namespace protocol;

void serveAdventure(ServiceTable& table)
{
    table.serve(AdventureService::getAdventureRequest, [](Player& player) { return player.adventure; });

    table.eachDay([](Player& player) {
        auto& adventure = player.adventure;
        adventure.eliteTimesLeft = constant("elite_times_default_value").value;
        adventure.addEliteTimes = 0;
        adventure.clearMultiFightCdTimes = 0;
        for (const auto& chapter : adventure.chapters)
            for (const auto& section : chapter->sections) section->dailyTimes = 0;
        if (player.online()) player.client()->tell(PlayerAdventureNotify{adventure});
    });
}

}  // namespace server
