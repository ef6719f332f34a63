/*
 * Gathers the registration of the services: serveAll() hands the same table to each function in
 * the order of its list, so a new one must be both declared and added there.
 */
#pragma once

#include "server/game.h"

namespace server {

void serveAdventure(ServiceTable& table);
void serveFormation(ServiceTable& table);
void serveFriend(ServiceTable& table);
void serveGiftBag(ServiceTable& table);
void serveHero(ServiceTable& table);
void serveItem(ServiceTable& table);
void servePlayer(ServiceTable& table);
void serveReward(ServiceTable& table);
void serveShop(ServiceTable& table);

inline void serveAll(ServiceTable& table)
{
    for (auto serve : {serveAdventure, serveFormation, serveFriend, serveGiftBag, serveHero, serveItem, servePlayer, serveReward, serveShop})
        serve(table);
}

}  // namespace server
