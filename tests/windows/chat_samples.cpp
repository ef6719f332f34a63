#include "manager/PlayerChatManager.h"
#include "manager/PlayerManager.h"
#include "modules/chat/ChatModule.h"
#include "protocol/game_model_const.h"
#include "samples.h"

namespace {

using Const = protocol::GameModelConst;

/// From somebody else and from the player himself.
void hear(int channel, const std::string& words, bool callsForFriends = false)
{
    protocol::PlayerChatNotify message{channel, 7, "浪里白条水上漂呀", 504, 100, 123'456'789, 14, words, callsForFriends, {}, {}};
    PlayerChatManager::getInstance().updateChatInfo(message);
    message.playerId = PlayerManager::getInstance().getPlayerInfo()->id;
    PlayerChatManager::getInstance().updateChatInfo(message);
}

std::string longest()
{
    std::string words;
    for (int i = 0; i < 5; ++i) words += "替天行道忠义双全囧赟喆";
    return words.substr(0, 50 * 3);
}

void open(int channel, const std::string& tapped = {})
{
    ChatModule::openChatView(channel);
    if (!tapped.empty()) tapSoon("ChatView", tapped);
}

const Samples chat([] {
    constexpr int world = Const::PlayerChatNotify_CHANNEL_WORLD, privately = Const::PlayerChatNotify_CHANNEL_P2P,
                  guild = Const::PlayerChatNotify_CHANNEL_GUILD;
    return std::vector<Sample>{
        {"ChatView", "empty", [] { open(guild); }},
        {"ChatView", "short", [] { hear(privately, "好"), open(privately); }},
        {"ChatView", "long", [] { hear(world, longest()), hear(world, longest(), true), open(world); }},
        {"ChatView", "friends wanted", [] { hear(world, "求好友"), hear(world, "求", true), open(world); }},
        {"ChatView", "card", [] { hear(guild, "你好"), open(guild, "Ic_WanJia"); }},
        {"ChatView", "no guild", [] { open(world, "Btn_ShanZhai"); }},
    };
});

}  // namespace
