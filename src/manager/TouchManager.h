#pragma once
#include <functional>

#include "scenes/View.h"

struct TouchManager {
    /// Closes the window when the player taps beside its frame. The frame's place in the window counts as it is now. `closed` runs after that.
    static void addTouchNode(View& window, stage::Widget& frame, std::function<void()> closed = {});
};
