#include "server/talk.h"

#include <algorithm>

#include "server/game.h"

namespace server {

using namespace protocol;

namespace {

constexpr std::size_t mostAMinute = 20;
constexpr std::size_t longestCharacter = 4;  // in bytes

struct Talk {
    static constexpr auto className = "Talk";
    std::vector<std::int64_t> lately;  // when the player has written something
};
BOOST_DESCRIBE_STRUCT(Talk, (), (lately))

}  // namespace

std::size_t lengthOf(const std::string& text)
{
    return std::size_t(std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; }));
}

std::string wordsOf(const std::string& text, std::size_t limit)
{
    require(text.size() <= limit * longestCharacter && lengthOf(text) <= limit, textTooLong);
    std::string words = cleaned(text, Writing::Line, limit);
    require(!words.empty(), nothingWritten);
    return words;
}

void requireReadable(const std::string& name) { require(cleaned(name, Writing::Name, name.size()) == name, wrongCharacters); }

void countTalk(Player& player)
{
    auto& lately = player.state<Talk>().lately;
    std::erase_if(lately, [&](std::int64_t at) { return at > player.now() || player.now() - at >= spans::minute; });
    require(lately.size() < mostAMinute, tooTalkative);
    lately.push_back(player.now());
}

PlayerChatNotify said(const Player& by, int channel, std::string words)
{
    return {.channel = channel,
        .playerId = by.info.id,
        .name = by.info.name,
        .heroDataId = by.heroes.lead().heroId,
        .level = by.info.level,
        .power = by.info.power,
        .vipLevel = by.info.vipLevel,
        .content = std::move(words)};
}

void tellWorld(Game& game, const PlayerChatNotify& message)
{
    const Player* by = game.find(message.playerId);
    PlayerChatNotify toFriends = message;  // who call for others
    toFriends.friend_ = false;
    for (const ClientPtr& client : game.clients())
        if (client->player) client->tell(by && areFriends(*client->player, *by) ? toFriends : message);
}

}  // namespace server
