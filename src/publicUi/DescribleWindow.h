#pragma once
#include <string>
#include <vector>

/// A text that explains something.
struct DescribleWindow {
    static void showWindow(const std::string& text);
    /// The rules of the limited-time draw, in which these heroes can be won.
    static void showTimeLimitHero(const std::vector<int>& heroIds);
};
