#include <algorithm>

#include "stage/layout/steps.h"

namespace stage::layout {
namespace {

void take(std::vector<Widget>& children, const Widget& group, std::vector<Widget>& kept)
{
    for (Widget& child : children) {
        child.z += group.z;
        if (child.either.empty()) child.either = group.either, child.choice = group.choice;
        if (stays(child)) {
            kept.push_back(std::move(child));
            continue;
        }
        std::vector<Widget> inside = std::exchange(child.has, {});
        const Widget gone = child;
        if (!child.pic.empty() || !child.words.empty() || child.tap) {
            if (!child.tap) child.kind = Kind::Image;
            kept.push_back(std::move(child));
        }
        take(inside, gone, kept);
    }
}

}  // namespace

bool stays(const Widget& w)
{
    const bool plain = w.name.empty() && (w.kind == Kind::Panel || w.kind == Kind::Image) && w.timelines.empty() && w.fill.empty();
    return !plain || w.card || w.follows || w.together.value_or(false) || w.hidden || w.opacity != 255 || w.scale != 1 || w.turn != 0;
}

void settle(Widget& parent)
{
    std::vector<Widget> kept;
    take(parent.has, {}, kept);
    parent.has = std::move(kept);
    Box home = parent.box;
    if (parent.kind == Kind::Scroll)  // its inner area grows to the right and downwards
        for (const Widget& child : parent.has) {
            home.w = std::max(home.w, child.box.right() - home.x);
            if (child.box.y < home.y) home.h += home.y - child.box.y, home.y = child.box.y;
        }
    parent.innerW = home.w, parent.innerH = home.h;
    for (Widget& child : parent.has) {
        std::tie(child.anchorX, child.anchorY) = anchorOf(child);
        child.x = child.box.x + child.anchorX * child.box.w - home.x;
        child.y = child.box.y + child.anchorY * child.box.h - home.y;
        settle(child);
    }
}

}  // namespace stage::layout
