// Texts of a layout in their boxes, without a screen.
#pragma once
#include "stage/draw/fit.h"
#include "stage/layout/kit.h"

namespace stage::layout {

inline TextLines fitText(const TextWidth& textWidth, const TextStyle& style, const std::string& text, double w, double h, int lines)
{
    const auto widthOf = [&](std::string_view part, double size) { return textWidth(style, size, std::string(part)); };
    return stage::fitText(text, style.size, style.least, {w, h}, lines, widthOf);
}

}  // namespace stage::layout
