/*
 * Carries a player's words to the world, to one player or to his guild, and gives the server's
 * neighbours a voice of their own. say shapes the text, counts it and picks the channel; a whisper
 * to somebody without a client also leaves a Reply, which returnGreetings answers with a line from
 * the table once its time has come. Apart from that, a Gossip clock shared by the whole game lets
 * one neighbour at a time speak to everybody. Both run as timed work beside the two requests.
 */
#include "protocol/services/chat.h"

#include <algorithm>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/SocialTables.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/talk.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

using spans::second;
// The rule is in seconds; this is in the units of player.now(), with which it is compared.
constexpr std::int64_t betweenCalls = rules::secondsBetweenCalls * second;

/// A neighbour's return of a greeting.
struct Reply {
    // An id and not a pointer: returnGreetings looks the player up again, and drops the reply if
    // there is nobody.
    Id from;
    std::int64_t at = 0;
};
BOOST_DESCRIBE_STRUCT(Reply, (), (from, at))

struct Chat {
    static constexpr auto className = "Chat";
    std::int64_t calledAt = 0;  // for friends
    std::vector<Reply> replies;
};
BOOST_DESCRIBE_STRUCT(Chat, (), (calledAt, replies))

/// When the neighbours next say something to everybody.
struct Gossip {
    static constexpr auto className = "Gossip";
    // 0 until gossip has run once; that first run only sets the clock and says nothing.
    std::int64_t nextAt = 0;
};
BOOST_DESCRIBE_STRUCT(Gossip, (), (nextAt))

std::string lineFor(Game& game, TalkData::Occasion occasion)
{
    // The weight is just true or false, so the lines for the occasion are equally likely. Without
    // a line the text is empty.
    const TalkData* line = game.chance().draw(DataCache::getDataList<TalkData>(), [&](const TalkData& row) { return row.occasion == occasion; });
    return line ? line->text : "";
}

void sayToWorld(Player& player, std::string words)
{
    require(player.info.level >= rules::worldChatLevel, onlyFromLevel, {rules::worldChatLevel});
    // Free messages are used up first; silver is charged only after that.
    if (player.info.chatFreeTimes > 0) --player.info.chatFreeTimes;
    else player.pay(&PlayerInfo::silver, constant("chat.price").values[1], notEnoughSilver);
    tellWorld(player.game, said(player, Const::PlayerChatNotify_CHANNEL_WORLD, std::move(words)));
}

void whisper(const Player& from, const Player& to, std::string words)
{
    PlayerChatNotify message = said(from, Const::PlayerChatNotify_CHANNEL_P2P, std::move(words));
    message.toPlayerId = to.info.id;
    message.toName = to.info.name;
    // The sender gets the same message, so his own words appear in his chat as well.
    from.tell(message);
    to.tell(message);
}

void sayTo(Player& player, const std::string& receiver, std::string words)
{
    const Player* other = player.game.findName(receiver);
    require(other, noSuchPlayer);
    // findName can find the player himself, and he would otherwise whisper to himself twice.
    require(other != &player, notPossible);
    require(other->online(), playerAway);
    whisper(player, *other, std::move(words));
    // Only somebody who is online without a client answers this way. The delay is 4 to 8 seconds;
    // longestReply in the service below holds that 8 and must change with it.
    if (!other->client()) player.state<Chat>().replies.push_back({other->info.id, player.now() + (3 + player.game.chance().dice(5)) * second});
}

void sayToGuild(Player& player, std::string words)
{
    // Needed before the loop: players without a guild share the same empty id and would otherwise
    // all hear each other.
    require(!player.info.guildId.none(), inNoGuild);
    const auto message = said(player, Const::PlayerChatNotify_CHANNEL_GUILD, std::move(words));
    // The loop includes the sender, so he needs no message of his own.
    for (const Player* member : player.game.everybody())
        if (member->info.guildId == player.info.guildId) member->tell(message);
}

