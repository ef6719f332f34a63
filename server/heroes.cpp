#include "server/heroes.h"

#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"

#include <algorithm>
#include <cmath>

namespace server {

using namespace protocol;
using Const = GameModelConst;

PlayerHeroPtr Heroes::find(const Id& playerHeroId) const
{
    auto found = std::find_if(heroes_.begin(), heroes_.end(), [&](const auto& hero) { return hero->playerHeroId == playerHeroId; });
    return found == heroes_.end() ? nullptr : *found;
}

PlayerHeroPtr Heroes::inSlot(int lineup) const
{
    auto found = std::find_if(heroes_.begin(), heroes_.end(), [&](const auto& hero) { return hero->lineup == lineup; });
    return found == heroes_.end() ? nullptr : *found;
}

std::int64_t Heroes::power() const
{
    std::int64_t sum = 0;
    for (const auto& hero : heroes_)
        if (hero->lineup > 0 && hero->lineup <= mainSlots)
            sum += hero->attack * 2 + hero->life / 4 + hero->physicalDefence * 2 + hero->magicDefence * 2 + hero->speed;
    return sum;
}

PlayerHeroVo& Heroes::add(Id playerHeroId, int heroId, int level, int advanceLevel)
{
    auto hero = std::make_shared<PlayerHeroVo>();
    hero->playerHeroId = std::move(playerHeroId);
    hero->heroId = heroId;
    hero->level = level;
    hero->advanceLevel = advanceLevel;
    hero->carry.items.resize(carrySlots);
    if (const ItemData* row = DataCache::getHeroData(heroId)) {
        hero->name = row->name;
        for (int skill : row->skillDataIds)
            if (skill) hero->skillDataIds.push_back(skill);
    }
    strengthen(*hero);
    heroes_.push_back(hero);
    return change(hero->playerHeroId);
}

void Heroes::remove(const Id& playerHeroId)
{
    changed_.insert(playerHeroId);
    std::erase_if(heroes_, [&](const auto& hero) { return hero->playerHeroId == playerHeroId; });
}

PlayerHeroVo& Heroes::change(const Id& playerHeroId)
{
    changed_.insert(playerHeroId);
    return *find(playerHeroId);
}

std::vector<PlayerHeroNotify> Heroes::takeNews()
{
    if (changed_.empty()) return {};
    // A hero who comes or goes can make or break the bonds of others.
    for (const auto& hero : heroes_) {
        auto before = hero->karmaIdList;
        strengthen(*hero);
        if (hero->karmaIdList != before) changed_.insert(hero->playerHeroId);
    }
    std::vector<PlayerHeroNotify> news;
    for (const Id& id : std::exchange(changed_, {})) {
        PlayerHeroPtr hero = find(id);
        bool known = !known_.insert(id).second;
        int kind = !hero ? Const::PlayerHeroNotify_OPT_TYPE_UPDATE + 1
            : known      ? Const::PlayerHeroNotify_OPT_TYPE_UPDATE
                         : Const::PlayerHeroNotify_OPT_TYPE_ADD;
        news.push_back({kind, id, hero});
        if (!hero) known_.erase(id);
    }
    return news;
}

/// A bond holds when everybody whom it names after the hero stands in the line-up and everything is carried by the hero.
bool Heroes::bonded(const PlayerHeroVo& hero, int karmaId) const
{
    const KarmaData* karma = DataCache::getKarmaData(karmaId);
    if (!karma || hero.lineup == 0) return false;
    return std::all_of(karma->targetIds.begin() + 1, karma->targetIds.end(), [&](int target) {
        if (target == 0) return true;
        bool carried =
            std::any_of(hero.carry.items.begin(), hero.carry.items.end(), [&](const auto& item) { return item && item->itemId == target; });
        return carried ||
            std::any_of(heroes_.begin(), heroes_.end(), [&](const auto& other) { return other->heroId == target && other->lineup > 0; });
    });
}

void Heroes::strengthen(PlayerHeroVo& hero) const
{
    const ItemData* row = DataCache::getHeroData(hero.heroId);
    if (!row) return;
    std::map<int, double> added, rates;
    auto gain = [&](int attribute, double value) { (std::abs(value) < 1 ? rates : added)[attribute] += value; };
    for (const auto& item : hero.carry.items)
        if (item)
            for (const EffectVo& effect : item->extension->effects) gain(effect.effectDataId, effect.value);
    hero.karmaIdList.clear();
    for (int karmaId : row->karmaDataIds) {
        if (!bonded(hero, karmaId)) continue;
        hero.karmaIdList.push_back(karmaId);
        const KarmaData* karma = DataCache::getKarmaData(karmaId);
        for (std::size_t place = 0; place < karma->effortTypes.size(); ++place) gain(karma->effortTypes[place], karma->effortValues[place]);
    }

    double growth = (1 + 0.08 * (hero.level - 1)) * (1 + 0.1 * hero.advanceLevel);
    auto total = [&](int attribute, double own) { return static_cast<int>(std::lround((own + added[attribute]) * (1 + rates[attribute]))); };
    hero.attack = total(Const::EffectTypeData_EFFECT_TYPE_ATTACK, row->initAttack * growth);
    hero.life = total(Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, row->initLife * growth);
    hero.physicalDefence = total(Const::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE, row->initPhDefense * growth);
    hero.magicDefence = total(Const::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE, row->initMaDefense * growth);
    hero.speed = total(Const::EffectTypeData_EFFECT_TYPE_SPEED, row->initSpeed);
    hero.force = total(Const::EffectTypeData_EFFECT_TYPE_FORCE, row->force);
    hero.intelligence = total(Const::EffectTypeData_EFFECT_TYPE_INTELLIGENCE, row->intelligence);
    hero.health = total(Const::EffectTypeData_EFFECT_TYPE_HEALTH, row->health);
}

}  // namespace server
