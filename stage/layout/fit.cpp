#include "stage/layout/fit.h"

#include <algorithm>

namespace stage::layout {
namespace {

std::vector<std::string> characters(const std::string& text)
{
    std::vector<std::string> list;
    for (const char c : text)
        if ((c & 0xc0) != 0x80 || list.empty()) list.emplace_back(1, c);
        else list.back() += c;
    return list;
}

/// What stays together: a Chinese character, a Latin word or a number.
std::vector<std::string> unitsOf(const std::string& text)
{
    const auto latin = [](const std::string& unit) { return !(unit[0] & 0x80) && unit != " " && unit != "\n"; };
    static const std::string opening = "（《「【“‘";  // never ends a line
    std::vector<std::string> units;
    for (const std::string& c : characters(text))
        if (!units.empty() && ((latin(c) && latin(units.back())) || opening.find(units.back()) != std::string::npos)) units.back() += c;
        else units.push_back(c);
    return units;
}

}  // namespace

std::vector<std::string> wrapText(const TextWidth& textWidth, const TextStyle& style, double size, const std::string& text, double width)
{
    static const std::string closing = "，。、；：！？）》」”’%";  // never begins a line
    std::vector<std::string> lines(1);
    for (const std::string& unit : unitsOf(text)) {
        if (unit == "\n") {
            lines.emplace_back();
            continue;
        }
        const bool full = closing.find(unit) == std::string::npos && textWidth(style, size, lines.back() + unit) > width + 0.5;
        if (full && !lines.back().empty()) lines.push_back(unit == " " ? "" : unit);
        else lines.back() += unit;
    }
    return lines;
}

Fitted fitText(const TextWidth& textWidth, const TextStyle& style, const std::string& text, double w, double h, int lines)
{
    Fitted fitted{style.size, {}, 0, false};
    for (;; fitted.size -= 1) {
        const bool last = fitted.size - 1 < style.least;
        fitted.lines = lines > 1 || last ? wrapText(textWidth, style, fitted.size, text, w) : std::vector{text};
        fitted.width = 0;
        for (const std::string& line : fitted.lines) fitted.width = std::max(fitted.width, textWidth(style, fitted.size, line));
        const bool high = fitted.lines.size() > 1 && double(fitted.lines.size()) * fitted.lineHeight() > h + 1;
        fitted.leaves = fitted.width > w + 1 || high;
        if (!fitted.leaves || last) return fitted;
    }
}

}  // namespace stage::layout
