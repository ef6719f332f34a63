/*
 * Looks after the heroes in a player's pack, works out what follows from their gear and line-up,
 * and collects what the client must be told. Writers get a hero through change or add, which mark
 * his id; takeNews later turns the marked ids into notices with the state of that moment. A lineup
 * of 0 means that a hero is not in the line-up. Slots above mainSlots count for names and bonds,
 * but not for power.
 */
#include "server/heroes.h"

#include <algorithm>
#include <cmath>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

struct Field {
    int attribute;
    int PlayerHeroVo::*value;
    double weight = 0;
};
// One table for write, power and weightOf, so that they agree on the attributes. The last three
// have no weight: they are written to the hero but add nothing to his power.
constexpr Field fields[] = {
    {Const::EffectTypeData_EFFECT_TYPE_ATTACK, &PlayerHeroVo::attack, 2},
    {Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, &PlayerHeroVo::life, 0.25},
    {Const::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE, &PlayerHeroVo::physicalDefence, 2},
    {Const::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE, &PlayerHeroVo::magicDefence, 2},
    {Const::EffectTypeData_EFFECT_TYPE_SPEED, &PlayerHeroVo::speed, 1},
    {Const::EffectTypeData_EFFECT_TYPE_FORCE, &PlayerHeroVo::force},
    {Const::EffectTypeData_EFFECT_TYPE_INTELLIGENCE, &PlayerHeroVo::intelligence},
    {Const::EffectTypeData_EFFECT_TYPE_HEALTH, &PlayerHeroVo::health},
};

constexpr std::size_t skillsOfBeginner = 3;  // the stars bring the player's own hero two more

}  // namespace

PlayerHeroPtr Heroes::find(const Id& playerHeroId) const
{
    const auto found = std::ranges::find_if(all(), [&](const auto& hero) { return hero->playerHeroId == playerHeroId; });
    return found == all().end() ? nullptr : *found;
}

PlayerHeroPtr Heroes::inSlot(int lineup) const
{
    const auto found = std::ranges::find_if(all(), [&](const auto& hero) { return hero->lineup == lineup; });
    return found == all().end() ? nullptr : *found;
}

double weightOf(int attribute)
{
    const auto field = std::ranges::find(fields, attribute, &Field::attribute);
    return field == std::end(fields) ? 0 : field->weight;
}

bool write(const Attributes& sum, PlayerHeroVo& hero)
{
    bool changed = false;
    for (const Field& field : fields) {
        const int value = int(std::lround(sum[field.attribute]));
        // Compares rounded values: going from 10.2 to 10.4 is no change, going to 10.5 gives 11
        // and is one. The |= lets every field be written even after a change has been found.
        changed |= std::exchange(hero.*field.value, value) != value;
    }
    return changed;
}

std::int64_t Heroes::power() const
{
    std::int64_t sum = 0;
    for (const auto& hero : all()) {
        if (hero->lineup == 0 || hero->lineup > rules::mainSlots) continue;
        double own = 0;
        for (const Field& field : fields) own += (*hero).*field.value * field.weight;
        // Each hero is cut to a whole number before he is added: attack 3 and life 3 give 6.75, so
        // two such heroes make 12, not 13.
        sum += std::int64_t(own);
    }
    return sum;
}

bool Heroes::nameFree(int heroId) const
{
    return std::ranges::none_of(all(), [&](const auto& other) { return other->lineup != 0 && other->heroId == heroId; });
}

std::vector<std::vector<int>> suits(const PlayerHeroVo& hero)
{
    std::vector<std::vector<int>> suits;
    for (const PackItemPtr& item : hero.carry.items) {
        const auto row = item ? DataCache::getItemData(item->itemId) : nullptr;
        if (!row || row->equip().suitDataId == 0) continue;
        // The suit id stands first in its group. Pieces 11 and 12 of suit 3 and piece 21 of suit 4
        // give [[3, 11, 12], [4, 21]].
        auto suit = std::ranges::find_if(suits, [&](const auto& each) { return each[0] == row->equip().suitDataId; });
        if (suit == suits.end()) suit = suits.insert(suits.end(), {row->equip().suitDataId});
        suit->push_back(item->itemId);
    }
    return suits;
}

