#include <algorithm>

#include "game/data/GuildTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/services/guild.h"
#include "server/game.h"
#include "server/guild_seats.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr const char* twiceADay = "0:00 12:00";

struct GuildToday {
    static constexpr auto className = "GuildToday";
    static constexpr bool daily = true;
    bool donated = false;
    int kowtows = 0;
    std::vector<std::vector<int>> exchanges;  // [GuildPropsData id, times]
};
BOOST_DESCRIBE_STRUCT(GuildToday, (), (donated, kowtows, exchanges))

struct Building {
    int Guild::*level;
    int GuildUpgradeData::*price;
    const char* name;
};
constexpr Building buildings[] = {{&Guild::saloon, &GuildUpgradeData::saloon, "聚义堂"}, {&Guild::shop, &GuildUpgradeData::shop, "客栈"},
    {&Guild::temple, &GuildUpgradeData::temple, "关公庙"}};

/// In points of the next level; 0 when there is none.
int priceOf(const Guild& guild, const Building& building)
{
    const auto row = DataCache::getGuildUpgradeData(guild.*building.level + 1);
    return row ? (*row).*building.price : 0;
}
/// Nothing rises above the saloon.
bool mayRise(const Guild& guild, const Building& building) { return building.level == &Guild::saloon || guild.*building.level < guild.saloon; }

bool ready(const Guild& guild, const Building& building)
{
    const int price = priceOf(guild, building);
    return price > 0 && guild.points >= price && mayRise(guild, building);
}

GuildUpgradeStatusVo statusOf(const Guild& guild)
{
    const auto& [saloon, shop, temple] = buildings;
    return {.saloonLevel = guild.saloon,
        .saloonStatus = ready(guild, saloon),
        .saloon = priceOf(guild, saloon),
        .shopLevel = guild.shop,
        .shopStatus = ready(guild, shop),
        .shop = priceOf(guild, shop),
        .templeLevel = guild.temple,
        .templeStatus = ready(guild, temple),
        .temple = priceOf(guild, temple),
        .totalConstruction = guild.points};
}

PlayerGuildVo guildOf(Player& player)
{
    const auto [guild, member] = seatOf(player);
    const GuildToday& today = player.state<GuildToday>();
    return {.name = guild.name,
        .level = guild.saloon,
        .memberCount = int(guild.members.size()),
        .memberUpperLimit = guild.room(),
        .surplusContribute = member.surplus,
        .totalContribute = member.total,
        .notice = guild.notice,
        .post = member.post,
        .upgradeStatus = statusOf(guild),
        .constructionStatus = today.donated,
        .treasureRefreshCountDown = Hours(twiceADay).next(player.now()) - player.now(),
        .treasureList = guild.treasures,
        .propsRecord = today.exchanges};
}

void donate(Player& player, int tier)
{
    const auto [guild, member] = seatOf(player);
    require(tier >= 1 && tier <= int(std::size(rules::donations)), notPossible);
    require(!std::exchange(player.state<GuildToday>().donated, true), alreadyDonated);
    const rules::Donation& donation = rules::donations[tier - 1];
    player.payGold(donation.gold);
    player.pay(&PlayerInfo::silver, donation.silver, notEnoughSilver);
    noteDonation(guild, member, player, donation);
}

void raise(Guild& guild, const Building& building, const Player& by)
{
    const int price = priceOf(guild, building), before = guild.*building.level;
    guild.points -= price;
    guild.*building.level = before + 1;
    guild.note(by, guild.find(by.info.id)->post, 3,
        {{"playerName", by.info.name}, {"construction", std::to_string(price)}, {"building", building.name}, {"beforeLevel", std::to_string(before)},
            {"afterLevel", std::to_string(before + 1)}});
}

void upgrade(Player& player, int number)
{
    Guild& guild = managedBy(player);
    require(number >= 1 && number <= int(std::size(buildings)), notPossible);
    const Building& building = buildings[number - 1];
    const int price = priceOf(guild, building);
    require(price > 0, notPossible);
    require(mayRise(guild, building), saloonTooLow);
    require(guild.points >= price, notEnoughConstruction);
    raise(guild, building, player);
}

