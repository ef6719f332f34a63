/*
 * Tries a text at ever smaller sizes, one unit at a time, until its lines fit the box.
 */
#include "stage/draw/fit.h"

#include <algorithm>

#include "stage/draw/wrap.h"

namespace stage {

TextLines fitText(
    std::string_view text, double size, double least, Size box, int lines, const std::function<double(std::string_view, double)>& widthOf)
{
    constexpr double anyWidth = 1e9;
    for (;; size -= 1) {
        // From 20 with a least size of 18 it tries 20, 19 and 18. As 17 would be too small, 18 is
        // returned even if it leaves the box.
        const bool last = least <= 0 || size - 1 < least;
        const std::function width = [&](std::string_view part) { return widthOf(part, size); };
        TextLines result{size, wrap(text, lines == 1 && !last ? anyWidth : box.width, width), 0, false};
        for (const std::string& line : result.lines) result.width = std::max(result.width, width(line));
        const bool high = box.height > 0 && result.lines.size() > 1 && result.height() > box.height + 1;
        result.leaves = result.width > box.width + 1 || high;
        if (!result.leaves || last) return result;
    }
}

}  // namespace stage