void become(PlayerHeroVo& hero, int heroId)
{
    hero.heroId = heroId;
    // Counted before the skills are cleared, so that a player's own hero keeps as many as he had:
    // with four, he gets the first four of a row of five. A new one has none yet and gets three.
    // Other heroes get all the skills of the row.
    const std::size_t known = std::max(skillsOfBeginner, hero.skillDataIds.size());
    hero.skillDataIds.clear();
    const auto row = DataCache::getHeroData(heroId);
    if (!row) return;
    hero.name = row->name();
    // Zeros in the row are empty places and are left out.
    std::ranges::copy_if(row->hero().skillDataIds, std::back_inserter(hero.skillDataIds), [](int skill) { return skill; });
    if (row->hero().player) hero.skillDataIds.resize(std::min(known, hero.skillDataIds.size()));
}

PlayerHeroVo& Heroes::add(Id playerHeroId, int heroId, int level, int advanceLevel)
{
    auto hero = std::make_shared<PlayerHeroVo>();
    hero->playerHeroId = std::move(playerHeroId);
    hero->level = level;
    hero->advanceLevel = advanceLevel;
    hero->carry.items.resize(rules::carrySlots);
    become(*hero, heroId);
    pack_.heroVos.push_back(hero);
    // The id must be new in the pack, as change returns the first hero who has it. Being marked
    // but not yet known, he is announced as added.
    return change(hero->playerHeroId);
}

void Heroes::remove(const Id& playerHeroId)
{
    // The mark outlives the hero: takeNews finds the id without a hero and reports him as gone.
    changed_.insert(playerHeroId);
    std::erase_if(pack_.heroVos, [&](const auto& hero) { return hero->playerHeroId == playerHeroId; });
}

PlayerHeroVo& Heroes::change(const Id& playerHeroId)
{
    changed_.insert(playerHeroId);
    // The hero must exist, for find gives null otherwise. The pack shares ownership, so the
    // reference lasts until he is removed.
    return *find(playerHeroId);
}

std::vector<PlayerHeroNotify> Heroes::takeNews()
{
    std::vector<PlayerHeroNotify> news;
    for (const Id& id : std::exchange(changed_, {})) {
        PlayerHeroPtr hero = find(id);
        // insert fails for an id that is already there, which means the client knows the hero.
        // known_ is brought up to date before the brought_ check, so a new hero who came with an
        // answer is an update the next time.
        const bool known = !known_.insert(id).second;
        const int kind = !hero ? Const::PlayerHeroNotify_OPT_TYPE_UPDATE + 1
            : known            ? Const::PlayerHeroNotify_OPT_TYPE_UPDATE
                               : Const::PlayerHeroNotify_OPT_TYPE_ADD;
        if (!hero) known_.erase(id);
        if (brought_.contains(id)) continue;
        news.push_back({kind, id, {}});
        if (hero) news.back().hero = std::move(hero);
    }
    brought_.clear();
    return news;
}

void Heroes::forgetNews()
{
    changed_.clear();
    brought_.clear();
    known_.clear();
    // All present heroes count as known from here on, so their next change is sent as an update,
    // not as an addition.
    for (const auto& hero : all()) known_.insert(hero->playerHeroId);
}

void Heroes::expand(int slots)
{
    pack_.heroPackMaxSize += slots;
    ++pack_.expandTimes;
}

std::vector<int> Heroes::bonds(const PlayerHeroVo& hero) const
{
    std::vector<int> holding;
    if (const auto row = hero.lineup > 0 ? DataCache::getHeroData(hero.heroId) : nullptr)
        std::ranges::copy_if(row->hero().karmaDataIds, std::back_inserter(holding), [&](int id) { return bonded(hero, id); });
    return holding;
}

/// For a hero in the line-up: it holds when everybody whom it names after him stands there too, and he carries everything.
bool Heroes::bonded(const PlayerHeroVo& hero, int karmaId) const
{
    const auto karma = DataCache::getKarmaData(karmaId);
    if (!karma) return false;
    // The first target is skipped, so the list must not be empty. A 0 is an unused place and
    // always holds. For any other number, an item carried or a hero standing in the line-up will
    // do.
    return std::all_of(karma->targetIds.begin() + 1, karma->targetIds.end(), [&](int target) {
        if (target == 0) return true;
        const bool carried = std::ranges::any_of(hero.carry.items, [&](const auto& item) { return item && item->itemId == target; });
        return carried || std::ranges::any_of(all(), [&](const auto& other) { return other->heroId == target && other->lineup > 0; });
    });
}

}  // namespace server
