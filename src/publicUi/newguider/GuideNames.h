// The guide's tables call windows and buttons by their names.
#pragma once
#include <algorithm>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "publicUi/newguider/GuideParamsData.h"

struct GuideWindow {
    std::string_view name;
    int id;
    std::vector<std::pair<std::string_view, int>> widgets;
};

// clang-format off
inline const std::vector<GuideWindow> guideWindows = {
#define WINDOW(name, id) {#name, id, {
#define WIDGET(name, id) {#name, id},
#define END }},
GUIDE_WINDOWS(WINDOW, WIDGET, END)
#undef WINDOW
#undef WIDGET
#undef END
};
// clang-format on

struct GuideNames {
    /// Nothing for no name, and for one that does not exist.
    static std::optional<int> window(std::string_view name)
    {
        const auto found = std::ranges::find(guideWindows, name, &GuideWindow::name);
        return found == guideWindows.end() ? std::nullopt : std::optional(found->id);
    }
    static std::optional<int> widget(std::string_view window, std::string_view name)
    {
        const auto in = std::ranges::find(guideWindows, window, &GuideWindow::name);
        if (in == guideWindows.end()) return {};
        const auto found = std::ranges::find(in->widgets, name, &std::pair<std::string_view, int>::first);
        return found == in->widgets.end() ? std::nullopt : std::optional(found->second);
    }
};
