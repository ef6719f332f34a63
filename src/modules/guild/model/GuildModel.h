#pragma once
#include "libs/Singleton.h"
#include "protocol/notifications.h"
#include "sys/eventSystem/event_dispatcher.h"

class GuildModel : public Singleton<GuildModel>, public EventDispatcher {
public:
    static constexpr Event<> JOIN_GUILD{"JOIN_GUILD"};
    static constexpr Event<> KICK_GUILD{"KICK_GUILD"};

    /// The player was accepted, expelled, or has left.
    void GuildNotify(const protocol::ExamineVerifyNotify& notice);
};
