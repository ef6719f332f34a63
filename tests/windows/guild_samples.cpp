#include "modules/guild/GuildModule.h"
#include "samples.h"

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

const Samples guild([] {
    return std::vector<Sample>{
        {"GuildView", "", GuildModule::openGuildView},
        {"GuildApplyView", "others", [] { GuildModule::openGuildApplyView(); }},
        {"GuildApplyView", "choose", [] { openAsStranger(GuildModule::openGuildView); }},
        {"GuildCreateView", "", GuildModule::openGuildCreateView},
        {"GuildMemberView", "all", GuildModule::openGuildMemberView},
        {"GuildMemberView", "applications", [] { openMembers("btn_shenheliebiao"); }},
        {"GuildMemberView", "one", [] { openMembers("btn_guanli"); }},
        {"GuildNoticeView", "", GuildModule::openGuildNoticeView},
        {"GuildDynamicView", "", GuildModule::openGuildDynamicView},
        {"GuildSaloonView", "", GuildModule::openGuildSaloonView},
        {"GuildShopView", "treasures", GuildModule::openGuildShopView},
        {"GuildShopView", "props", [] { openShop("Btn_WoDeHaoYou"); }},
        {"GuildTemplepView", "", GuildModule::openGuildTemplepView},
        {"GuildTemplepPreView", "", GuildModule::openGuildTemplepPreView},
    };
});

}  // namespace
