#include "modules/guild/model/GuildModel.h"

#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"

void GuildModel::GuildNotify(const protocol::ExamineVerifyNotify& notice)
{
    using Const = protocol::GameModelConst;
    PlayerManager& player = PlayerManager::getInstance();
    switch (notice.applyResult) {
    case Const::ExamineVerifyNotify_KICK_OUT_GUILD: player.updateGuildId(""); return dispatchEvent(KICK_GUILD);
    case Const::ExamineVerifyNotify_ONESELF_QUIT_GUILD: return player.updateGuildId("");
    case Const::ExamineVerifyNotify_AGREE_JOIN_GUILD: player.updateGuildId(notice.guildId); return dispatchEvent(JOIN_GUILD);
    }
}
