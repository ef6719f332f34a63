#pragma once

/// The guild: who is in none chooses one, who is in one comes into its hall.
struct GuildModule {
    static void openGuildView();

    enum Mode { APPLY_GUILD = 1, OTHER_GUILD };
    static void openGuildApplyView(Mode mode = OTHER_GUILD);
    /// Tells why not, if the player may not found one.
    static void openGuildCreateView();
    static void openGuildMemberView();
    /// For who comes from the hall: first those who want to join, as its dot says.
    static void openWhoWaits();
    static void openGuildNoticeView();
    static void openGuildDynamicView();
    static void openGuildSaloonView();
    static void openGuildShopView();
    static void openGuildTemplepView();
    static void openGuildTemplepPreView();
    static void openGuildAdventureView();
};
