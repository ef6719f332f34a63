// Texts in their boxes: a text that is too long shrinks to the least size of its style, then wraps; it is never cut.
#pragma once
#include "stage/layout/kit.h"

namespace stage::layout {

struct Fitted {
    double size;
    std::vector<std::string> lines;
    double width;  // of the longest line
    bool leaves;   // runs over its box even at the least size
    double lineHeight() const { return size * 1.34; }
};
Fitted fitText(const TextWidth& textWidth, const TextStyle& style, const std::string& text, double w, double h, int lines);

}  // namespace stage::layout
