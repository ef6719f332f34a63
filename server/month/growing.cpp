/*
 * Spends what the player has on his heroes, by requests that the game may refuse. Most loops here
 * have no budget of their own: they repeat a request until it is refused, so the order of the
 * steps decides what gets the silver. One routine repeats its steps until nothing grows any more,
 * another goes through them once per slot, and a third does a single thing at a given level. Lists
 * that a request may change are copied before they are walked, or searched afresh after each
 * request.
 */
#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/HeroExp.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Furnace.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/decompose.h"
#include "protocol/services/item.h"
#include "protocol/services/shop.h"
#include "protocol/services/site.h"
#include "protocol/services/war_soul.h"
#include "server/arena.h"
#include "server/month/habits.h"
#include "server/rules.h"

namespace month {

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

/// The first recruit of a day costs nothing.
bool freeToday(Gamer& me, std::size_t kind) { return std::exchange(me.recruited[kind], me.today) != me.today; }

// Pairs compare by rarity first and by quality only between equals, so rarity 4 with quality 1
// beats rarity 3 with quality 9.
auto worth(const PlayerHeroVo& hero)
{
    const ItemData& row = *DataCache::getHeroData(hero.heroId);
    return std::pair(row.rarity(), row.quality());
}

/// Whether he has the means to bring somebody as far as another is.
bool canRaise(const Gamer& me, const PlayerHeroVo& hero, int level)
{
    const ItemData& row = *DataCache::getHeroData(hero.heroId);
    // Experience up to a level depends on rarity and quality, so the same level costs each hero
    // something else. The difference has to be covered by spirit and by silver alike, hence the
    // smaller of the two.
    const auto exp = [&](int reached) { return HeroExp::ofLevel(row.rarity(), reached, row.quality()); };
    return exp(level) - exp(hero.level) <= std::min(me.info().spirit, me.info().silver);
}

/// For somebody of a higher rank who waits. Nobody gives up whom he has advanced far for one who is little better.
void changeWeakest(Gamer& me)
{
    // One exchange per turn. It ends because each exchange puts somebody of strictly greater worth
    // in the place of the weakest.
    for (;;) {
        PlayerHeroPtr weakest, best;
        for (const PlayerHeroPtr& hero : me.heroes().all()) {
            const ItemData& row = *DataCache::getHeroData(hero->heroId);
            // The player's own hero is never exchanged, and heroes with maxExp serve as teachers
            // in raise.
            if (row.hero().player || row.hero().maxExp) continue;
            if (hero->lineup >= 1 && hero->lineup <= mainSlots && (!weakest || worth(*hero) < worth(*weakest))) weakest = hero;
            if (!hero->lineup && me.heroes().nameFree(hero->heroId) && (!best || worth(*hero) > worth(*best))) best = hero;
        }
        if (!weakest || !best || worth(*best) <= worth(*weakest)) return;
        constexpr int far = 3;
        // From the third advance on, a better quality is not enough; a higher rarity still is.
        if (weakest->advanceLevel >= far && worth(*best).first == worth(*weakest).first) return;
        if (!canRaise(me, *best, weakest->level)) return;
        // After a refusal the next turn would find the same pair again, so the loop has to end
        // here.
        if (!me.does(FormationService::lineupRequest(weakest->lineup, best->playerHeroId))) return;
    }
}

void recruit(Gamer& me)
{
    // freeToday notes the day before the request is made, so there is one try a day even if the
    // game refuses it.
    if (freeToday(me, 0)) me.does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTHERO, 1));
    me.does(FormationService::autoLineupRequest());
    changeWeakest(me);
}

