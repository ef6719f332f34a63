// Texts in their boxes.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/draw/text_style.h"

namespace stage {

/// A text broken into lines, at the size at which it fits its box.
struct TextLines {
    double size = 0;
    std::vector<std::string> lines;
    double width = 0;     // of the longest line
    bool leaves = false;  // it runs over its box even so
    double height() const { return double(lines.size()) * lineHeight(size); }
};

/// Shrinks to the least size first (0: not at all), then wraps; never cuts. With `lines` 1 it wraps only when it cannot shrink any more.
/// Without a height any number of lines fits.
TextLines fitText(
    std::string_view text, double size, double least, Size box, int lines, const std::function<double(std::string_view part, double size)>& widthOf);

}  // namespace stage
