#include "protocol/services/snatch.h"

#include <algorithm>
#include <fmt/format.h>
#include <set>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/PetColumns.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "server/duels.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/truce.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int raidSection = 8002;
constexpr int firstFragment = 35111;  // of the treasure that is soonest complete
constexpr int foodQuality = 1;        // treasures that are only there to feed others
constexpr int targetCount = 8, mostPlayers = 3, levelsApart = 10;
constexpr int sureRaids = 2;
constexpr int mostAtOnce = 10;
constexpr double chances[] = {0.05, 0.1, 0.15, 0.3, 0.6};  // by RATE_TYPE, from 1

struct RaidTarget {
    static constexpr auto className = "RaidTarget";
    Id id;
    int rate = 0;
};
BOOST_DESCRIBE_STRUCT(RaidTarget, (), (id, rate))

struct Raids {
    static constexpr auto className = "Raids";
    bool begun = false;
    int made = 0;
    int fragment = 0;  // for which the targets were shown
    std::vector<RaidTarget> targets;
};
BOOST_DESCRIBE_STRUCT(Raids, (), (begun, made, fragment, targets))

/// Of each treasure, in their order.
const std::map<int, std::vector<int>>& fragments()
{
    static const auto byTreasure = [] {
        std::map<int, std::vector<int>> found;
        for (const ItemData& item : DataCache::getDataList<ItemData>())
            if (item.kind() == "PetDebrisData") found[item.debris().petDataId].push_back(item.id());
        return found;
    }();
    return byTreasure;
}

std::map<int, int> fragmentsOwned(const Player& player)
{
    std::map<int, int> owned;
    for (const PackItemPtr& item : player.bag.pack(Const::GridPackVo_PACK_TYPE_PET_DEBRIS).items) owned[item->itemId] += item->count;
    return owned;
}

bool hasAny(const std::map<int, int>& owned, const std::vector<int>& ids)
{
    return std::ranges::any_of(ids, [&](int id) { return owned.contains(id); });
}

int treasuresComplete(const Player& player)
{
    if (!player.isOpen(Const::ModuleOpenData_ID_SNATCH)) return 0;
    const auto owned = fragmentsOwned(player);
    return int(std::ranges::count_if(
        fragments(), [&](const auto& treasure) { return std::ranges::all_of(treasure.second, [&](int id) { return owned.contains(id); }); }));
}

/// Those that can always be raided, and those of which the player has a fragment.
bool collects(const Player& player, int petDataId)
{
    const auto treasure = DataCache::getPetData(petDataId);
    const auto parts = fragments().find(petDataId);
    return treasure && parts != fragments().end() && (treasure->pet().snatch || hasAny(fragmentsOwned(player), parts->second));
}

