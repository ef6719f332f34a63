#include "modules/guild/view/GuildListItem.h"

#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/guild/model/GuildModel.h"
#include "utils/DateUtils.h"

using protocol::GuildService;

void GuildListItem::setItemData(const protocol::GuildSummaryVo& guild)
{
    setNumber("AtlasLabel_paiming", guild.rank);
    setText("text_mingcheng", guild.name);
    setText("text_dengji", fmt::format("LV.{}", guild.level));
    setText("text_dangjia", guild.captainName);
    setText("text_dangjiadengji", fmt::format("{}级", guild.captainLevel));
    setText("text_renshu", fmt::format("{}/{}", guild.memberCount, guild.memberUpperLimit));
    setNumber("text_zhandouli", guild.totalPower);
    setText("text_gonggao", guild.notice);
    showApplied(guild.applyStatus != 0);
    onTap("btn_shenqing", [this, id = guild.id] { apply(id); });
    onTap("btn_quxiaoshenqing", [this, id = guild.id] {
        askOnce("btn_quxiaoshenqing", GuildService::cancelJoinGuildRequest(id), [this] {
            ErrorMessageManager::showTip("取消申请成功！");
            showApplied(false);
            GuildModel::getInstance().updataGuildList();
        });
    });
}

void GuildListItem::apply(const protocol::Id& guild)
{
    if (me::level() < rules::guildLevel) return ErrorMessageManager::showError(fmt::format("{}级才能加入山寨！", rules::guildLevel));
    if (const std::int64_t left = GuildModel::getInstance().getCoolingCountDown(); left > 0)
        return ErrorMessageManager::showError(fmt::format(
            "由于您离开了原来的山寨，{}小时内不能加入山寨\n剩余时间：{}", rules::hoursOutsideGuilds, DateUtils::getTimeString(double(left), true)));
    askOnce("btn_shenqing", GuildService::applyJoinGuildRequest(guild), [this] {
        if (!me::guildId().none()) return ErrorMessageManager::showTip("恭喜您加入山寨！");  // some take everybody
        ErrorMessageManager::showTip("申请请求已发送，请等待对方确认！");
        showApplied(true);
        GuildModel::getInstance().updataGuildList();
    });
}

void GuildListItem::showApplied(bool applied)
{
    setVisibleOf("btn_shenqing", mayApply_ && !applied);
    setVisibleOf("btn_quxiaoshenqing", mayApply_ && applied);
}
