#include <algorithm>

#include "game/rules/Prices.h"
#include "protocol/services/guild.h"
#include "server/game.h"
#include "server/guild_seats.h"
#include "server/rules.h"

namespace server {

using namespace protocol;

namespace {

using spans::second, spans::hour;

/// The guilds of the server's own people have made up their minds.
void hearAnswers(Player& player)
{
    auto thoughts = player.state<GuildLife>().thoughts;
    for (const Thought& thought : thoughts) {
        if (thought.until > player.now()) continue;
        std::erase_if(player.state<GuildLife>().thoughts, [&](const Thought& each) { return each.guild == thought.guild; });
        Guild* guild = findGuild(player.game, thought.guild);
        if (!guild || !std::erase(guild->applicants, player.info.id)) continue;  // withdrawn
        if (guild->manner == Guild::Manner::TakesLater && !guild->full()) return joinGuild(player, *guild);
    }
}

/// Some of them donate.
void liveOn(Game& game)
{
    for (Guild& guild : guildsOf(game))
        for (Member& member : guild.members)
            if (game.people().placeOf(member.id) && member.donatedOn != localDay(game.now()) && game.chance().hit(0.15))
                noteDonation(guild, member, *game.find(member.id), rules::donations[2]);
}

Guild* lookingForMembers(const Player& player)
{
    Guild* guild = player.info.guildId.none() ? nullptr : findGuild(player.game, player.info.guildId);
    return guild && guild->captain().id == player.info.id && guild->applicants.size() < 4 && guild->nextApplicantAt <= player.now() ? guild : nullptr;
}

void sendApplicant(Player& player)
{
    Guild* guild = lookingForMembers(player);
    if (!guild) return;
    guild->nextApplicantAt = player.now() + (60 + player.game.chance().dice(120)) * second;
    const Id id = freePerson(player.game);
    if (!id.none()) guild->applicants.push_back(id);
}

void forget(Player& player)
{
    dropMember(player.game, player.info.id);
    player.info.guildId = "";
}

/// A captain with people of every post, applications, and a building that can rise.
void foundExample(Player& player)
{
    forget(player);
    Game& game = player.game;
    std::string name = "替天行道";
    for (int number = 2; std::ranges::any_of(guildsOf(game), [&](const Guild& each) { return each.name == name; }); ++number)
        name = "替天行道" + std::to_string(number);
    Guild& guild = addGuild(game, name);
    guild.notice = "替天行道，忠义双全，每天记得送活力！";
    guild.saloon = 6, guild.shop = 4, guild.temple = 5, guild.points = 36'000;
    guild.nextApplicantAt = player.now() + hour;
    takeSeat(player, guild, captain);
    guild.members[0].total = 36'000, guild.members[0].surplus = 12'500;
    for (int place = 0; place < 14; ++place) {
        const Id id = freePerson(game);
        if (id.none()) break;
        guild.members.push_back({.id = id,
            .post = place == 0 ? deputy
                : place < 5    ? elite
                               : common,
            .total = 9000 - 600 * place,
            .surplus = 3000 - 200 * place});
        const Player& other = *game.find(id);
        if (place % 3 == 0) guild.note(other, guild.members.back().post, 5, {{"inPlayerName", other.info.name}});
        if (place % 2 == 0) noteDonation(guild, guild.members.back(), other, rules::donations[place % 3]);
    }
    for (int i = 0; i < 3; ++i)
        if (const Id id = freePerson(game); !id.none()) guild.applicants.push_back(id);
}

/// What the server's own people do: they donate, apply, and think about who wants to join them.
const Service guildPeopleService([](ServiceTable& table) {
    table.at("1:00 3:00 5:00 7:00 9:00 11:00 13:00 15:00 17:00 19:00 21:00 23:00", liveOn);
    table.waits([](Player& player) {
        constexpr std::int64_t longestThought = 15 * second;
        auto& life = player.state<GuildLife>();
        std::vector<Wait> all{{life.leftAt, 0}};
        for (Thought& thought : life.thoughts) all.push_back({thought.until, longestThought});
        if (Guild* guild = player.info.guildId.none() ? nullptr : findGuild(player.game, player.info.guildId))
            all.push_back({guild->nextApplicantAt, hour});
        return all;
    });
    table.inTime(
        [](const Player& player) {
            const auto& thoughts = player.state<GuildLife>().thoughts;
            return std::ranges::any_of(thoughts, [&](const Thought& thought) { return thought.until <= player.now(); });
        },
        hearAnswers);
    table.inTime([](const Player& player) { return lookingForMembers(player) != nullptr; }, sendApplicant);

    for (const char* name : {"new", "middle"}) table.example(name, forget);
    table.example("rich", foundExample);
});

}  // namespace

}  // namespace server
