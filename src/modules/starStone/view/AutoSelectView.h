#pragma once
#include <functional>

/// Which rarities are fed at once. `chosen` is called after the choice.
struct AutoSelectView {
    static void openView(std::function<void()> chosen);
};
