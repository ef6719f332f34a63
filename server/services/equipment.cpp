#include "game/rules/Equipment.h"

#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/DebrisColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

const ItemData& rowOf(const PackItemVo& item) { return *DataCache::getItemData(item.itemId); }

PackItemPtr pieceOf(const Player& player, const Id& ownId)
{
    PackItemPtr item = player.bag.piece(ownId);
    require(item && std::holds_alternative<EquipExtensionVo>(item->extension), noSuchItem);
    return item;
}

/// To be written to.
EquipExtensionVo& change(Player& player, const PackItemPtr& item) { return std::get<EquipExtensionVo>(player.bag.change(item).extension); }

// ------------------------------------------------------------ strengthening

int levelsGained(Chance& chance)
{
    const int throwOf50 = chance.dice(50);
    return throwOf50 == 1 ? 3 : throwOf50 <= 6 ? 2 : 1;
}

EquipUpgradeVo strengthen(Player& player, const Id& ownId, bool automatic)
{
    constexpr int stepsAtOnce = 10;  // the client plays every one
    const PackItemPtr item = pieceOf(player, ownId);
    EquipExtensionVo& piece = change(player, item);
    const int highest = rules::highestStrengthen(player.info.level);
    require(piece.level < highest, strengthenedToTheTop);
    EquipUpgradeVo result;
    for (int step = 0; step < (automatic ? stepsAtOnce : 1) && piece.level < highest; ++step) {
        const std::int64_t price = rules::strengthenPrice(rowOf(*item), piece.level);
        if (step > 0 && player.info.silver < price) break;
        player.pay(&PlayerInfo::silver, price, notEnoughSilver);
        piece.upgradeSilver += price;
        result.addLevels.push_back(std::min(levelsGained(player.game.chance()), highest - piece.level));
        piece.level += result.addLevels.back();
    }
    refreshEffects(*item);
    result.equipment = item;
    return result;
}

// ------------------------------------------------------------ refining

/// What refining has brought, until the player takes or leaves it.
struct Refining {
    std::vector<int> changes;  // of each bonus
    int times = 1;
};
BOOST_DESCRIBE_STRUCT(Refining, (), (changes, times))

struct Refinings {
    static constexpr auto className = "Refinings";
    std::map<std::string, Refining> waiting;  // by the piece's own id
};
BOOST_DESCRIBE_STRUCT(Refinings, (), (waiting))

struct Bonus {
    int attribute;
    int perQuality;  // its maximum
};
constexpr Bonus bonuses[] = {{Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, 60}, {Const::EffectTypeData_EFFECT_TYPE_ATTACK, 12},
    {Const::EffectTypeData_EFFECT_TYPE_FINAL_DAMAGE, 4}, {Const::EffectTypeData_EFFECT_TYPE_FINAL_LESS_DAMAGE, 4}};

int valueOf(const std::vector<EffectVo>& effects, int attribute)
{
    const auto found = std::ranges::find(effects, attribute, &EffectVo::effectDataId);
    return found == effects.end() ? 0 : int(std::lround(found->value));
}

EquipRefinedVo refiningState(const Player& player, const PackItemVo& item)
{
    const auto& piece = std::get<EquipExtensionVo>(item.extension);
    const auto& all = player.state<Refinings>().waiting;
    const auto waits = all.find(piece.id.text());
    EquipRefinedVo state{.replace = waits == all.end() ? Const::EquipRefinedVo_ISREPLACE : Const::EquipRefinedVo_NOTREPLACE, .lastRefinedTimes = 1};
    if (waits != all.end()) state.lastRefinedTimes = waits->second.times;
    for (std::size_t place = 0; place < std::size(bonuses); ++place) {
        const auto [attribute, perQuality] = bonuses[place];
        const int greatest = perQuality * rowOf(item).quality();
        const int held = piece.enhanceEffects ? valueOf(*piece.enhanceEffects, attribute) : 0;
        const int change = waits == all.end() ? 0 : waits->second.changes.at(place);
        state.refinedAttrs.push_back({.attrId = attribute,
            .baseValue = double(valueOf(piece.effects, attribute)),
            .refinedValue = double(held),
            .changeValue = double(waits == all.end() ? greatest : change),
            .maxValue = held + change >= greatest ? Const::RefinedAttrVo_IS_MAX_VALUE : 0});
    }
    return state;
}

void payRefining(Player& player, int kind, int times)
{
    constexpr int stone = Const::EquipRefinedVo_REFINED_STONE_ID;
    switch (kind) {
    case Const::EquipRefinedVo_ORDINARY_REFINED_TYPE:
        return require(player.bag.take(stone, times), propMissing, {stone, DataCache::getShopPropsData(stone) ? 1 : 0});
    case Const::EquipRefinedVo_SILVER_REFINED_TYPE:
        return player.pay(&PlayerInfo::silver, std::int64_t{Const::EquipRefinedVo_ONCE_REFINED_NEED_SILVER} * times, notEnoughSilver);
    case Const::EquipRefinedVo_ADVANCED_REFINED_TYPE: return player.payGold(std::int64_t{Const::EquipRefinedVo_ONCE_REFINED_NEED_GOLD} * times);
    default: throw Refusal{notPossible};
    }
}

