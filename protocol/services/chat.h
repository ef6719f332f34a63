#pragma once

#include "protocol/action.h"

namespace protocol {

struct ChatService {
    // receiver: "" unless private
    static constexpr Action<void(int channel, std::string receiver, std::string content)> chatRequest{"chat.chat"};
    static constexpr Action<void()> friendRequest{"chat.friend"};
};

}  // namespace protocol
