#pragma once

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/guild.h"

/// The player's guild as the server told it last, and how long he has to wait for another one.
class GuildModel : public Singleton<GuildModel>, public PlayerState {
public:
    static constexpr Event<> JOIN_GUILD{"JOIN_GUILD"};
    static constexpr Event<> KICK_GUILD{"KICK_GUILD"};
    static constexpr Event<> UPDATA_GUILD_DATA{"UPDATA_GUILD_DATA"};
    static constexpr Event<> UPDATA_GUILD_LIST{"UPDATA_GUILD_LIST"};  // the player has applied somewhere, or withdrawn
    static constexpr Event<std::string> UPDATA_NOTICE{"UPDATA_NOTICE"};

    void setGuildData(const protocol::PlayerGuildVo& guild);
    const protocol::Optional<protocol::PlayerGuildVo>& getGuildData() const { return guild_; }
    void setGuildNotice(const std::string& notice);
    /// Captain and deputy manage the guild.
    bool manages() const;
    void updataGuildList() { dispatchEvent(UPDATA_GUILD_LIST); }

    /// The player was accepted, expelled, or has left.
    void GuildNotify(const protocol::ExamineVerifyNotify& notice);

    /// In ms, after the player has left a guild.
    void setCoolingCountDown(std::int64_t left);
    std::int64_t getCoolingCountDown() const;

    static std::string getPostImg(int post);

    void forget() override;

private:
    protocol::Optional<protocol::PlayerGuildVo> guild_;
    std::int64_t freeAt_ = 0;  // for another one
};
