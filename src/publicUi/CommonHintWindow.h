#pragma once
#include <functional>
#include <string>

/// The confirmation box, above everything else. Several may be open at once.
struct CommonHintWindow {
    enum class Buttons { Two, One };

    /// Either callback may be missing; it runs before the box goes.
    static void showWindow(std::function<void()> confirm, std::function<void()> cancel, const std::string& text, Buttons buttons = Buttons::Two);
    /// With one button only. A touch beside the box closes it too, unless its button does something.
    static void showNotice(const std::string& text, std::function<void()> confirm = {}) { showWindow(std::move(confirm), {}, text, Buttons::One); }
};