/// By which share of its maximum one refining moves a bonus.
double move(Chance& chance, int kind)
{
    static const std::map<int, std::pair<int, int>> percents = {{Const::EquipRefinedVo_ORDINARY_REFINED_TYPE, {-3, 5}},
        {Const::EquipRefinedVo_SILVER_REFINED_TYPE, {-5, 5}}, {Const::EquipRefinedVo_ADVANCED_REFINED_TYPE, {0, 6}}};
    const auto [least, most] = percents.at(kind);
    return (least + (most - least) * (chance.number() / 4294967295.0)) / 100;
}

EquipRefinedVo refine(Player& player, const Id& ownId, int kind, int times)
{
    const PackItemPtr item = pieceOf(player, ownId);
    require(times == 1 || times == 5 || times == 10, notPossible);
    payRefining(player, kind, times);
    const auto& held = std::get<EquipExtensionVo>(item->extension).enhanceEffects;
    Refining result{{}, times};
    for (const auto& [attribute, perQuality] : bonuses) {
        const int greatest = perQuality * rowOf(*item).quality(), before = held ? valueOf(*held, attribute) : 0;
        double value = before;
        for (int each = 0; each < times; ++each) value = std::clamp(value + greatest * move(player.game.chance(), kind), 0.0, double(greatest));
        result.changes.push_back(int(std::lround(value)) - before);
    }
    auto& all = player.state<Refinings>().waiting;
    std::erase_if(all, [&](const auto& each) { return !player.bag.piece(each.first); });  // sold in the meantime
    all[ownId.text()] = std::move(result);
    player.did(Task::refineEquip, times);
    return refiningState(player, *item);
}

EquipRefinedVo settleRefining(Player& player, const Id& ownId, int choice)
{
    constexpr int accept = 0;
    const PackItemPtr item = pieceOf(player, ownId);
    auto& all = player.state<Refinings>().waiting;
    const auto waits = all.find(ownId.text());
    require(waits != all.end(), nothingWaits);
    if (choice == accept) {
        auto& held = change(player, item).enhanceEffects;
        std::vector<EffectVo> now;
        for (std::size_t place = 0; place < std::size(bonuses); ++place) {
            const int attribute = bonuses[place].attribute, value = (held ? valueOf(*held, attribute) : 0) + waits->second.changes.at(place);
            if (value > 0) now.push_back({attribute, double(value)});
        }
        held = std::move(now);
    }
    all.erase(waits);
    return refiningState(player, *item);
}

/// What refining gives to the wearer.
void refined(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    for (const PackItemPtr& item : hero.carry.items)
        if (const auto* piece = item ? std::get_if<EquipExtensionVo>(&item->extension) : nullptr; piece && piece->enhanceEffects)
            sum.add(*piece->enhanceEffects);
}

// ------------------------------------------------------------ examples

/// Three pieces of a suit on somebody who had none of them, and the fragments of the fourth.
void giveSuit(Player& player)
{
    constexpr int suit = 3, wearerSlot = 5;
    PlayerHeroVo& wearer = player.heroes.change(player.heroes.inSlot(wearerSlot)->playerHeroId);
    const auto& ids = DataCache::getEquipSuitData(suit)->equipDataIds;
    for (std::size_t place = 0; place + 1 < ids.size(); ++place) {
        player.bag.add(ids[place], 1);
        const PackItemPtr item = player.bag.pack(Const::GridPackVo_PACK_TYPE_EQUIP).items.back();
        item->extension.own().heroId = wearer.playerHeroId.text();
        item->extension.own().level = 10;
        refreshEffects(*item);
        wearer.carry.items[place] = item;
    }
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.debris().equipDataId == ids.back()) player.bag.add(row.id(), row.debris().needCount);
}

/// One bonus at its maximum, and a result that waits: better, worse and unchanged.
void giveRefined(Player& player)
{
    const PackItemPtr item = player.heroes.lead().carry.items[0];
    std::vector<EffectVo> held;
    for (const auto& [attribute, perQuality] : bonuses)
        held.push_back({attribute, double(perQuality * rowOf(*item).quality() / (held.empty() ? 1 : 2))});
    change(player, item).enhanceEffects = held;
    player.state<Refinings>().waiting[item->extension->id.text()] = {{0, 7, -3, 0}, 5};
}

const Service equipmentService([](ServiceTable& table) {
    table.serve(ItemService::equipUpgradeRequest, strengthen);
    table.serve(ItemService::preEquipRefinedRequest, [](Player& player, const Id& ownId) { return refiningState(player, *pieceOf(player, ownId)); });
    table.serve(ItemService::equipRefinedRequest, refine);
    table.serve(ItemService::replaceRefinedRequest, settleRefining);
    table.strength(refined);
    table.example("middle", giveSuit);
    table.example("rich", giveRefined);
});

}  // namespace

}  // namespace server