// Advances a hero and then gives him levels, by a teacher if there is one, otherwise by spirit. It
// returns whether something has changed, which improve uses to go on for another round.
bool raise(Gamer& me, int slot)
{
    const PlayerHeroPtr hero = me.heroes().inSlot(slot);
    if (!hero) return false;
    const Id id = hero->playerHeroId;
    // The last place is the one for the mount. A colt is taken off before the advance, as an empty
    // Id for that place, so that it lies in the bag when the advance needs it.
    if (const PackItemPtr mount = hero->carry.items.back(); mount && std::ranges::count(colts, mount->itemId))
        me.does(FormationService::equipRequest(slot, carrySlots, Id{}));
    const bool advanced = me.does(HeroService::advanceHeroRequest(id));
    const auto heroes = me.heroes().all();
    // One teacher per call is enough, because true brings improve back for the next one.
    for (const PlayerHeroPtr& teacher : heroes)
        if (DataCache::getHeroData(teacher->heroId)->hero().maxExp && me.does(HeroService::levelUpHeroRequest(id, teacher->playerHeroId)))
            return true;
    // The level comes first and advanced last: the other way round, a successful advance would
    // skip the request for levels. No hero is asked to pass the player's own level.
    return (hero->level < me.info().level && me.does(HeroService::levelUpBySpiritRequest(id, 5))) || advanced;
}

// One request for each piece of equipment, whatever its level. The variant tells equipment from
// treasures, which hold a PetExtensionVo instead.
void strengthen(Gamer& me, int slot)
{
    const PlayerHeroPtr hero = me.heroes().inSlot(slot);
    if (!hero) return;
    const auto pieces = hero->carry.items;
    for (const PackItemPtr& piece : pieces)
        if (piece && std::holds_alternative<EquipExtensionVo>(piece->extension))
            me.does(ItemService::equipUpgradeRequest(piece->extension->id, true));
}

/// The least strengthened piece first, as long as the silver lasts.
void strengthenAll(Gamer& me)
{
    // The search starts again after each success, since another piece may now be the least. With
    // levels 4, 2 and 2 the first of the two at 2 is taken, then the second. The first refusal
    // ends it all, even if another piece might still be accepted.
    for (;;) {
        PackItemPtr least;
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
                for (const PackItemPtr& piece : hero->carry.items)
                    if (piece && std::holds_alternative<EquipExtensionVo>(piece->extension))
                        if (!least || piece->extension->level < least->extension->level) least = piece;
        if (!least || !me.does(ItemService::equipUpgradeRequest(least->extension->id, true))) return;
    }
}

/// The treasures that they carry, as long as there are herbs.
void tame(Gamer& me)
{
    // Goes round until a whole round brings nothing. The |= asks for each treasure even after one
    // has succeeded; || would skip the rest.
    for (bool tamed = true; tamed;) {
        tamed = false;
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
                for (const PackItemPtr& item : hero->carry.items)
                    if (item && std::holds_alternative<PetExtensionVo>(item->extension))
                        tamed |= me.does(ItemService::petTameRequest(item->extension->id));
    }
}

/// Half of the silver is for star stones, where it brings more than in arms. Those that nobody wears feed the least of the others.
void huntStones(Gamer& me)
{
    constexpr int atOnce = 10;
    me.does(WarSoulService::huntSoulRequest(1));
    while (me.bag().count(rules::summonToken) && me.does(WarSoulService::summonRequest())) {}
    // Half is fixed once at the start. With 100,000 silver the hunt stops as soon as 50,000 or
    // less is left, and the last hunt may take him somewhat below.
    for (const std::int64_t half = me.info().silver / 2; me.info().silver > half && me.does(WarSoulService::huntSoulRequest(atOnce));) {
        // The heroes choose first, so that a stone worth wearing is not among those fed to
        // another.
        for (int slot = 1; slot <= mainSlots; ++slot) me.does(FormationService::warSoulOneKeyRequest(slot));
        std::string rest;
        PackItemPtr least;
        // Stones without a hero go into the list of food, while the least is sought among the worn
        // ones. If nobody wears a stone, nothing is upgraded.
        for (const PackItemPtr& stone : me.bag().pack(Const::GridPackVo_PACK_TYPE_WAR_SOUL).items)
            if (stone->extension->heroId.none()) rest += fmt::format("{},", int(stone->id));
            else if (!least || stone->extension->level < least->extension->level) least = stone;
        if (least) me.does(WarSoulService::upgradeRequest(least->extension->id, rest));
    }
}

