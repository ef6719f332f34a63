/*
 * Arranges the heroes of the line-up and what they carry. A hero has a slot and, in the main
 * slots, also a seat; lineUp fills slots and takeSeats moves heroes between seats. Who wears a
 * piece is recorded twice, in the hero's carry places and in the piece's heroId, so wear, takeOff
 * and lineUp change both together. The choice of the best pieces is shared: carryCheck only
 * reports what better finds, while equipBest puts it on.
 */
#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/rules/Heroes.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/dress.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

// A slot that the table does not name is closed at any level, which also turns away slot numbers
// out of range.
bool slotOpen(const Player& player, int slot)
{
    const auto levels = openLevels(Const::GameConstData_KEY_FORMATION_OPEN_LEVEL);
    const auto opens = levels.find(slot);
    return opens != levels.end() && player.info.level >= opens->second;
}

// The lowest seat that nobody has: with 1, 2 and 4 taken it is 3. Zero means that all are taken.
int freeSeat(const Heroes& heroes)
{
    for (int seat = 1; seat <= rules::mainSlots; ++seat)
        if (std::ranges::none_of(heroes.all(), [&](const auto& hero) { return hero->pos == seat; })) return seat;
    return 0;
}

/// The new hero takes over slot, seat and everything that the former one carried.
void lineUp(Player& player, int slot, const Id& playerHeroId)
{
    PlayerHeroPtr newcomer = player.heroes.find(playerHeroId), former = player.heroes.inSlot(slot);
    require(newcomer != nullptr, noSuchHero);
    require(slotOpen(player, slot), slotClosed);
    // Checked before the case of no change, so the lead's slot is refused even when he himself is
    // sent.
    require(!former || former->playerHeroId != player.heroes.lead().playerHeroId, leadHeroStays);
    if (newcomer == former) return;
    require(newcomer->lineup == 0, sameHeroTwice);
    // Replacing a hero with another copy of him is allowed, since the former one leaves; otherwise
    // the name must not be in the line-up yet.
    require((former && former->heroId == newcomer->heroId) || player.heroes.nameFree(newcomer->heroId), sameHeroTwice);

    PlayerHeroVo& comes = player.heroes.change(playerHeroId);
    comes.lineup = slot;
    // Only the main slots have seats. The seat is read before the former hero's is set to 0 below.
    if (slot <= rules::mainSlots) comes.pos = former ? former->pos : freeSeat(player.heroes);
    if (!former) return;
    PlayerHeroVo& goes = player.heroes.change(former->playerHeroId);
    goes.lineup = goes.pos = 0;
    std::swap(comes.carry, goes.carry);
    std::swap(comes.warSoul, goes.warSoul);
    // The pieces still name the former hero after the swap, so each gets the newcomer's id.
    const auto own = [&](const Places<PackItemPtr>& items) {
        for (const auto& item : items)
            if (item) player.bag.change(item).extension.own().heroId = comes.playerHeroId.text();
    };
    own(comes.carry.items);
    if (comes.warSoul) own(comes.warSoul->items);
}

void autoLineUp(Player& player)
{
    bool joined = false;
    for (int slot = 1; slot <= rules::mainSlots; ++slot) {
        if (!slotOpen(player, slot) || player.heroes.inSlot(slot)) continue;
        // Asked again for every slot, because each hero who joins changes who may come next.
        const PlayerHeroPtr hero = rules::bestToJoin(player.heroes.all());
        if (!hero) break;
        lineUp(player, slot, hero->playerHeroId);
        joined = true;
    }
    require(joined, nobodyToJoin);
}

/// Every hero of the line-up has one seat.
void takeSeats(Player& player, const std::string& seats)
{
    std::vector<PlayerHeroPtr> seated;
    std::istringstream list(seats);
    std::string id;
    for (int seat = 1; std::getline(list, id, ','); ++seat) {
        // An empty part leaves its seat free but still counts: ",a,b" puts a on seat 2 and b on
        // seat 3.
        if (id.empty()) continue;
        const PlayerHeroPtr hero = player.heroes.find(id);
        require(hero && hero->lineup >= 1 && hero->lineup <= rules::mainSlots && seat <= rules::mainSlots, notPossible);
        require(std::ranges::count(seated, hero) == 0, notPossible);
        seated.push_back(hero);
        player.heroes.change(hero->playerHeroId).pos = seat;
    }
    // The list has to be complete: a hero in a main slot who was left out makes it invalid.
    for (int slot = 1; slot <= rules::mainSlots; ++slot)
        require(!player.heroes.inSlot(slot) || std::ranges::count(seated, player.heroes.inSlot(slot)) > 0, notPossible);
}

// ------------------------------------------------------------ what they carry

int carrySlotOf(const PackItemVo& item) { return DataCache::getItemData(item.itemId)->type(); }

/// What a piece adds to the power of a hero. Shares count of what he has without any piece.
double worth(const PackItemVo& item, const Attributes& bare)
{
    const auto value = [&bare](const EffectVo& effect) {
        // A value below 1 in size is a share: 0.05 of a bare 2000 counts as 100, while 30 counts
        // as 30, each times its weight.
        return weightOf(effect.effectDataId) * (std::abs(effect.value) < 1 ? effect.value * bare[effect.effectDataId] : effect.value);
    };
    double sum = 0;
    for (const EffectVo& effect : item.extension->effects) sum += value(effect);
    if (const auto* piece = std::get_if<EquipExtensionVo>(&item.extension); piece && piece->enhanceEffects)
        for (const EffectVo& effect : *piece->enhanceEffects) sum += value(effect);
    if (const auto* treasure = std::get_if<PetExtensionVo>(&item.extension); treasure && treasure->tameEffect) sum += value(*treasure->tameEffect);
    return sum;
}

