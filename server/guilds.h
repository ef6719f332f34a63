// The guilds, as they are kept.
#pragma once

#include <map>

#include "protocol/id.h"
#include "server/player.h"

namespace server {

struct Member {
    protocol::Id id;
    int post = 0;                // MemberListVo_
    int total = 0, surplus = 0;  // contribution earned in all, and left to spend
    std::int64_t donatedOn = 0;  // day
};
BOOST_DESCRIBE_STRUCT(Member, (), (id, post, total, surplus, donatedOn))

struct GuildEvent {
    std::int64_t at = 0;
    protocol::Id by;
    int post = 0;
    std::string text;
};
BOOST_DESCRIBE_STRUCT(GuildEvent, (), (at, by, post, text))

struct Guild {
    using Values = std::map<std::string_view, std::string>;
    /// How it answers applications: a player decides, or the server's own people do.
    enum Manner { AsksItsCaptain, TakesAtOnce, TakesLater, Refuses };

    int id = 0;
    std::string name, notice;
    int points = 0;  // of construction
    int saloon = 1, shop = 0, temple = 0;
    std::vector<Member> members;
    std::vector<protocol::Id> applicants;
    std::vector<GuildEvent> events;           // the newest first
    std::vector<std::string> donations;       // the same
    std::vector<std::vector<int>> treasures;  // [GuildTreasureData id, exchanges left]
    int manner = AsksItsCaptain;
    std::int64_t nextApplicantAt = 0;

    Member* find(const protocol::Id& player);
    const Member& captain() const;
    std::size_t count(int post) const;
    int room() const { return 20 + 2 * saloon; }
    bool full() const { return int(members.size()) >= room(); }

    /// An entry of the log, worded by a row of GuildTemplateData.
    void note(const Player& by, int post, int wording, const Values& values);
    void noteDonation(const Values& values);
    void drawTreasures(Game& game);
};
BOOST_DESCRIBE_STRUCT(
    Guild, (), (id, name, notice, points, saloon, shop, temple, members, applicants, events, donations, treasures, manner, nextApplicantAt))

/// With the twelve of the server's own people.
std::vector<Guild>& guildsOf(Game& game);
/// Null when there is none.
Guild* findGuild(Game& game, const protocol::Id& guild);
Guild* guildAround(Game& game, const protocol::Id& player);
Guild& addGuild(Game& game, std::string name);
/// Out of whatever guild he is in; one without a captain is no more, and its members are free.
void dropMember(Game& game, const protocol::Id& player);
/// One of the server's own people who could join a guild; "" when there is nobody.
protocol::Id freePerson(Game& game);

/// "" for who is in none.
std::string guildNameOf(const Player& player);

}  // namespace server
