#pragma once
#include <functional>
#include <string>

/// What the guide's girl says, in one of the four corners.
struct GuiderView {
    /// In that corner, 1 and 2 above, 3 and 4 below; or in another one if she would hide what the guide points at.
    static void showContent(const std::string& words, int corner);
    static void hide();

    /// Darkens everything until the player taps anywhere, which counts only after so many seconds.
    static void juseMask(double delay, std::function<void()> read);
};
