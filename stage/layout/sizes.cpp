#include <algorithm>
#include <cmath>

#include "stage/draw/text_style.h"
#include "stage/layout/steps.h"

namespace stage::layout {

bool isWords(const Widget& w) { return w.kind == Kind::Text || (w.kind == Kind::Image && !w.words.empty()); }
bool fills(const Widget& w) { return w.kind == Kind::Panel && !w.fit; }
bool stands(const Widget& w) { return !w.at.is_null() || !w.on.empty(); }

double side(const std::string& words, const char* low, const char* high, double otherwise)
{
    if (words.find(low) != std::string::npos) return 0;
    return words.find(high) != std::string::npos ? 1 : otherwise;
}

std::pair<double, double> anchorOf(const Widget& w)
{
    if (!w.anchor.empty()) return {side(w.anchor, "left", "right"), side(w.anchor, "bottom", "top")};
    const bool corner = w.kind == Kind::Panel || w.kind == Kind::List || w.kind == Kind::Scroll || w.kind == Kind::Pager;
    return corner ? std::pair{0.0, 0.0} : std::pair{0.5, 0.5};
}

Size NaturalSizes::of(const Widget& w)
{
    if (const auto known = known_.find(&w); known != known_.end()) return known->second;
    Size size;
    if (isWords(w)) {
        const TextStyle& style = kit_.style(w.style);
        size.h = std::ceil(lineHeight(style.size) * w.lines);
        if (w.lines == 1) size.w = std::ceil(textWidth_(style, style.size, w.longest) + 2);
    } else if (const Picture* picture = kit_.picture(w.pic); picture && !picture->stretches()) size = {picture->w, picture->h};
    else size = content(w);
    if (w.w) size.w = w.w;
    if (w.h) size.h = w.h;
    known_.emplace(&w, size);
    return size;
}

Size NaturalSizes::content(const Widget& w)
{
    std::vector<Size> parts;
    bool grows = false;
    for (const Widget& child : w.has)
        if (!stands(child)) parts.push_back(of(child)), grows |= child.grow.has_value();
    if (parts.empty()) return {};
    const auto sum = [&](std::optional<double> Size::*side) -> std::optional<double> {
        double all = w.gap * double(parts.size() - 1);
        for (const Size& part : parts)
            if (part.*side) all += *(part.*side);
            else return std::nullopt;
        return grows ? std::nullopt : std::optional(all);
    };
    const auto most = [&](std::optional<double> Size::*side, double times) {
        std::optional<double> all;
        for (const Size& part : parts)
            if (part.*side) all = std::max(all.value_or(0), *(part.*side) * times + w.gap * (times - 1));
        return all;
    };
    const bool grid = w.flow == Flow::Grid;
    Size size{w.flow == Flow::Row ? sum(&Size::w) : most(&Size::w, grid ? w.cols : 1),
        w.flow == Flow::Column ? sum(&Size::h) : most(&Size::h, grid ? std::ceil(double(parts.size()) / w.cols) : 1)};
    if (size.w) *size.w += 2 * w.padX;
    if (size.h) *size.h += 2 * w.padY;
    return size;
}

}  // namespace stage::layout