/// Pieces of a higher quality, though they are still weaker than what he has strengthened; the furnace gives back what that has cost.
void wearFiner(Gamer& me, int slot)
{
    // An empty place counts as quality 0, so any piece of a higher quality fills it.
    const auto quality = [](const PackItemPtr& piece) { return piece ? DataCache::getItemData(piece->itemId)->quality() : 0; };
    const PlayerHeroPtr hero = me.heroes().inSlot(slot);
    for (int place = 1; hero && place <= 4; ++place) {
        // Places run from 1 to 4 and the carried items from 0. A piece must be strictly finer, so
        // on a tie he keeps what he wears, and no request is made.
        PackItemPtr finest = hero->carry.items[std::size_t(place - 1)];
        for (const PackItemPtr& piece : me.bag().pack(Const::GridPackVo_PACK_TYPE_EQUIP).items)
            if (piece->extension->heroId.none() && DataCache::getItemData(piece->itemId)->type() == place && quality(piece) > quality(finest))
                finest = piece;
        if (finest != hero->carry.items[std::size_t(place - 1)]) me.does(FormationService::equipRequest(slot, place, finest->extension->id));
    }
}

// Debris is put together as soon as there are needCount pieces of it, heroes before equipment.
void compose(Gamer& me)
{
    for (const int pack : {Const::GridPackVo_PACK_TYPE_HERO_DEBRIS, Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS}) {
        const auto items = me.bag().pack(pack).items;
        for (const PackItemPtr& item : items)
            if (item->count >= DataCache::getItemData(item->itemId)->debris().needCount) me.does(ItemService::useItemRequest(pack, item->id, {}));
    }
}

/// Pieces that nobody wears.
void melt(Gamer& me)
{
    std::string ids;
    // The count goes up only for pieces that can be melted, because && stops before it otherwise.
    // The others do not use up the limit of mostMelted.
    for (int count = 0; const PackItemPtr& piece : me.bag().pack(Const::GridPackVo_PACK_TYPE_EQUIP).items)
        if (rules::melts(*piece) && count++ < rules::mostMelted) ids += piece->extension->id.text() + ",";
    me.does(DecomposeService::decomposeItemsRequest(ids));
}

/// On the black market.
void buyForJade(Gamer& me)
{
    // A refusal gives an empty answer, and then nothing is bought.
    if (const auto market = me.answerTo(DecomposeService::getBlackMarketRequest()))
        for (const BlackMarketVo& offer : market->blackMarketVos)
            if (offer.exchangeType != Const::BlackMarketVo_EXCHANGE_BY_GOLD && !offer.exchange)
                me.does(DecomposeService::blackMarketExchangeRequest(offer.id));
}

/// Makes room for others. Copies of those who stand in the line-up stay, for their last advances.
void dismiss(Gamer& me)
{
    // With room for ten or more nobody has to go.
    if (me.heroes().room() >= 10) return;
    std::string melted, sold;
    for (int count = 0; const PlayerHeroPtr& hero : me.heroes().all()) {
        const ItemData& row = *DataCache::getHeroData(hero->heroId);
        if (hero->lineup || row.hero().maxExp || !me.heroes().nameFree(hero->heroId)) continue;
        // Below blue they are sold without a limit; from blue on they are melted, up to mostMelted
        // in one request.
        if (row.rarity() < Const::ItemData_RARITY_BLUE) sold += hero->playerHeroId.text() + ",";
        else if (rules::melts(*hero) && count++ < rules::mostMelted) melted += hero->playerHeroId.text() + ",";
    }
    me.does(HeroService::sellHeroRequest(sold));
    me.does(DecomposeService::decomposeHerosRequest(melted));
}

/// For gold and tokens, as long as there are some.
void recruitMore(Gamer& me)
{
    while (me.bag().count(rules::recruitToken) && me.does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTHAOHAN, 1))) {}
    if (freeToday(me, 1)) me.does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 1));
    // Looks at the gold before each recruit: at 300 or less it stops, though the last one may have
    // taken him below that.
    while (me.info().gold > 300 && me.does(ShopService::recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 1))) {}
    changeWeakest(me);
}

}  // namespace

// The three requests go out for each city whatever the answers are.
void rule(Gamer& me)
{
    for (const SiteData& city : DataCache::getDataList<SiteData>()) {
        me.does(SiteService::attackRequest(city.id));
        me.does(SiteService::harvestRequest(city.id));
        me.does(SiteService::upgradeSiteRequest(city.id));
    }
}

