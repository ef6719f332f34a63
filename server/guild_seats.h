// Where a player sits in a guild, for the rooms of its service: entry, members, hall, and the server's own people.
#pragma once
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "server/guilds.h"

namespace server {

enum Post {
    captain = protocol::GameModelConst::MemberListVo_CAPTAIN,
    deputy = protocol::GameModelConst::MemberListVo_DEPUTYCAPTAIN,
    elite = protocol::GameModelConst::MemberListVo_ELITE,
    common = protocol::GameModelConst::MemberListVo_MEMBER
};

/// A guild of the server's own people that still thinks about the player.
struct Thought {
    int guild = 0;
    std::int64_t until = 0;
};
BOOST_DESCRIBE_STRUCT(Thought, (), (guild, until))

struct GuildLife {
    static constexpr auto className = "GuildLife";
    std::int64_t leftAt = 0;  // the last guild, by his own will
    std::int64_t seenAt = 0;  // in the game
    std::vector<Thought> thoughts;
};
BOOST_DESCRIBE_STRUCT(GuildLife, (), (leftAt, seenAt, thoughts))

/// The guild and the member whom the action at hand is about. Refuses who is in none.
struct Seat {
    Guild& guild;
    Member& member;
};
Seat seatOf(Player& player);
/// Refuses who has no say in his guild.
Guild& managedBy(Player& player);

void takeSeat(Player& player, Guild& guild, int post);
/// He has been accepted, and is told so.
void joinGuild(Player& player, Guild& guild);

void noteDonation(Guild& guild, Member& member, const Player& player, const rules::Donation& donation);

}  // namespace server
