/*
 * Holds the player's heroes and hero fragments as the server reports them, and answers lookups,
 * sums and sorted lists from them. init() asks for both; until the answer for one part has come,
 * notices about that part are dropped. Later notices alter the held record before an event goes
 * out, so listeners read the new state. An update is written into the held hero itself, which
 * others may share. Heroes gained later are marked as new and light a red point if they are rare
 * enough.
 */
#include "manager/PlayerHeroManager.h"

#include "game/data/HeroExp.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Heroes.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/lineup/HeroLineUpMainView.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"

using Const = protocol::GameModelConst;
using protocol::PlayerHeroPtr;

namespace {

// Packs the sort criteria into one number, the weightiest first: own hero, place, rarity, quality,
// advance level, level. Each must stay below its multiplier, or it spills into the one before it.
// Not the player's own, place 19, rarity 4, quality 12, advance level 2 and level 35 give
// 194122035.
std::int64_t orderKey(const protocol::PlayerHeroVo& hero, int place)
{
    const HeroData& row = PlayerHeroManager::dataOf(hero);
    std::int64_t key = row.hero().player;
    key = key * 100 + place;
    key = key * 10 + row.rarity();
    key = key * 100 + row.quality();
    key = key * 10 + hero.advanceLevel;
    return key * 1000 + hero.level;
}

}  // namespace

// Callers read the row's fields without a check, so an id missing from the tables yields a static
// row, which outlives the call.
const HeroData& PlayerHeroManager::dataOf(const protocol::PlayerHeroVo& hero)
{
    static const HeroData unknown;
    const auto row = DataCache::getHeroData(hero.heroId);
    return row ? *row : unknown;
}

// The two requests are independent: a failure of the fragments shows an error but does not call
// `failed`. `loaded` runs when the heroes are stored, yet before HERO_LIST_UPDATE goes out.
void PlayerHeroManager::init(std::function<void()> loaded, std::function<void()> failed)
{
    ServiceAction::makeRequest(
        protocol::ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_HERO_DEBRIS),
        [this](const protocol::GridPackVo& pack) {
            debris_ = pack;
            countDebris();
            dispatchEvent(HERODEBRIS_LIST_UPDATE);
        },
        ErrorMessageManager::showError);
    ServiceAction::makeRequest(
        protocol::HeroService::getPlayerHerosRequest(),
        [this, loaded = std::move(loaded)](const protocol::HeroPackVo& pack) {
            // This must come before the new pack is stored, since getPlayerHeroVo() searches the
            // old one. On the first load nothing is held, so no hero is marked as new.
            if (heroes_)  // after a cut: who came just before it is new, too
                for (const PlayerHeroPtr& hero : pack.heroVos)
                    if (!getPlayerHeroVo(hero->playerHeroId)) markNew(*hero);
            heroes_ = pack;
            if (loaded) loaded();
            dispatchEvent(HERO_LIST_UPDATE);
        },
        [failed = std::move(failed)](const protocol::AppException* error) {
            ErrorMessageManager::showError(error);
            if (failed) failed();
        });
}

void PlayerHeroManager::updateHeroPack(protocol::HeroPackVo pack)
{
    if (!heroes_) return;
    heroes_ = std::move(pack);
    dispatchEvent(HERO_LIST_UPDATE);
}

// Sends no event; whoever shows the size reads it again.
void PlayerHeroManager::updatePackSize(const protocol::PackSizeVo& size)
{
    if (!heroes_) return;
    heroes_.change().heroPackMaxSize = size.size;
    heroes_.change().expandTimes = size.expandTimes;
}

void PlayerHeroManager::updateHeroVo(const protocol::PlayerHeroNotify& notice)
{
    if (!heroes_) return;
    change(notice);
    dispatchEvent(HERO_LIST_UPDATE);
}

// The whole batch ends in one HERO_LIST_UPDATE, after the single event of each change.
void PlayerHeroManager::updateHeroVos(const protocol::PlayerHerosNotify& notices)
{
    if (!heroes_) return;
    for (const protocol::PlayerHeroNotify& each : notices.heroNotifies) change(each);
    dispatchEvent(HERO_LIST_UPDATE);
}