/// For each carry slot the best piece that nobody wears, if it beats what the hero has there.
std::vector<PackItemPtr> better(const Player& player, const PlayerHeroVo& hero)
{
    PlayerHeroVo naked = hero;
    // The hero is measured without pieces, so that shares of worn and new ones refer to the same
    // base.
    naked.carry = {};
    const Attributes bare = player.attributes(naked);
    std::vector<PackItemPtr> best(rules::carrySlots);
    std::vector<double> most(rules::carrySlots);
    for (std::size_t place = 0; place < best.size(); ++place)
        if (hero.carry.items[place]) most[place] = worth(*hero.carry.items[place], bare);
    for (int type : {Const::GridPackVo_PACK_TYPE_EQUIP, Const::GridPackVo_PACK_TYPE_PET})
        for (const PackItemPtr& item : player.bag.pack(type).items) {
            const int slot = carrySlotOf(*item);
            // Left out are things for no carry slot and pieces that somebody wears, even this
            // hero.
            if (slot < 1 || slot > rules::carrySlots || !item->extension->heroId.none()) continue;
            const double value = worth(*item, bare);
            // A tie keeps what is there. An empty place starts at 0, so a piece without positive
            // worth is not offered for it.
            if (value <= most[slot - 1]) continue;
            most[slot - 1] = value;
            best[slot - 1] = item;
        }
    return best;
}

/// Never refuses: the client asks whenever a place is selected, also in the line-ups of others.
void carryCheck(Player& player, int slot)
{
    CarryRedPointNotify notice{std::vector<Id>(rules::carrySlots)};
    // Slot 0 means outside the line-up, so it names no single hero; the notice then goes out with
    // empty ids.
    if (const PlayerHeroPtr hero = player.heroes.inSlot(slot); hero && slot > 0) {
        const auto pieces = better(player, *hero);
        for (std::size_t place = 0; place < pieces.size(); ++place)
            if (pieces[place]) notice.suitableEquips[place] = pieces[place]->extension->id;
    }
    player.tell(notice);
}

void takeOff(Player& player, PackItemPtr& place)
{
    // The place is emptied and the piece loses its wearer in one go. An empty place is left alone.
    if (PackItemPtr item = std::exchange(place, nullptr)) player.bag.change(item).extension.own().heroId = "";
}

void wear(Player& player, PlayerHeroVo& hero, std::size_t place, const PackItemPtr& item)
{
    // A null item empties the place, which putOn relies on when it has nothing to give in
    // exchange.
    hero.carry.items[place] = item;
    if (item) player.bag.change(item).extension.own().heroId = hero.playerHeroId.text();
}

/// Whoever wore it before gets in exchange what this hero had: nobody stands there bare.
void putOn(Player& player, PlayerHeroVo& hero, const PackItemPtr& item)
{
    const std::size_t place = carrySlotOf(*item) - 1;
    // If hero A has X and B has Y, putting Y on A hands X to B. That has to come before the last
    // line, which overwrites A's place.
    if (const PlayerHeroPtr other = player.heroes.find(item->extension->heroId))
        wear(player, player.heroes.change(other->playerHeroId), place, hero.carry.items[place]);
    else takeOff(player, hero.carry.items[place]);
    wear(player, hero, place, item);
}

void equip(Player& player, int slot, int carrySlot, const Id& ownId)
{
    require(carrySlot >= 1 && carrySlot <= rules::carrySlots, notPossible);
    dress(player, slot, [&](PlayerHeroVo& hero) {
        PackItemPtr& place = hero.carry.items[carrySlot - 1];
        // No id means taking off whatever is in the place.
        const PackItemPtr item = ownId.none() ? nullptr : player.bag.piece(ownId);
        require(ownId.none() || (item && carrySlotOf(*item) == carrySlot), noSuchItem);
        if (item == place) return;
        // Read now, because afterwards the place may be empty or hold the new piece.
        const int pack = place ? DataCache::getItemData(place->itemId)->category() : 0;
        item ? putOn(player, hero, item) : takeOff(player, place);
        // Asked only if a piece left the place; a pack that is exactly full still passes.
        if (pack) require(player.bag.room(pack) >= 0, packFull, {pack});
    });
}

void equipBest(Player& player, int slot)
{
    dress(player, slot, [&](PlayerHeroVo& hero) {
        // The choice is made once, before the first change. It holds at most one piece for each
        // place and none that is worn, so no other hero loses anything.
        for (const PackItemPtr& item : better(player, hero))
            if (item) putOn(player, hero, item);
    });
}

const Service formationService([](ServiceTable& table) {
    table.serve(FormationService::lineupRequest, lineUp);
    table.serve(FormationService::autoLineupRequest, autoLineUp);
    table.serve(FormationService::fightFormationRequest, takeSeats);
    table.serve(FormationService::carryCheckRequest, carryCheck);
    table.serve(FormationService::equipRequest, equip);
    table.serve(FormationService::equipOneKeyRequest, equipBest);
});

}  // namespace

}  // namespace server
