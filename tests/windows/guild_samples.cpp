#include "modules/guild/GuildModule.h"
#include "modules/guild/model/GuildModel.h"
#include "samples.h"
#include "stage/app.h"

namespace {

/// The player of the samples is a captain.
void openAsStranger(const std::function<void()>& open)
{
    openAs([](protocol::PlayerInfo& player) { player.guildId = "", player.level = 60; }, open);
}

void openMembers(const std::string& tapped)
{
    GuildModule::openGuildMemberView();
    tapSoon("GuildMemberView", tapped);
}
void openShop(const std::string& tapped)
{
    GuildModule::openGuildShopView();
    tapSoon("GuildShopView", tapped);
}

/// As the window is for a member of this post, with the least or the most that a guild can have.
void openFor(int post, bool much, const std::function<void()>& open)
{
    open();
    stage::App::get().scheduler().once(0.2, [post, much] {
        GuildModel& model = GuildModel::getInstance();
        if (!model.getGuildData()) return;
        protocol::PlayerGuildVo guild = *model.getGuildData();
        guild.post = post;
        guild.name = much ? "替天行道梁山水泊" : "寨";
        guild.notice = much ? "替天行道，忠义双全，每天记得送活力、拜关公，晚八点打太尉！！" : "";
        guild.level = much ? 16 : 1;
        guild.memberCount = guild.memberUpperLimit = much ? 52 : 1;
        guild.surplusContribute = much ? 36'000 : 0, guild.totalContribute = much ? 36'000 : 0;
        guild.constructionStatus = much;
        if (!much) guild.treasureList.clear();  // whether the server sells what is made up here is left to chance
        protocol::GuildUpgradeStatusVo& status = guild.upgradeStatus;
        status.saloonLevel = status.shopLevel = status.templeLevel = much ? 16 : 0;
        status.saloon = status.shop = status.temple = much ? 56'250 : 0;
        status.totalConstruction = much ? 987'654 : 0;
        model.setGuildData(guild);
    });
}

const Samples guild([] {
    return std::vector<Sample>{
        {"GuildView", "", GuildModule::openGuildView},
        {"GuildView", "deputy", [] { openFor(2, true, GuildModule::openGuildView); }},
        {"GuildView", "elite", [] { openFor(3, true, GuildModule::openGuildView); }},
        {"GuildView", "member", [] { openFor(4, false, GuildModule::openGuildView); }},
        {"GuildApplyView", "others", [] { GuildModule::openGuildApplyView(); }},
        {"GuildApplyView", "choose", [] { openAsStranger(GuildModule::openGuildView); }},
        {"GuildCreateView", "", GuildModule::openGuildCreateView},
        {"GuildMemberView", "all", GuildModule::openGuildMemberView},
        {"GuildMemberView", "applications", [] { openMembers("btn_shenheliebiao"); }},
        {"GuildMemberView", "one", [] { openMembers("btn_guanli"); }},
        {"GuildNoticeView", "", GuildModule::openGuildNoticeView},
        {"GuildDynamicView", "", GuildModule::openGuildDynamicView},
        {"GuildSaloonView", "", GuildModule::openGuildSaloonView},
        {"GuildSaloonView", "much", [] { openFor(1, true, GuildModule::openGuildSaloonView); }},
        {"GuildSaloonView", "little", [] { openFor(4, false, GuildModule::openGuildSaloonView); }},
        {"GuildShopView", "treasures", GuildModule::openGuildShopView},
        {"GuildShopView", "props", [] { openShop("Btn_WoDeHaoYou"); }},
        {"GuildShopView", "little", [] { openFor(4, false, GuildModule::openGuildShopView); }},
        {"GuildTemplepView", "", GuildModule::openGuildTemplepView},
        {"GuildTemplepView", "much", [] { openFor(1, true, GuildModule::openGuildTemplepView); }},
        {"GuildTemplepPreView", "", GuildModule::openGuildTemplepPreView},
        {"UsePropGetAwardWindow", "kowtow",
            [] {
                GuildModule::openGuildTemplepView();
                tapSoon("GuildTemplepView", "btn_canbai");
            }},
    };
});

}  // namespace
