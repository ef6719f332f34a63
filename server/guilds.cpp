/*
 * Keeps the guilds of a game in one list and answers who belongs to which. Lookups go through
 * guildsOf, which at its first call fills the list with guilds of the server's own people;
 * addGuild takes the state directly, because it is used while that goes on. Guilds lie by value in
 * a vector, so pointers and references to them last only until one is added or dropped. Who is a
 * member is decided by the member lists, and a player's info holds just the guild's id.
 */
#include "server/guilds.h"

#include <algorithm>
#include <iterator>

#include "game/data/DataCache.h"
#include "game/data/GuildTables.h"
#include "protocol/game_model_const.h"
#include "server/game.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr std::size_t longestLog = 50;
constexpr std::size_t treasuresAtOnce = 4;
constexpr int firstLevel = 20;
// The place in this list matters: saloon, manner and size of the guild are worked out from it.
constexpr const char* ownGuilds[] = {
    "二龙山", "清风寨", "桃花山", "少华山", "芒砀山", "对影山", "黄门山", "饮马川", "白虎山", "枯树山", "登云山", "蓼儿洼"};
constexpr std::size_t fullGuild = 3;

struct Guilds {
    static constexpr auto className = "Guilds";
    // 0 until the own guilds have been founded. It is never lowered, so the id of a guild that is
    // gone is not given out again.
    int lastId = 0;
    std::vector<Guild> all;
};
BOOST_DESCRIBE_STRUCT(Guilds, (), (lastId, all))

/// In one pass: a player may be called "${money}".
std::string fill(std::string_view text, const Guild::Values& values)
{
    std::string result;
    while (!text.empty()) {
        // Searching from npos gives npos, so a text without a further "${", or with one that is
        // not closed, is appended as it stands. A name without a value becomes nothing.
        const std::size_t begin = text.find("${"), end = text.find('}', begin);
        if (end == std::string_view::npos) return result.append(text);
        const auto value = values.find(text.substr(begin + 2, end - begin - 2));
        result.append(text.substr(0, begin)).append(value == values.end() ? "" : value->second);
        text.remove_prefix(end + 1);
    }
    return result;
}

template <class Entry> void putFirst(std::vector<Entry>& log, Entry entry)
{
    log.insert(log.begin(), std::move(entry));
    if (log.size() > longestLog) log.pop_back();
}

/// The strongest people, those beside the neighbours, who stay free to join a player's guild.
void foundOwnGuilds(Game& game)
{
    const std::vector<Id> neighbours = game.people().neighbours();
    int place = 0;
    const auto next = [&]() -> Id {
        // Places count from 1. The search ends at the first person below firstLevel, which relies
        // on levels not rising with the place. The counter is shared by all the guilds, so nobody
        // is seated twice.
        while (++place <= game.people().count() && game.people().levelOf(place) >= firstLevel) {
            const Id id = game.people().idAt(place);
            if (std::ranges::count(neighbours, id) == 0) return id;
        }
        return {};
    };
    for (std::size_t number = 0; number < std::size(ownGuilds); ++number) {
        const Id captain = next();
        if (captain.none()) return;
        Guild& guild = addGuild(game, ownGuilds[number]);
        // Two guilds share each level, the first being the highest: 13 / 2 = 6 for number 0, 12 /
        // 2 = 6 for number 1, and 2 / 2 = 1 for number 11, whose shop and temple are then 0.
        guild.saloon = int(std::size(ownGuilds) - number + 1) / 2;
        guild.shop = guild.temple = guild.saloon - 1;
        guild.points = 500 * guild.saloon;
        guild.notice = "欢迎各路好汉，每天记得建设和参拜。";
        constexpr int manners[] = {Guild::TakesLater, Guild::TakesAtOnce, Guild::Refuses, Guild::TakesLater};
        guild.manner = manners[number % std::size(manners)];
        // Number 3 is founded with every place taken: its saloon is 5, so the room is 30. The
        // others get 6 to 13 members, number 1 for example 6 + 5 = 11. When the people run out, a
        // guild stays smaller.
        const int size = number == fullGuild ? guild.room() : 6 + int(number * 5 % 8);
        for (int i = 0; i < size; ++i) {
            const Id id = i == 0 ? captain : next();
            if (id.none()) break;
            const int post = i == 0 ? Const::MemberListVo_CAPTAIN
                : i == 1            ? Const::MemberListVo_DEPUTYCAPTAIN
                : i < 5             ? Const::MemberListVo_ELITE
                                    : Const::MemberListVo_MEMBER;
            // Contribution falls with the place in the list: in a guild of 6 the captain has 3600
            // in all and 1200 to spend, the last member 600 and 200.
            guild.members.push_back({.id = id, .post = post, .total = 600 * (size - i), .surplus = 200 * (size - i)});
        }
    }
}

}  // namespace

