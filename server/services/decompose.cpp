#include "protocol/services/decompose.h"

#include "game/data/DataCache.h"
#include "game/data/HeroExp.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/rules/Furnace.h"
#include "game/rules/Heroes.h"
#include "game/rules/Items.h"
#include "game/rules/Treasures.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int silver = 1, starSoul = 3, jade = 4;
enum Kind { heroes = 1, equipment, treasures };  // `type` of DecomposeData

/// What comes out of the furnace.
class Yield {
public:
    void add(int item, std::int64_t amount)
    {
        if (item && amount > 0) amounts_[item] += amount;
    }
    void addGoods(Kind kind, const ItemData& row)
    {
        const int id = row.rarity() * 1000 + kind * 100;
        auto goods = DataCache::getDecomposeData(id + row.quality());
        if (!goods) goods = DataCache::getDecomposeData(id);
        if (goods) add(goods->itemId[0], goods->itemCounts[0]);
        else if (kind == heroes) add(jade, 10);
    }

    DropItemsVo give(Player& player) const
    {
        constexpr std::int64_t mostInOne = 1'000'000'000;  // an entry counts in 32 bits
        std::vector<DropItemVo> drops;
        for (auto [item, amount] : amounts_)
            for (; amount > 0; amount -= mostInOne) drops.push_back({item, int(std::min(amount, mostInOne))});
        return player.stow(std::move(drops));
    }

private:
    std::map<int, std::int64_t> amounts_;
};

/// Whatever has been put into somebody or something comes back.
void addSpent(const PlayerHeroVo& hero, const ItemData& row, Yield& yield)
{
    std::int64_t exp = hero.exp;
    for (int level = 1; level < hero.level; ++level) exp += HeroExp::toNextLevel(row.rarity(), level, row.quality());
    yield.add(starSoul, exp);
    yield.add(silver, exp);
    for (int advance = 1; advance <= hero.advanceLevel; ++advance) {
        const auto cost = rules::advanceCost(row, advance);
        if (!cost) continue;
        yield.add(silver, cost->sliver);
        for (std::size_t place = 0; place < cost->itemDataIds.size(); ++place) yield.add(cost->itemDataIds[place], cost->itemDataCounts[place]);
        if (cost->needSameHero) yield.add(hero.heroId, 1);
    }
}

void addSpent(const PackItemVo& piece, const ItemData& row, Yield& yield)
{
    if (const auto* equip = std::get_if<EquipExtensionVo>(&piece.extension)) return yield.add(silver, equip->upgradeSilver);
    yield.add(silver, rules::silverForExp * rules::learnt(piece));
    const auto* treasure = std::get_if<PetExtensionVo>(&piece.extension);
    for (int step = treasure ? treasure->tameLevel : 0; const PetTameData* cost = rules::tameStep(row, step); --step) {
        yield.add(silver, cost->needSilver);
        yield.add(rules::tamingHerb, cost->needCount);
    }
}

std::vector<Id> chosen(const std::string& ids)
{
    std::vector<Id> list = idsIn(ids, rules::mostMelted);
    require(!list.empty(), notPossible);
    return list;
}

DropItemsVo meltHeroes(Player& player, const std::string& ids)
{
    Yield yield;
    for (const Id& id : chosen(ids)) {
        const PlayerHeroPtr hero = player.heroes.find(id);
        require(hero != nullptr, noSuchHero);
        require(hero->lineup == 0, inLineUp);
        require(rules::melts(*hero), notPossible);
        const ItemData& row = *DataCache::getHeroData(hero->heroId);
        yield.addGoods(heroes, row);
        if (!rules::fights(row)) yield.add(starSoul, row.hero().baseExp);  // what he could have taught
        addSpent(*hero, row, yield);
        player.heroes.remove(id);
    }
    return yield.give(player);
}

DropItemsVo meltPieces(Player& player, Kind kind, const std::string& ids)
{
    Yield yield;
    for (const Id& id : chosen(ids)) {
        const PackItemPtr piece = player.bag.piece(id);
        const auto row = piece ? DataCache::getItemData(piece->itemId) : nullptr;
        const int pack = kind == equipment ? Const::GridPackVo_PACK_TYPE_EQUIP : Const::GridPackVo_PACK_TYPE_PET;
        require(row && row->category() == pack, noSuchItem);
        require(piece->extension->heroId.none(), wornByHero);
        require(rules::melts(*piece), notPossible);
        yield.addGoods(kind, *row);
        addSpent(*piece, *row, yield);
        player.bag.takeEntry(pack, piece->id, 1);
    }
    return yield.give(player);
}

/// He begins again, and what has been spent on him is free for others.
DropItemsVo bringBack(Player& player, const std::string& playerHeroId)
{
    const PlayerHeroPtr hero = player.heroes.find(playerHeroId);
    require(hero != nullptr, noSuchHero);
    require(hero->lineup == 0, inLineUp);
    require(rules::returns(*hero), neverAdvanced);
    const int price = rules::priceOfReturn(*hero);
    Yield yield;
    addSpent(*hero, *DataCache::getHeroData(hero->heroId), yield);
    PlayerHeroVo& beginner = player.heroes.change(playerHeroId);
    beginner.level = 1;
    beginner.exp = 0;
    beginner.advanceLevel = 0;
    DropItemsVo back = yield.give(player);
    player.payGold(price);
    return back;
}

/// Somebody to bring back, and treasures that nobody wears.
void giveExamples(Player& player, int hero, int level, int advanceLevel)
{
    player.heroes.add(player.game.newId(), hero, level, advanceLevel);
    for (int treasure : {3503, 3603}) player.give(treasure, 1);
}

const Service decomposeService([](ServiceTable& table) {
    table.serve(DecomposeService::decomposeHerosRequest, meltHeroes);
    table.serve(
        DecomposeService::decomposeItemsRequest, [](Player& player, const std::string& ownIds) { return meltPieces(player, equipment, ownIds); });
    table.serve(
        DecomposeService::decomposePetsRequest, [](Player& player, const std::string& ownIds) { return meltPieces(player, treasures, ownIds); });
    table.serve(DecomposeService::rebirthHeroRequest, bringBack);
    table.example("middle", [](Player& player) { giveExamples(player, 405, 22, 2); });
    table.example("rich", [](Player& player) { giveExamples(player, 503, 58, 6); });
});

}  // namespace

}  // namespace server
