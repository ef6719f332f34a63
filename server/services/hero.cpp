#include "protocol/services/hero.h"

#include "server/services/services.h"

namespace server {

using namespace protocol;

void serveHero(ServiceTable& table)
{
    table.serve(HeroService::getPlayerHerosRequest, [](Player& player) {
        return HeroPackVo{player.heroes.all(), player.heroSlots, player.heroExpansions};
    });
}

}  // namespace server