/// Captains among the server's own people build what costs least, as soon as the points are there.
void buildOn(Game& game)
{
    for (Guild& guild : guildsOf(game)) {
        const Id captain = guild.captain().id;
        if (!game.people().placeOf(captain)) continue;
        const Building* next = nullptr;
        for (const Building& building : buildings)
            if (ready(guild, building) && (!next || priceOf(guild, building) < priceOf(guild, *next))) next = &building;
        if (next) raise(guild, *next, *game.find(captain));
    }
}

void payContribution(Member& member, int price)
{
    require(member.surplus >= price, notEnoughContribution);
    member.surplus -= price;
}

/// So many for the whole guild.
void exchangeTreasure(Player& player, int rowId)
{
    const auto [guild, member] = seatOf(player);
    const auto row = DataCache::getGuildTreasureData(rowId);
    const auto offer = std::ranges::find_if(guild.treasures, [&](const auto& each) { return each[0] == rowId; });
    require(row && offer != guild.treasures.end(), noSuchGoods);
    require((*offer)[1]-- > 0, buyLimit);
    payContribution(member, row->contribute);
    player.stow({{row->itemId, row->amount}});
}

/// So many a day for each member.
void exchangeProps(Player& player, int rowId)
{
    const auto [guild, member] = seatOf(player);
    const auto row = DataCache::getGuildPropsData(rowId);
    require(row, noSuchGoods);
    require(guild.shop >= row->openLevel, innTooLow);
    auto& exchanges = player.state<GuildToday>().exchanges;
    auto used = std::ranges::find_if(exchanges, [&](const auto& each) { return each[0] == rowId; });
    if (used == exchanges.end()) used = exchanges.insert(used, {rowId, 0});
    require((*used)[1]++ < row->times, buyLimit);
    payContribution(member, row->contribute);
    player.stow({{row->itemId, row->amount}});
}

void kowtow(Player& player)
{
    const auto [guild, member] = seatOf(player);
    int& times = player.state<GuildToday>().kowtows;
    require(times < rules::kowtowsADay(player.info.vipLevel), alreadyKowtowed);
    player.payGold(rules::kowtowPrice(times));
    ++times;
    const auto reward = DataCache::getTempleRewardsData(guild.temple);
    if (!reward) return;
    player.info.prestige += reward->prestige;
    player.info.silver += reward->silver;
    player.info.stamina += reward->stamina;
    guild.note(player, member.post, 2,
        {{"playerName", player.info.name}, {"silver", std::to_string(reward->silver)}, {"stamina", std::to_string(reward->stamina)},
            {"prestige", std::to_string(reward->prestige)}});
}

/// The hall with its three buildings: donations, goods and kowtows.
const Service guildHallService([](ServiceTable& table) {
    table.serve(GuildService::getPlayerGuildRequest, guildOf);
    table.serve(GuildService::saloonDynamicRequest, [](Player& player) {
        const auto& donated = seatOf(player).guild.donations;
        return std::vector<WrittenLine<100>>(donated.begin(), donated.end());
    });
    table.serve(GuildService::saloonConstructionRequest, donate);
    table.serve(GuildService::guildUpgradeRequest, upgrade);
    table.serve(GuildService::treasureExchangeRequest, exchangeTreasure);
    table.serve(GuildService::propsExchangeRequest, exchangeProps);
    table.serve(GuildService::preTempleKowtowRequest, [](Player& player) {
        seatOf(player);
        return TempleKowtowVo{1, player.state<GuildToday>().kowtows};
    });
    table.serve(GuildService::templeKowtowRequest, kowtow);

    table.redPoint(Const::RedPointNotify_ID_TEMPLEKOWTOW,
        [](const Player& player) { return int(!player.info.guildId.none() && player.state<GuildToday>().kowtows == 0); });
    table.at(twiceADay, [](Game& game) {
        for (Guild& guild : guildsOf(game)) guild.drawTreasures(game);
        buildOn(game);
    });
});

}  // namespace

}  // namespace server