// The order matters. Debris becomes heroes and pieces before the line-up and the gear are chosen,
// and melting waits until the finer pieces are worn. The hunt for stones comes before
// strengthenAll, which would otherwise leave it no silver to halve. The black market comes after
// dismiss, since melted heroes bring jade.
void improve(Gamer& me)
{
    compose(me);
    recruit(me);
    recruitMore(me);
    for (int slot = 1; slot <= mainSlots; ++slot) me.does(FormationService::equipOneKeyRequest(slot)), wearFiner(me, slot);
    melt(me);
    dismiss(me);
    for (bool grown = true; grown;) {
        grown = false;
        // With |= each slot has its turn in each round, even when an earlier one has already
        // grown.
        for (int slot = 1; slot <= mainSlots; ++slot) grown |= raise(me, slot);
    }
    if (me.info().level >= 17) rule(me);
    tame(me);
    if (me.info().level >= 35) huntStones(me);
    strengthenAll(me);
    while (me.does(PlayerService::constellationUpgradeRequest())) {}
    buyForJade(me);
    melt(me);
}

// Unlike improve, it raises each slot once and strengthens each piece once, and does not ask for
// cities.
void improveAsShown(Gamer& me)
{
    compose(me);
    recruit(me);
    recruitMore(me);
    for (int slot = 1; slot <= mainSlots; ++slot) me.does(FormationService::equipOneKeyRequest(slot)), wearFiner(me, slot), raise(me, slot);
    tame(me);
    if (me.info().level >= 35) huntStones(me);
    for (int slot = 1; slot <= mainSlots; ++slot) strengthen(me, slot);
    melt(me);
    dismiss(me);
    while (me.does(PlayerService::constellationUpgradeRequest())) {}
    buyForJade(me);
}

// Shuffles seats together with their commas, so empty seats move too and the number of entries
// stays mainSlots. Heroes 7, none and 9 may become "9,7,,". The generator is seeded with the luck
// of his manner, so the same life gives the same order.
void rearrange(Gamer& me)
{
    std::vector<std::string> seats;
    for (int slot = 1; slot <= mainSlots; ++slot) {
        const PlayerHeroPtr hero = me.heroes().inSlot(slot);
        seats.push_back((hero ? hero->playerHeroId.text() : "") + ",");
    }
    std::ranges::shuffle(seats, me.mood);
    std::string all;
    for (const std::string& seat : seats) all += seat;
    me.does(FormationService::fightFormationRequest(all));
}

// Gifts, equipment and line-up come at any level, the rest at exactly the level named; a level
// that is jumped over is not made up for.
void learn(Gamer& me)
{
    takeGifts(me);
    me.does(FormationService::equipOneKeyRequest(1));
    me.does(FormationService::autoLineupRequest());
    if (me.info().level == 6) strengthen(me, 1);
    if (me.info().level == 7) raise(me, 1);
    if (me.info().level == 8) raise(me, 3);
    if (me.info().level == 9) recruit(me);
}

std::string gear(const Gamer& me)
{
    // Indexed by rarity, with 0 for an empty place, so a rarity has to lie between 0 and 5.
    // Entries 0 and 1 are counted but not printed.
    std::array<int, 6> worn{};
    for (int slot = 1; slot <= mainSlots; ++slot)
        if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
            for (std::size_t place = 0; place < 4; ++place)
                ++worn[hero->carry.items[place] ? std::size_t(DataCache::getItemData(hero->carry.items[place]->itemId)->rarity()) : 0];
    std::string heroes;
    // A hero of rarity 4 at level 30 with 3 advances reads 4*30+3.
    for (int slot = 1; slot <= mainSlots; ++slot)
        if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
            heroes += fmt::format(" {}*{}+{}", DataCache::getHeroData(hero->heroId)->rarity(), hero->level, hero->advanceLevel);
    return fmt::format("{} white {} green {} blue {} purple, heroes{}, {} pills, {} in the arena", worn[2], worn[3], worn[4], worn[5], heroes,
        me.bag().count(advancePill), arenaPlaceOf(me.player()));
}

}  // namespace month
