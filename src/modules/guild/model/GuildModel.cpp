/*
 * Keeps the player's guild and the waiting time for joining another, and tells listeners when they
 * change. Views hand in what the server answered, and the notifications about membership pass the
 * guild id on to PlayerManager.
 */
#include "modules/guild/model/GuildModel.h"

#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"
#include "stage/app.h"

using Const = protocol::GameModelConst;

void GuildModel::setGuildData(const protocol::PlayerGuildVo& guild)
{
    guild_ = guild;
    dispatchEvent(UPDATA_NOTICE, std::string(guild.notice));
    dispatchEvent(UPDATA_GUILD_DATA);
}

void GuildModel::setGuildNotice(const std::string& notice)
{
    if (guild_) guild_->notice = notice;
    // Sent even when no guild is stored, so listeners get the text in either case.
    dispatchEvent(UPDATA_NOTICE, notice);
}

// Lower numbers stand higher: everything up to the deputy's post counts.
bool GuildModel::manages() const { return guild_ && guild_->post <= Const::MemberListVo_DEPUTYCAPTAIN; }

void GuildModel::GuildNotify(const protocol::ExamineVerifyNotify& notice)
{
    PlayerManager& player = PlayerManager::getInstance();
    // The id is changed before the event, so listeners already find the new one. Leaving by one's
    // own wish sends no event, and other results change nothing.
    switch (notice.applyResult) {
    case Const::ExamineVerifyNotify_KICK_OUT_GUILD: player.updateGuildId(""); return dispatchEvent(KICK_GUILD);
    case Const::ExamineVerifyNotify_ONESELF_QUIT_GUILD: return player.updateGuildId("");
    case Const::ExamineVerifyNotify_AGREE_JOIN_GUILD: player.updateGuildId(notice.guildId); return dispatchEvent(JOIN_GUILD);
    }
}

// Stored as a moment, so that it runs down by itself: 5000 left at clock 12000 gives 17000. At
// 15000 there are 2000 left, and from 17000 on the getter returns 0.
void GuildModel::setCoolingCountDown(std::int64_t left) { freeAt_ = stage::App::get().clock().milliseconds() + left; }

std::int64_t GuildModel::getCoolingCountDown() const { return std::max<std::int64_t>(0, freeAt_ - stage::App::get().clock().milliseconds()); }

std::string GuildModel::getPostImg(int post)
{
    const char* name = post == Const::MemberListVo_CAPTAIN ? "dadangjia"
        : post == Const::MemberListVo_DEPUTYCAPTAIN        ? "erdangjia"
        : post == Const::MemberListVo_ELITE                ? "jingying"
                                                           : "chengyuan";
    return std::string("publish/images/NewUi/Text/text_q") + name + ".png";
}

void GuildModel::forget()
{
    guild_.reset();
    freeAt_ = 0;
}
