/*
 * Finds a player's place in a guild and writes down what changes when he takes one or gives to the
 * guild. The guild id in the player's info and the entry in the member list belong together:
 * seatOf needs both, and takeSeat sets both. A Seat holds references into vectors, so it lasts
 * only until guilds or members are added or erased.
 */
#include "server/guild_seats.h"

#include <fmt/format.h>

#include "protocol/services/guild.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

Seat seatOf(Player& player)
{
    Guild* guild = findGuild(player.game, player.info.guildId);
    Member* member = guild ? guild->find(player.info.id) : nullptr;
    require(member, inNoGuild);
    return {*guild, *member};
}

Guild& managedBy(Player& player)
{
    const Seat seat = seatOf(player);
    // The lower the number, the higher the post; Guild::captain relies on the same order.
    require(seat.member.post <= deputy, postTooLow);
    return seat.guild;
}

void takeSeat(Player& player, Guild& guild, int post)
{
    // His other applications go, so that no guild can accept him later. Room and an earlier
    // membership are not looked at here.
    for (Guild& other : guildsOf(player.game)) std::erase(other.applicants, player.info.id);
    player.state<GuildLife>().thoughts.clear();
    player.info.guildId = guild.id;
    guild.members.push_back({.id = player.info.id, .post = post});
}

void joinGuild(Player& player, Guild& guild)
{
    takeSeat(player, guild, common);
    guild.note(player, common, 5, {{"inPlayerName", player.info.name}});
    player.tell(ExamineVerifyNotify{Const::ExamineVerifyNotify_AGREE_JOIN_GUILD, guild.id});
}

void noteDonation(Guild& guild, Member& member, const Player& player, const rules::Donation& donation)
{
    guild.points += donation.points;
    member.total += donation.points;
    member.surplus += donation.points;
    member.donatedOn = localDay(player.now());
    const std::string points = std::to_string(donation.points);
    const std::string money = donation.gold ? fmt::format("{}元宝", donation.gold) : fmt::format("{}银两", donation.silver);
    guild.noteDonation({{"playerName", player.info.name}, {"money", money}, {"construction", points}, {"contribute", points}});
}

}  // namespace server
