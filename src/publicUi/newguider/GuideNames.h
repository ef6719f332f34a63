// The guide's tables call windows and buttons by their names.
#pragma once
#include <algorithm>
#include <charconv>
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

/// What a step can need; GuideNeeds.cpp says when it is so. A number may follow: of a place, a section, an amount.
// clang-format off
#define GUIDE_NEEDS(NEED) \
    NEED(unwon) NEED(chest) \
    NEED(levelGift) NEED(signIn) NEED(freeRecruit) NEED(freeHero) NEED(starPrice) \
    NEED(place) NEED(newcomer) NEED(pupil) NEED(teacher) NEED(starSoul) NEED(advance) NEED(fragments) \
    NEED(weapon) NEED(noBook) NEED(book) NEED(lacks) NEED(complete)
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

    struct Need {
        std::string_view name;
        int number = 0;
    };
    /// "place 3"
    static Need need(std::string_view text)
    {
        const auto blank = std::min(text.find(' '), text.size());
        Need need{text.substr(0, blank)};
        if (blank < text.size()) std::from_chars(text.data() + blank + 1, text.data() + text.size(), need.number);
        return need;
    }
    static bool knowsNeed(std::string_view name)
    {
        // clang-format off
#define NEED(each) #each,
        constexpr std::string_view all[] = {GUIDE_NEEDS(NEED)};
#undef NEED
        // clang-format on
        return std::ranges::find(all, name) != std::end(all);
    }
};
