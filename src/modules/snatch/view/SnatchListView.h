#pragma once
#include <functional>

/// Whom to raid for a fragment.
struct SnatchListView {
    /// `found` runs once the targets have come.
    static void show(int fragmentId, std::function<void()> found);
    /// The list that was shown last, if there has been one.
    static void showAgain();
};