void say(Player& player, int channel, const std::string& receiver, const std::string& text)
{
    std::string words = wordsOf(text, rules::longestMessage);
    // Stands before the switch, so that the channels are counted alike.
    countTalk(player);
    switch (channel) {
    case Const::PlayerChatNotify_CHANNEL_WORLD: return sayToWorld(player, std::move(words));
    case Const::PlayerChatNotify_CHANNEL_P2P: return sayTo(player, receiver, std::move(words));
    case Const::PlayerChatNotify_CHANNEL_GUILD: return sayToGuild(player, std::move(words));
    default: throw Refusal{notPossible};
    }
}

void callForFriends(Player& player)
{
    std::int64_t& calledAt = player.state<Chat>().calledAt;
    require(player.now() - calledAt >= betweenCalls, tooTalkative);
    calledAt = player.now();
    auto message = said(player, Const::PlayerChatNotify_CHANNEL_WORLD, "江湖路远，想结识几位好友，每天互送活力！");
    // The trailing underscore is there because friend is a C++ keyword.
    message.friend_ = true;
    tellWorld(player.game, message);
}

void returnGreetings(Player& player)
{
    auto& replies = player.state<Chat>().replies;
    // Replies still waiting move to the front and the due ones behind them, both in their old
    // order, so greetings are returned in the order they came. The result points at the first due
    // reply, and the tail from there is sent and erased.
    const auto due = std::stable_partition(replies.begin(), replies.end(), [&](const Reply& reply) { return reply.at > player.now(); });
    for (auto reply = due; reply != replies.end(); ++reply)
        if (const Player* from = player.game.find(reply->from)) whisper(*from, player, lineFor(player.game, TalkData::Greeting));
    replies.erase(due, replies.end());
}

/// Now and then one of the neighbours who are there speaks, and sometimes he looks for friends.
void gossip(Game& game)
{
    auto& nextAt = game.state<Gossip>().nextAt;
    const bool first = nextAt == 0;
    // Set before the early return, or with nobody there the gossip would be due again at each
    // check. The pause is 61 to 240 seconds; longestSilence below holds the 240 and must change
    // with it.
    nextAt = game.now() + (60 + game.chance().dice(180)) * second;
    std::vector<Id> there = game.people().neighbours();
    // Neighbours keep to the same level rule for the world channel as players do in sayToWorld.
    std::erase_if(
        there, [&](const Id& id) { return !game.people().online(id) || game.people().levelOf(game.people().placeOf(id)) < rules::worldChatLevel; });
    if (first || there.empty()) return;
    // The dice count from 1, hence the "- 1"; the list is known not to be empty here.
    const Player& speaker = *game.find(there[std::size_t(game.chance().dice(int(there.size())) - 1)]);
    auto message = said(speaker, Const::PlayerChatNotify_CHANNEL_WORLD, lineFor(game, TalkData::ToTheWorld));
    // About one message in four carries the friend mark that callForFriends sets.
    message.friend_ = game.chance().hit(0.25);
    tellWorld(game, message);
}

const Service chatService([](ServiceTable& table) {
    table.serve(ChatService::chatRequest, say);
    table.serve(ChatService::friendRequest, callForFriends);

    table.waits([](Player& player) {
        constexpr std::int64_t longestReply = 8 * second, longestSilence = 240 * second;
        std::vector<Wait> all{{player.state<Chat>().calledAt, 0}, {player.game.state<Gossip>().nextAt, longestSilence}};
        for (Reply& reply : player.state<Chat>().replies) all.push_back({reply.at, longestReply});
        return all;
    });
    table.inTime(
        [](const Player& player) {
            const auto& replies = player.state<Chat>().replies;
            // The exact opposite of the test in returnGreetings, so what makes the work due is
            // also what it removes.
            return std::ranges::any_of(replies, [&](const Reply& reply) { return reply.at <= player.now(); });
        },
        returnGreetings);
    // The clock belongs to the game, not the player: the first one served moves nextAt on, and for
    // the others it is no longer due. Without a player online with a client, nobody gossips.
    table.inTime([](const Player& player) { return player.online() && player.client() && player.game.state<Gossip>().nextAt <= player.now(); },
        [](Player& player) { gossip(player.game); });
});

}  // namespace

}  // namespace server
