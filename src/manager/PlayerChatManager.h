#pragma once
#include <deque>
#include <map>
#include <string>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/chat.h"
#include "stage/scheduler.h"

/// What came in by chat, the notices that scroll through the main city, and the news of new mail.
class PlayerChatManager : public Singleton<PlayerChatManager>, public PlayerState {
public:
    static constexpr Event<> CHAT_INFO_UPDATE{"CHAT_INFO_UPDATE"};
    static constexpr Event<> SYSTEM_INFO_UPDATE{"SYSTEM_INFO_UPDATE"};  // every second while notices may wait
    static constexpr Event<> MAIL_NOTIFY{"MAIL_NOTIFY"};

    void updateChatInfo(const protocol::PlayerChatNotify& message);
    void updateSystemInfo(const std::string& text);
    void updateMailNotify()
    {
        newMail_ = true;
        dispatchEvent(MAIL_NOTIFY);
    }
    /// Since the box was opened the last time.
    bool hasNewMail() const { return newMail_; }
    void openedMail() { newMail_ = false; }

    using Messages = std::deque<protocol::PlayerChatNotify>;  // oldest first
    const Messages& getChatInfo() const { return recent_; }   // the last two of any channel
    const Messages& getWorldChatInfo() const { return world_; }
    const Messages& getP2pChatInfo() const { return private_; }
    const Messages& getGuildChatInfo() const { return guild_; }

    /// How many messages of a channel have come so far, also those that are no longer kept.
    long getHeard(int channel) const { return heard_.contains(channel) ? heard_.at(channel) : 0; }

    /// Whoever shows a notice takes it out, and calls removeSchedule() after the last one.
    std::deque<std::string>& getSystemInfo() { return notices_; }
    void removeSchedule();

    /// Of a guild that the player is no longer in.
    void forgetGuildChat();
    void forget() override;

private:
    Messages recent_, world_, private_, guild_;
    std::map<int, long> heard_;
    std::deque<std::string> notices_;
    bool newMail_ = false;
    stage::Scheduler::Id timer_ = 0;
    stage::Lifetime life_;
};