void PlayerHeroManager::change(const protocol::PlayerHeroNotify& notice)
{
    const bool adds = notice.opt == Const::PlayerHeroNotify_OPT_TYPE_ADD, updates = notice.opt == Const::PlayerHeroNotify_OPT_TYPE_UPDATE;
    // Adding and updating need the hero's record; removing needs only the id.
    if ((adds || updates) && !notice.hero) return;
    if (adds) return add(*notice.hero);

    if (updates) {
        const PlayerHeroPtr held = getPlayerHeroVo(notice.heroId);
        // Copies into the held object instead of swapping the pointer, so that screens which keep
        // the hero see the change.
        if (held) *held = **notice.hero;
        return dispatchEvent(HERO_SINGLE_UPDATE, held ? held : *notice.hero);
    }
    // Every kind other than add and update ends here as a removal. The event is sent even if the
    // hero was not held.
    auto& list = heroes_.change().heroVos;
    const auto held = std::ranges::find(list, notice.heroId, &protocol::PlayerHeroVo::playerHeroId);
    if (held != list.end()) list.erase(held);
    dispatchEvent(HERO_SINGLE_REMOVE, notice.heroId);
}

void PlayerHeroManager::add(const PlayerHeroPtr& hero)
{
    heroes_.change().heroVos.push_back(hero);
    markNew(*hero);
    dispatchEvent(HERO_SINGLE_ADD, hero);
}

void PlayerHeroManager::markNew(const protocol::PlayerHeroVo& hero)
{
    // Heroes below blue are neither remembered nor announced. The others stay marked until
    // clearAddHeros() or forget().
    if (dataOf(hero).rarity() < Const::ItemData_RARITY_BLUE) return;
    added_.insert(hero.playerHeroId);
    RedPointNotifyManager::getInstance().dispatchEvent(RedPointNotifyManager::RedPointNotify_ID_ADD_HERO, Const::RedPointNotify_STATE_SHOW);
}

void PlayerHeroManager::updateHeroDebrisDataVo(protocol::EntryId entryId, const protocol::PackItemPtr& item)
{
    if (!debris_) return;
    mergePackItem(debris_.change().items, entryId, item, true);
    // Recounted before the event, so that listeners find the count that fits the new items.
    countDebris();
    dispatchEvent(HERODEBRIS_LIST_UPDATE);
}

// Counts entries, not pieces: 45 fragments of a purple hero who needs 20 add one. Needs debris_ to
// be loaded, which both callers see to.
void PlayerHeroManager::countDebris()
{
    debrisCount_ = int(std::ranges::count_if(debris_->items, [](const protocol::PackItemPtr& entry) {
        const auto row = DataCache::getHeroDebrisData(entry->itemId);
        return row && entry->count >= row->debris().needCount && row->rarity() >= Const::ItemData_RARITY_PURPLE;
    }));
    if (debrisCount_ > 0)
        RedPointNotifyManager::getInstance().dispatchEvent(RedPointNotifyManager::RedPointNotify_ID_HERO, Const::RedPointNotify_STATE_SHOW);
}

// Sorts the held list itself, so getHeroListWithoutSort() shows the same order afterwards, until a
// notice changes the list.
PlayerHeroManager::HeroPackPtr PlayerHeroManager::getHeroList()
{
    if (heroes_) sortTheList(heroes_.change().heroVos);
    return heroes_.get();
}

int PlayerHeroManager::getHeroPackMaxSize() const { return heroes_ ? heroes_->heroPackMaxSize : 0; }
int PlayerHeroManager::getUseSize() const { return heroes_ ? int(heroes_->heroVos.size()) : 0; }

PlayerHeroPtr PlayerHeroManager::getPlayerHeroVo(const protocol::Id& playerHeroId) const
{
    if (!heroes_) return nullptr;
    const auto found = std::ranges::find(heroes_->heroVos, playerHeroId, &protocol::PlayerHeroVo::playerHeroId);
    return found == heroes_->heroVos.end() ? nullptr : *found;
}

