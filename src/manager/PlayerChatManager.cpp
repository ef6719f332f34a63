/*
 * Keeps short chat histories for the screens and queues system notices, announcing both by events.
 * A message joins a mixed list and, if its channel is world, private or guild, that channel's list
 * too. Notices wait in their own queue, which a one-second timer announces until removeSchedule()
 * stops it.
 */
#include "manager/PlayerChatManager.h"

#include "protocol/game_model_const.h"
#include "stage/app.h"

namespace {

void keep(PlayerChatManager::Messages& list, const protocol::PlayerChatNotify& message, std::size_t limit)
{
    list.push_back(message);
    // With a limit of 2, a third message pushes out the first.
    if (list.size() > limit) list.pop_front();
}

}  // namespace

void PlayerChatManager::updateChatInfo(const protocol::PlayerChatNotify& message)
{
    using Const = protocol::GameModelConst;
    keep(recent_, message, 2);
    if (message.channel == Const::PlayerChatNotify_CHANNEL_WORLD) keep(world_, message, 100);
    if (message.channel == Const::PlayerChatNotify_CHANNEL_P2P) keep(private_, message, 100);
    if (message.channel == Const::PlayerChatNotify_CHANNEL_GUILD) keep(guild_, message, 100);
    ++heard_[message.channel];
    dispatchEvent(CHAT_INFO_UPDATE);
}

void PlayerChatManager::updateSystemInfo(const std::string& text)
{
    notices_.push_back(text);
    // One timer serves the whole queue. removeSchedule() sets the id back to 0, so a later notice
    // starts it again.
    if (timer_ == 0)
        timer_ = stage::App::get().scheduler().every(
            1, [this] { dispatchEvent(SYSTEM_INFO_UPDATE); }, life_);
}

void PlayerChatManager::removeSchedule() { stage::App::get().scheduler().remove(std::exchange(timer_, 0)); }

void PlayerChatManager::forgetGuildChat()
{
    guild_.clear();
    std::erase_if(recent_, [](const auto& message) { return message.channel == protocol::GameModelConst::PlayerChatNotify_CHANNEL_GUILD; });
    dispatchEvent(CHAT_INFO_UPDATE);
}

void PlayerChatManager::forget()
{
    for (Messages* list : {&recent_, &world_, &private_, &guild_}) list->clear();
    notices_.clear();
    newMail_ = false;
    removeSchedule();
}
