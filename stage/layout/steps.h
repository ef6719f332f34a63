// The steps of `resolve`: how large things are by themselves, where they stand, and what the client gets of them.
#pragma once
#include <unordered_map>

#include "stage/layout/kit.h"

namespace stage::layout {

/// Texts, and pictures with words on them.
bool isWords(const Widget& w);
/// Panels and groups fill the room they are given; pictures, texts and buttons keep their size.
bool fills(const Widget& w);
/// Takes no part in the row or column around it.
bool stands(const Widget& w);
/// A widget without a name that only arranges or paints is no parent: its children belong to the one around it.
bool stays(const Widget& w);

/// 0 for the first word, 1 for the second, otherwise the middle or what is given.
double side(const std::string& words, const char* low, const char* high, double otherwise = 0.5);
std::pair<double, double> anchorOf(const Widget& w);

struct Size {
    std::optional<double> w, h;  // nothing: takes what it gets
};

/// From the inside out.
class NaturalSizes {
public:
    NaturalSizes(const Kit& kit, const TextWidth& textWidth) : kit_(kit), textWidth_(textWidth) {}
    Size of(const Widget& w);

private:
    Size content(const Widget& w);

    const Kit& kit_;
    const TextWidth& textWidth_;
    std::unordered_map<const Widget*, Size> known_;  // they are asked for again and again
};

/// Removes arranging groups and turns places in the window into positions in the parent.
void settle(Widget& parent);

}  // namespace stage::layout
