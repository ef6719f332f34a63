#include "server/game.h"
#include "server/rules.h"
#include "server/story.h"

namespace server {

using namespace protocol;

static const Service adventure([](ServiceTable& table) {
    table.serve(AdventureService::getAdventureRequest, [](Player& player) -> PlayerAdventureVo { return player.state<Adventure>(); });

    table.eachDay([](Player& player) {
        auto& adventure = player.state<Adventure>();
        adventure.eliteTimesLeft = constant("elite_times_default_value").value;
        adventure.addEliteTimes = 0;
        adventure.clearMultiFightCdTimes = 0;
        for (const auto& chapter : adventure.chapters)
            for (const auto& section : chapter->sections) section->dailyTimes = 0;
        player.tell(PlayerAdventureNotify{adventure});
    });

    table.example("middle", [](Player& player) { static_cast<PlayerAdventureVo&>(player.state<Adventure>()) = storyAfter(4); });
    table.example("rich", [](Player& player) {
        static_cast<PlayerAdventureVo&>(player.state<Adventure>()) = storyAfter(static_cast<int>(DataCache::getDataList<ChapterData>().size()));
    });
});

}  // namespace server