// The pointer leads into the hero's own record, so use it at once: it is good only while that hero
// is kept.
const std::vector<std::vector<int>>* PlayerHeroManager::getPlayeHerorSuipCounts(const protocol::Id& playerHeroId) const
{
    const PlayerHeroPtr hero = getPlayerHeroVo(playerHeroId);
    return hero ? &hero->carry.suitCounts : nullptr;
}

std::string PlayerHeroManager::getHeroName(const protocol::Id& playerHeroId) const
{
    const PlayerHeroPtr hero = getPlayerHeroVo(playerHeroId);
    return hero ? hero->name : "";
}

PlayerHeroPtr PlayerHeroManager::getMyHero() const
{
    if (!heroes_) return nullptr;
    const auto found = std::ranges::find_if(heroes_->heroVos, [](const PlayerHeroPtr& hero) { return dataOf(*hero).hero().player; });
    return found == heroes_->heroVos.end() ? nullptr : *found;
}

int PlayerHeroManager::getMyHeroDataId() const
{
    const PlayerHeroPtr hero = getMyHero();
    return hero ? hero->heroId : 0;
}

std::vector<PlayerHeroPtr> PlayerHeroManager::getLineUpHeros() const
{
    std::vector<PlayerHeroPtr> list;
    if (heroes_)
        std::ranges::copy_if(heroes_->heroVos, std::back_inserter(list),
            [](const PlayerHeroPtr& hero) { return hero->lineup >= 1 && hero->lineup <= rules::mainSlots; });
    // Place 0, a hero who is not lined up, and places above mainSlots are left out.
    return list;
}

PlayerHeroPtr PlayerHeroManager::bestToJoin() const { return heroes_ ? rules::bestToJoin(heroes_->heroVos) : nullptr; }

// Place 1 counts as 19 and place 6 as 14, so a lower place gives a greater key; a hero without a
// place counts as 0.
void PlayerHeroManager::sortTheList(std::vector<PlayerHeroPtr>& heroes)
{
    sortByKey(heroes, [](const protocol::PlayerHeroVo& hero) { return orderKey(hero, hero.lineup > 0 ? 20 - hero.lineup : 0); });
}

// The minus turns the order round, but the place goes in unchanged: -1 is still greater than -2,
// so place 1 stays ahead of place 2 as in sortTheList().
void PlayerHeroManager::sortReverse(std::vector<PlayerHeroPtr>& heroes)
{
    sortByKey(heroes, [](const protocol::PlayerHeroVo& hero) { return -orderKey(hero, hero.lineup); });
}

std::int64_t PlayerHeroManager::getExpByRarityAndLevel(int rarity, int level, int quality) { return HeroExp::ofLevel(rarity, level, quality); }
std::int64_t PlayerHeroManager::getNextLevelNeedExp(int rarity, int level, int quality) { return HeroExp::toNextLevel(rarity, level, quality); }

// A row with maxExp above 0 has a fixed base, whatever the level; otherwise the base is what the
// level took. With 120 exp of his own and a base of 900 the hero gives 1020.
std::int64_t PlayerHeroManager::getHeroTotalExp(const protocol::Id& playerHeroId) const
{
    const PlayerHeroPtr hero = getPlayerHeroVo(playerHeroId);
    if (!hero) return 0;
    const HeroData& row = dataOf(*hero);
    return hero->exp + (row.hero().maxExp > 0 ? row.hero().baseExp : getExpByRarityAndLevel(row.rarity(), hero->level, row.quality()));
}

void PlayerHeroManager::showPlayerInfo(const protocol::Id& playerId)
{
    ServiceAction::makeRequest(protocol::PlayerService::showPlayerRequest(playerId), HeroLineUpMainView::showOtherPlayer);
}

// With heroes_ empty, the next init() counts as a first load and marks none of the next player's
// heroes as new.
void PlayerHeroManager::forget()
{
    heroes_.clear();
    debris_.clear();
    debrisCount_ = 0;
    added_.clear();
}