SnatchPetsVo overview(Player& player)
{
    auto& raids = player.state<Raids>();
    if (!std::exchange(raids.begun, true) && fragmentsOwned(player).empty()) player.give(firstFragment, 1);
    const auto owned = fragmentsOwned(player);
    SnatchPetsVo shown;
    for (const auto& [petDataId, parts] : fragments()) {
        if (!collects(player, petDataId)) continue;
        const int quality = DataCache::getPetData(petDataId)->quality();
        SnatchPetVo pet{.petDataId = petDataId, .descNumber = (quality == foodQuality ? 100 : quality) * 10'000 + petDataId};
        for (int id : parts) pet.debrisItems.push_back({id, owned.contains(id) ? owned.at(id) : 0});
        shown.pets.push_back(std::move(pet));
    }
    shown.noFightCd = std::max<std::int64_t>(0, player.state<Truce>().until - player.now());
    return shown;
}

/// The rarer the fragment, the lower the chance.
int rateOf(Game& game, int fragment)
{
    const int rarity = DataCache::getItemData(fragment)->rarity(), better = game.chance().dice(2) - 1;
    if (rarity >= Const::ItemData_RARITY_PURPLE) return Const::SnatchPlayerVo_RATE_TYPE_LOW;
    if (rarity == Const::ItemData_RARITY_BLUE) return Const::SnatchPlayerVo_RATE_TYPE_MIDDLE + better;
    return Const::SnatchPlayerVo_RATE_TYPE_HIGHER + better;
}

bool inTruce(const Player& player) { return localHour(player.now()) < rules::safeUntil || player.state<Truce>().until > player.now(); }

std::vector<RaidTarget> playersWith(Player& player, int fragment)
{
    std::vector<RaidTarget> found;
    for (const Player* other : player.game.everybody()) {
        const bool near = std::abs(other->info.level - player.info.level) <= levelsApart;
        if (other == &player || !near || inTruce(*other) || other->state<Raids>().made == 0 || other->bag.count(fragment) == 0) continue;
        found.push_back({other->info.id, std::min(rateOf(player.game, fragment) + 1, int{Const::SnatchPlayerVo_RATE_TYPE_HIGHEST})});
    }
    while (found.size() > mostPlayers) found.erase(found.begin() + player.game.chance().dice(int(found.size())) - 1);
    return found;
}

/// Such as are about as strong as the player.
void addRobots(Player& player, int fragment, std::vector<RaidTarget>& targets)
{
    const People& people = player.game.people();
    const int middle = people.placeFor(player.info.level), reach = targetCount + middle / 10;
    const int first = std::max(1, std::min(middle, people.count() - reach) - reach), last = std::min(people.count(), middle + reach);
    std::set<int> places;
    while (int(targets.size()) < targetCount && int(places.size()) <= last - first) {
        const int place = first + player.game.chance().dice(last - first + 1) - 1;
        if (places.insert(place).second) targets.push_back({people.idAt(place), rateOf(player.game, fragment)});
    }
}

SnatchPlayerVo shown(Game& game, const RaidTarget& target)
{
    const Player& other = *game.find(target.id);
    SnatchPlayerVo entry{.id = target.id,
        .robot = game.people().placeOf(target.id) != 0,
        .rateType = target.rate,
        .level = other.info.level,
        .name = other.info.name,
        .vipLevel = other.info.vipLevel,
        .power = other.info.power};
    for (int slot = 1; slot <= rules::mainSlots; ++slot)
        if (const PlayerHeroPtr hero = other.heroes.inSlot(slot)) entry.heroDataIds.push_back(hero->heroId);
    return entry;
}

/// For the first raid, for which the guide's finger points there. The client shows the best chances first.
void putWeakestThird(Game& game, std::vector<RaidTarget>& targets)
{
    constexpr std::size_t third = 2;
    if (targets.size() <= third) return;
    std::ranges::stable_sort(targets, std::greater(), &RaidTarget::rate);
    const auto weakest = std::ranges::min_element(targets, {}, [&](const RaidTarget& target) { return game.find(target.id)->info.power; });
    std::swap(weakest->id, targets[third].id);
}

std::vector<SnatchPlayerVo> findTargets(Player& player, int fragment)
{
    const auto row = DataCache::getPetDebrisData(fragment);
    require(row && row->kind() == "PetDebrisData" && collects(player, row->debris().petDataId), notPossible);
    auto& raids = player.state<Raids>();
    raids.fragment = fragment;
    raids.targets = playersWith(player, fragment);
    addRobots(player, fragment, raids.targets);
    if (raids.made == 0) putWeakestThird(player.game, raids.targets);
    std::vector<SnatchPlayerVo> targets;
    for (const RaidTarget& target : raids.targets) targets.push_back(shown(player.game, target));
    return targets;
}

/// Only whom the list has offered can be raided, and for what it was made.
RaidTarget offered(const Player& player, const Id& id, int fragment)
{
    const auto& raids = player.state<Raids>();
    const auto target = std::ranges::find(raids.targets, id, &RaidTarget::id);
    require(target != raids.targets.end() && raids.fragment == fragment, notPossible);
    return *target;
}

bool takesFragment(Player& player, const RaidTarget& target)
{
    const bool sure = player.state<Raids>().made++ < sureRaids;
    return player.game.chance().hit(chances[target.rate - 1]) || sure;
}

/// What is taken is gone at the other's, who can read it in his mail.
void rob(Player& player, const Player& target, int fragment)
{
    Player& robbed = player.game.change(target);
    robbed.bag.take(fragment, 1);
    robbed.mail("夺宝战报", fmt::format("{}抢走了您的{}，快去抢回来吧！", player.info.name, DataCache::getItemData(fragment)->name()),
        Const::MailVo_OPT_TYPE_SNATCH);
}

SnatchResultVo raid(Player& player, const Id& targetId, int fragment)
{
    const RaidTarget target = offered(player, targetId, fragment);
    const Player& other = *player.game.find(target.id);
    const bool robot = player.game.people().placeOf(target.id);
    auto& raids = player.state<Raids>();
    if (!robot) {
        require(!inTruce(other), truceOfTarget);
        require(other.bag.count(fragment) > 0, fragmentGone);
        player.state<Truce>() = {};
    }
    payDuels(player);

    SnatchResultVo result;
    result.firstSnatch = raids.made == 0;
    bool won = true;
    if (!robot || result.firstSnatch) {
        auto fighters = lineUpOf(other, false);
        if (result.firstSnatch) weaken(fighters, 0.1);  // he finds them half asleep
        Duel duel = fightOut(player, std::move(fighters), raidSection);
        won = duel.battle.outcome().won;
        result.fight = std::make_shared<FightVo>(std::move(duel.record));
    }
    if (won && takesFragment(player, target)) {
        result.petDebrisDataId = fragment;
        player.give(fragment, 1);
        if (!robot) rob(player, other, fragment);
    }
    if (won) {
        DuelChests chests = drawChests(player, DuelPlace::raid);
        result.dropItems = std::move(chests.items);
        result.dropIndex = chests.won;
    }
    const DuelPay pay = payFor(player, won);
    give(player, pay);
    player.did(Task::raid);
    result.silver = pay.silver;
    result.exp = pay.exp;
    result.energy = rules::duelEnergy;
    result.playerLevel = player.info.level;
    result.playerExp = player.info.exp;
    player.answerBringsExp();
    return result;
}

/// On robots only, as they need no fight. It ends early with the fragment.
SnatchMultiResultVo raidOften(Player& player, const Id& targetId, int fragment)
{
    const RaidTarget target = offered(player, targetId, fragment);
    require(player.info.level >= rules::manyRaidsLevel, levelTooLowFor, {rules::manyRaidsLevel});
    require(player.game.people().placeOf(target.id), notPossible);
    SnatchMultiResultVo result;
    while (int(result.rewards.size()) < mostAtOnce && !result.petDebrisDataId) {
        if (!result.rewards.empty() && player.info.energy < rules::duelEnergy) break;
        payDuels(player);
        const DuelPay pay = payFor(player, true);
        give(player, pay);
        result.rewards.push_back({int(pay.silver), int(pay.exp), rules::duelEnergy});
        if (takesFragment(player, target)) result.petDebrisDataId = fragment;
    }
    const int raids = int(result.rewards.size());
    result.dropItems = drawPrizes(player, DuelPlace::raid, raids);
    if (result.petDebrisDataId) player.give(fragment, 1);
    player.did(Task::raid, raids);
    return result;
}

std::int64_t callTruce(Player& player, int payment)
{
    if (payment == Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_PROPS) {
        const bool onSale = DataCache::getShopPropsData(rules::truceSign);
        require(player.bag.take(rules::truceSign, 1), propMissing, {rules::truceSign, onSale ? 1 : 0});
    } else {
        require(payment == Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_GOLD, notPossible);
        player.payGold(rules::trucePrice);
    }
    Truce& truce = player.state<Truce>();
    truce.extend(player.now(), rules::truceHours);
    return truce.until - player.now();
}

PetCompoundVo compound(Player& player, int petDataId)
{
    const auto parts = fragments().find(petDataId);
    require(parts != fragments().end(), noSuchItem);
    for (int id : parts->second) require(player.bag.take(id, 1), tooFewFragments);
    player.stow({{petDataId, 1}});
    return {petDataId};
}

const Service snatchService([](ServiceTable& table) {
    table.serve(SnatchService::getSnatchPetsRequest, overview);
    table.serve(SnatchService::refreshTargetsRequest, findTargets);
    table.serve(SnatchService::snatchRequest, raid);
    table.serve(SnatchService::snatchMultiTimesRequest, raidOften);
    table.serve(SnatchService::noFightRequest, callTruce);
    table.serve(ItemService::petCompoundRequest, compound);
    table.redPoint(Const::RedPointNotify_ID_PET_DEBRIS, treasuresComplete);

    table.example("middle", [](Player& player) {
        player.state<Raids>().made = sureRaids;
        for (int fragment : {36091, 36092, 36093, 35011}) player.give(fragment, 1);
    });
    table.example("rich", [](Player& player) {
        player.state<Raids>().made = sureRaids;
        player.give(rules::truceSign, 5);
    });
});

}  // namespace

}  // namespace server
