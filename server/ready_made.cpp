#include "server/ready_made.h"

#include <algorithm>
#include <stdexcept>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int heroSlotsAtFirst = 50;
constexpr int leadMan = 101, rarestLeadMan = 103, leadWoman = 111;

PlayerHeroVo& addHero(Player& player, int heroId, int level, int advanceLevel, int slot)
{
    PlayerHeroVo& hero = player.heroes.add(player.game.newId(), heroId, level, advanceLevel);
    hero.lineup = slot;
    hero.pos = slot <= rules::mainSlots ? slot : 0;
    if (const auto row = DataCache::getHeroData(heroId); row && row->illustrated()) player.state<PlayerSettingsVo>().gotItems.push_back(heroId);
    return hero;
}

std::int64_t minutesOf(std::string_view key) { return constant(key).values[0] * spans::minute; }

/// The best pieces of the pack for every slot of this hero.
void dress(Player& player, const PlayerHeroVo& hero, int level)
{
    PlayerHeroVo& wearer = player.heroes.change(hero.playerHeroId);
    for (int pack : {Const::GridPackVo_PACK_TYPE_EQUIP, Const::GridPackVo_PACK_TYPE_PET})
        for (const PackItemPtr& item : player.bag.pack(pack).items) {
            const int slot = DataCache::getItemData(item->itemId)->type();
            if (slot < 1 || slot > rules::carrySlots || wearer.carry.items[slot - 1] || !item->extension->heroId.none()) continue;
            item->extension.own().heroId = hero.playerHeroId.text();
            item->extension.own().level = level;
            refreshEffects(*item);
            wearer.carry.items[slot - 1] = item;
        }
}

/// Some items of one kind, spread over the whole table.
std::vector<int> examples(std::string_view kind, std::size_t amount)
{
    std::vector<int> ids;
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == kind && !row.props().virtual_ && !row.hero().player) ids.push_back(row.id());
    std::vector<int> chosen;
    for (std::size_t place = 0; place < std::min(amount, ids.size()); ++place)
        chosen.push_back(ids[place * ids.size() / std::min(amount, ids.size())]);
    return chosen;
}

void addExamples(Player& player, std::string_view kind, std::size_t amount, int count)
{
    for (int item : examples(kind, amount)) player.give(item, count);
}

void makeMiddle(Player& player)
{
    PlayerInfo& info = player.info;
    info.level = 30;
    info.exp = 1200;
    info.vipLevel = 3;
    info.totalPayGold = 1200;
    info.silver = 860'000;
    player.gainGold(1'500);
    info.spirit = 42'000;
    info.jade = 300;
    info.prestige = 5'000;
    info.star = 20;
    int slot = 2;
    for (int hero : {504, 416, 407, 401, 302}) addHero(player, hero, 27, 1, slot++);
    addHero(player, 412, 20, 0, 11);
    for (int hero : {402, 403, 303, 304, 214, 215}) addHero(player, hero, 1, 0, 0);
    addExamples(player, "EquipData", 16, 1);
    addExamples(player, "PetData", 4, 1);
    addExamples(player, "HeroDebrisData", 8, 12);
    addExamples(player, "EquipDebrisData", 6, 9);
    addExamples(player, "PetDebrisData", 6, 1);
    for (int prop : {1001, 1002, 1003, 1004, 1006, 1008, 1009, 1010, 1015, 1099, 1632, 1644}) player.give(prop, 20);
    for (int place : {1, 2}) dress(player, *player.heroes.inSlot(place), 20);
}

void makeRich(Player& player)
{
    PlayerInfo& info = player.info;
    info.level = 75;
    info.exp = 88'888;
    info.vipLevel = 14;
    info.totalPayGold = 2'345'678;
    info.silver = 9'876'543'210;
    player.gainGold(98'765'432);
    info.spirit = 1'234'567'890;
    info.jade = 7'654'321;
    info.prestige = 8'888'888;
    info.star = 9'999;
    info.expeditionCard = 99'999;
    player.heroes.expand(100);
    for (int type : {Const::GridPackVo_PACK_TYPE_PROPS, Const::GridPackVo_PACK_TYPE_EQUIP, Const::GridPackVo_PACK_TYPE_PET})
        player.bag.expand(type, 95);
    PlayerHeroVo& lead = player.heroes.change(player.heroes.lead().playerHeroId);
    become(lead, rarestLeadMan);
    lead.name = info.name;
    lead.advanceLevel = 6;
    int slot = 2;
    for (int hero : {531, 511, 515, 522, 510}) addHero(player, hero, 75, 7, slot++);
    slot = rules::firstBackupSlot;
    for (int hero : {504, 513, 516, 526, 541}) addHero(player, hero, 55, 4, slot++);
    addExamples(player, "HeroData", 60, 1);
    addExamples(player, "EquipData", 70, 1);
    addExamples(player, "PetData", 40, 1);
    addExamples(player, "HeroDebrisData", 60, 88);
    addExamples(player, "EquipDebrisData", 50, 66);
    addExamples(player, "PetDebrisData", 50, 3);
    addExamples(player, "WarSoulData", 50, 1);
    addExamples(player, "PropsData", 130, 999);
    for (int place = 1; place <= rules::mainSlots; ++place) dress(player, *player.heroes.inSlot(place), 144 + place);
}

}  // namespace

void fitOut(Player& player)
{
    PlayerInfo& info = player.info;
    info.level = 1;
    info.stamina = info.staminaLimit = constant("player.stamina.limit").value;
    info.energy = info.energyLimit = constant("player.energy.limit").value;
    info.chatFreeTimes = constant("chat.price").values[0];
    player.role.startedAt = player.now();
    player.role.stamina.every = minutesOf("player.stamina.recover");
    player.role.energy.every = minutesOf("player.energy.recover");
    player.state<HeroPackVo>().heroPackMaxSize = heroSlotsAtFirst;
    PlayerHeroVo& lead = addHero(player, player.info.sex == Const::HeroData_HERO_FEMALE ? leadWoman : leadMan, 1, 0, 1);
    lead.name = player.info.name;
    info.silver = 10'000;
    player.gainGold(50);
}

void forgetReadyMade(Store& store, Accounts& accounts)
{
    int number = 0;
    for (const char* name : readyMadePlayers) {
        const std::string id = std::to_string(++number);
        accounts.remove(name);
        store.remove("player " + id);
        store.removeBookings(id);
    }
}

void makeReadyMade(Game& game, const std::string& account, const std::string& likeness)
{
    static const std::map<std::string, std::pair<std::string, void (*)(Player&)>, std::less<>> kinds = {
        {"new", {"新来的", [](Player&) {}}}, {"middle", {"行者武二", makeMiddle}}, {"rich", {"天下第一及时雨", makeRich}}};
    const auto kind = kinds.find(likeness);
    if (kind == kinds.end()) throw std::invalid_argument("no ready-made player: " + likeness);
    auto [name, make] = kind->second;
    if (game.findName(name)) name = account;
    // The ready-made players themselves always have the same ids: others who are kept know them by these.
    const auto own = std::ranges::find(readyMadePlayers, account);
    const int id = own == std::end(readyMadePlayers) ? 0 : int(own - std::begin(readyMadePlayers)) + 1;
    Player& player = game.makePlayer(account, 1, name, Const::HeroData_HERO_MALE, id);
    fitOut(player);
    make(player);
    game.services().giveExamples(player, likeness);
}

}  // namespace server
