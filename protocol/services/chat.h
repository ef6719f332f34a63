#pragma once

#include "protocol/action.h"
#include "protocol/written.h"

namespace protocol {

struct PlayerChatNotify {
    static constexpr auto className = "PlayerChatNotify";
    int channel = 0;  // PlayerChatNotify_CHANNEL_
    Id playerId;
    WrittenName name;
    int heroDataId = 0;  // sender's HeroData id
    int level = 0;
    std::int64_t power = 0;
    int vipLevel = 0;
    WrittenLine<50> content;
    bool friend_ = false;  // a call for friends, shows the add link
    Id toPlayerId;         // private messages only
    WrittenName toName;    // private messages only
};
BOOST_DESCRIBE_STRUCT(PlayerChatNotify, (), (channel, playerId, name, heroDataId, level, power, vipLevel, content, friend_, toPlayerId, toName))

struct ChatService {
    // receiver: "" unless private
    static constexpr Action<void(int channel, std::string receiver, std::string content)> chatRequest{"chat.chat"};
    static constexpr Action<void()> friendRequest{"chat.friend"};
};

}  // namespace protocol