Member* Guild::find(const Id& player)
{
    const auto member = std::ranges::find(members, player, &Member::id);
    return member == members.end() ? nullptr : &*member;
}

// The guild must have a member, since the smallest element of an empty list is its end. A new
// guild has none until somebody is seated.
const Member& Guild::captain() const { return *std::ranges::min_element(members, {}, &Member::post); }

std::size_t Guild::count(int post) const { return std::size_t(std::ranges::count(members, post, &Member::post)); }

void Guild::note(const Player& by, int post, int wording, const Values& values)
{
    const auto row = DataCache::getGuildTemplateData(wording);
    if (row) putFirst(events, {.at = by.now(), .by = by.info.id, .post = post, .text = fill(row->content, values)});
}

void Guild::noteDonation(const Values& values)
{
    constexpr int wording = 1;
    if (const auto row = DataCache::getGuildTemplateData(wording)) putFirst(donations, fill(row->content, values));
}

void Guild::drawTreasures(Game& game)
{
    treasures.clear();
    const auto& rows = DataCache::getDataList<GuildTreasureData>();
    // With fewer than four rows, the loop stops when all are there. A treasure already drawn
    // weighs 0 in the later draws, and when no row comes back the list stays shorter.
    while (treasures.size() < std::min(treasuresAtOnce, rows.size())) {
        const GuildTreasureData* drawn = game.chance().draw(rows, [&](const GuildTreasureData& row) {
            const bool there = std::ranges::any_of(treasures, [&](const auto& each) { return each[0] == row.id; });
            return there ? 0 : row.weight;
        });
        if (!drawn) return;
        treasures.push_back({drawn->id, drawn->times});
    }
}

std::vector<Guild>& guildsOf(Game& game)
{
    auto& guilds = game.state<Guilds>();
    if (guilds.lastId == 0) {
        // Set before the founding, so that it is tried once even if nobody is strong enough to be
        // a captain. The first guild therefore gets id 2.
        guilds.lastId = 1;
        foundOwnGuilds(game);
    }
    return guilds.all;
}

Guild* findGuild(Game& game, const Id& id)
{
    auto& all = guildsOf(game);
    const auto guild = std::ranges::find_if(all, [&](const Guild& each) { return Id(each.id) == id; });
    return guild == all.end() ? nullptr : &*guild;
}

Guild* guildAround(Game& game, const Id& player)
{
    // Goes by the member lists and needs no player's info, so it also serves people known only by
    // their id, as in freePerson.
    auto& all = guildsOf(game);
    const auto guild = std::ranges::find_if(all, [&](Guild& each) { return each.find(player) != nullptr; });
    return guild == all.end() ? nullptr : &*guild;
}

Guild& addGuild(Game& game, std::string name)
{
    auto& guilds = game.state<Guilds>();
    Guild& guild = guilds.all.emplace_back();
    guild.id = ++guilds.lastId;
    guild.name = std::move(name);
    guild.drawTreasures(game);
    return guild;
}

void dropMember(Game& game, const Id& player)
{
    for (Guild& guild : guildsOf(game)) {
        std::erase(guild.applicants, player);
        std::erase_if(guild.members, [&](const Member& each) { return each.id == player; });
    }
    // The order counts: first the member goes, then guilds left without a captain, then the ids
    // that lead to no guild. If a captain leaves a guild of six, it vanishes and the five others
    // are freed. When the guild stays, the guildId of the one who left is not touched here.
    std::erase_if(guildsOf(game), [](const Guild& guild) { return guild.count(Const::MemberListVo_CAPTAIN) == 0; });
    for (const Player* each : game.everybody())
        if (!each->info.guildId.none() && !findGuild(game, each->info.guildId)) game.change(*each).info.guildId = "";
}

Id freePerson(Game& game)
{
    const auto& all = guildsOf(game);
    // The number of tries is bounded, because everybody may be taken or too weak. An empty id can
    // therefore also mean bad luck.
    for (int tries = 0; tries < 100 && game.people().count() > 0; ++tries) {
        const int place = game.chance().dice(game.people().count());
        if (game.people().levelOf(place) < firstLevel) continue;
        const Id id = game.people().idAt(place);
        const bool asks = std::ranges::any_of(all, [&](const Guild& each) { return std::ranges::count(each.applicants, id) > 0; });
        if (!asks && !guildAround(game, id)) return id;
    }
    return {};
}

std::string guildNameOf(const Player& player)
{
    const Guild* guild = guildAround(player.game, player.info.id);
    return guild ? guild->name : "";
}

}  // namespace server
