#pragma once
#include <deque>
#include <string>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/notifications.h"
#include "stage/scheduler.h"

/// What came in by chat, the notices that scroll through the main city, and the news of new mail.
class PlayerChatManager : public Singleton<PlayerChatManager>, public PlayerState {
public:
    static constexpr Event<> CHAT_INFO_UPDATE{"CHAT_INFO_UPDATE"};
    static constexpr Event<> SYSTEM_INFO_UPDATE{"SYSTEM_INFO_UPDATE"};  // every second while notices may wait
    static constexpr Event<> MAIL_NOTIFY{"MAIL_NOTIFY"};

    void updateChatInfo(const protocol::PlayerChatNotify& message);
    void updateSystemInfo(const std::string& text);
    void updateMailNotify() { dispatchEvent(MAIL_NOTIFY); }

    using Messages = std::deque<protocol::PlayerChatNotify>;  // oldest first
    const Messages& getChatInfo() const { return recent_; }   // the last two of any channel
    const Messages& getWorldChatInfo() const { return world_; }
    const Messages& getP2pChatInfo() const { return private_; }
    const Messages& getGuildChatInfo() const { return guild_; }

    /// Whoever shows a notice takes it out, and calls removeSchedule() after the last one.
    std::deque<std::string>& getSystemInfo() { return notices_; }
    void removeSchedule();

    void forget() override;

private:
    Messages recent_, world_, private_, guild_;
    std::deque<std::string> notices_;
    stage::Scheduler::Id timer_ = 0;
    stage::Lifetime life_;
};
