#include "stage/layout/fit.h"

#include <algorithm>

#include "stage/draw/wrap.h"

namespace stage::layout {

Fitted fitText(const TextWidth& textWidth, const TextStyle& style, const std::string& text, double w, double h, int lines)
{
    Fitted fitted{style.size, {}, 0, false};
    const auto widthOf = [&](std::string_view part) { return textWidth(style, fitted.size, std::string(part)); };
    for (;; fitted.size -= 1) {
        const bool last = fitted.size - 1 < style.least;
        fitted.lines = lines > 1 || last ? wrap(text, w, widthOf) : std::vector{text};
        fitted.width = 0;
        for (const std::string& line : fitted.lines) fitted.width = std::max(fitted.width, widthOf(line));
        const bool high = fitted.lines.size() > 1 && double(fitted.lines.size()) * fitted.lineHeight() > h + 1;
        fitted.leaves = fitted.width > w + 1 || high;
        if (!fitted.leaves || last) return fitted;
    }
}

}  // namespace stage::layout
