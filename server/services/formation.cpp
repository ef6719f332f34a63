#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

#include <algorithm>

namespace server {

using namespace protocol;

static bool slotOpen(const Player& player, int slot)
{
    for (const auto& open : numbersIn(constant(GameModelConst::GameConstData_KEY_FORMATION_OPEN_LEVEL).strValue, '|', ';'))
        if (open.size() == 2 && open[0] == slot) return player.info.level >= open[1];
    return false;
}

static int freeSeat(const Heroes& heroes)
{
    for (int seat = 1; seat <= mainSlots; ++seat)
        if (std::none_of(heroes.all().begin(), heroes.all().end(), [&](const auto& hero) { return hero->pos == seat; })) return seat;
    return 0;
}

/// The new hero takes over slot, seat and everything that the former one carried.
static void lineUp(Player& player, int slot, const Id& playerHeroId)
{
    PlayerHeroPtr newcomer = player.heroes.find(playerHeroId), former = player.heroes.inSlot(slot);
    require(newcomer != nullptr, noSuchHero);
    require(slotOpen(player, slot), slotClosed);
    require(!former || former->playerHeroId != player.heroes.lead().playerHeroId, leadHeroStays);
    if (newcomer == former) return;
    require(newcomer->lineup == 0, sameHeroTwice);
    for (const auto& other : player.heroes.all()) require(other == former || other->lineup == 0 || other->heroId != newcomer->heroId, sameHeroTwice);

    PlayerHeroVo& comes = player.heroes.change(playerHeroId);
    comes.lineup = slot;
    if (slot <= mainSlots) comes.pos = former ? former->pos : freeSeat(player.heroes);
    if (!former) return;
    PlayerHeroVo& goes = player.heroes.change(former->playerHeroId);
    goes.lineup = goes.pos = 0;
    std::swap(comes.carry, goes.carry);
    std::swap(comes.warSoul, goes.warSoul);
    for (const auto& item : comes.carry.items)
        if (item) player.bag.change(item).extension->heroId = comes.playerHeroId.text();
}

static const Service formation([](ServiceTable& table) { table.serve(FormationService::lineupRequest, lineUp); });

}  // namespace server
