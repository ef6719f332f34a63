#include "belongings.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <set>

#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "manager/StarStoneManager.h"
#include "protocol/json.h"
#include "server/bag.h"
#include "server/guilds.h"
#include "server/store.h"
#include "test_app.h"

namespace {

/// As the server keeps them.
struct Guilds {
    static constexpr auto className = "Guilds";
    std::vector<server::Guild> all;
};
BOOST_DESCRIBE_STRUCT(Guilds, (), (all))

/// What his guild has built with its points.
std::string buildingsOf(TestApp& app, const protocol::Id& id)
{
    const auto kept = app.server().store().find("world", Guilds::className);
    for (const server::Guild& guild : kept ? protocol::fromValue<Guilds>(*kept).all : std::vector<server::Guild>{})
        if (protocol::Id(guild.id) == id) return fmt::format("saloon {}, inn {}, temple {}", guild.saloon, guild.shop, guild.temple);
    return "";
}

std::string money(const protocol::PlayerInfo& player)
{
    const int stamina = std::max(player.stamina, player.staminaLimit);  // up to there it comes back by itself
    return fmt::format("{} silver, {} spirit, {} jade, {} prestige, {} stars, {} expedition cards, {} stamina, guild {}", player.silver,
        player.spirit, player.jade, player.prestige, player.star, player.expeditionCard, stamina, player.guildId.text());
}

/// What only one of them has, or has otherwise; the order is the player's.
template <class Things> std::string difference(const Things& kept, const Things& seen)
{
    std::set<std::string> both[2];
    for (const auto& thing : kept) both[0].insert(protocol::jsonText(thing));
    for (const auto& thing : seen) both[1].insert(protocol::jsonText(thing));
    std::vector<std::string> differ;
    std::ranges::set_symmetric_difference(both[0], both[1], std::back_inserter(differ));
    return fmt::format("{}", fmt::join(differ, "\n"));
}

}  // namespace

std::string belongings(TestApp& app, const std::function<void(const std::string&)>& fail)
{
    const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    const std::string owner = "player " + player.id.text();
    const auto kept = [&](const char* name) { return app.server().store().find(owner, name).value_or(protocol::Value{}); };
    const auto packs = protocol::fromValue<server::Packs>(kept("Packs")).packs;
    const auto heroes = protocol::fromValue<protocol::HeroPackVo>(kept("HeroPackVo")).heroVos;
    std::string all = protocol::jsonText(packs) + protocol::jsonText(heroes);
    const auto compare = [&fail](const std::string& place, const auto& here, const auto& there) {
        if (const std::string alone = difference(here, there); !alone.empty())
            fail(fmt::format("{}: the server has kept, or the player sees, alone\n{}", place, alone));
    };
    PackageManager& seen = PackageManager::getInstance();
    PlayerHeroManager& seenHeroes = PlayerHeroManager::getInstance();
    for (const PackPtr& pack : {seen.getPropListData(), seen.getPetPackVo(), seen.getEquipListData(), seen.getEquipDebrisListData(),
             seenHeroes.getHeroDebrisList(), StarStoneManager::getInstance().getStarStonePack()})
        compare("pack " + std::to_string(pack->type), packs.at(std::size_t(pack->type - 1)).items, pack->items);
    compare("heroes", heroes, seenHeroes.getHeroListWithoutSort()->heroVos);
    const std::string purse = money(protocol::fromValue<protocol::PlayerInfo>(kept("PlayerInfo")));
    if (purse != money(player)) fail(fmt::format("the player sees {}, and the server has kept {}", money(player), purse));
    std::int64_t gold = 0;
    for (const server::Store::Booking& booking : app.server().store().bookings())
        if (booking.player == player.id.text()) gold += booking.gold;
    if (gold != player.gold) fail(fmt::format("the player sees {} gold, and the books say {}", player.gold, gold));
    return all + purse + std::to_string(gold) + buildingsOf(app, player.guildId);
}
