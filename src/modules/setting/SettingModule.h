#pragma once

/// The settings, and the news from the makers of the game.
struct SettingModule {
    static void openSettingView();
    static void openNoticeView();
};
