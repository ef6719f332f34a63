#pragma once
#include <vector>

struct Notice;

/// The settings, and the news from the makers of the game.
struct SettingModule {
    static void openSettingView();
    static void openNoticeView();
    /// The same board with texts that are there already.
    static void openNoticeView(const std::vector<Notice>& notices);
};
