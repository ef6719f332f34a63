#include "utils/SpareRoom.h"

#include <algorithm>

#include "stage/widgets/list_view.h"

namespace {

stage::Rect boxOf(const stage::Node& node) { return node.placeInParent().box({0, 0, node.size().width, node.size().height}); }

bool holds(const stage::Rect& frame, const stage::Rect& box)
{
    return frame.x <= box.x && frame.right() >= box.right() && frame.y <= box.y && frame.top() >= box.top();
}

void rise(stage::Node& node, double by) { node.setPosition(node.position() + stage::Vec2{0, by}); }

/// Its lower edge stays.
void lower(stage::Node& node, double by)
{
    node.setSize({node.size().width, node.size().height - by});
    rise(node, -by * node.anchor().y);
}

}  // namespace

void giveUpRoom(stage::Node& layout, stage::Node& part, double spare)
{
    if (spare == 0) return;
    for (stage::Node *each = &part, *home = nullptr; home != &layout; each = home) {
        home = each->parent();
        const bool outermost = home == &layout;
        const double up = outermost ? spare / 2 : 0;
        const stage::Rect room = boxOf(*each);
        for (const auto& other : home->children()) {
            const stage::Rect box = boxOf(*other);
            if (other.get() == each || (outermost && box.height >= home->size().height)) continue;  // veils and light fill the screen
            const bool above = box.y >= room.top() - 1, behind = holds(box, room), below = box.top() <= room.y + 1;
            if (behind) lower(*other, spare);
            if (above || behind || below) rise(*other, above ? up - spare : up);
        }
        lower(*each, spare);
        rise(*each, up);
    }
}

void giveUpRoom(stage::Node& layout, stage::ListView& list)
{
    const stage::Size room = list.size();
    list.fitRows();
    const double needed = list.size().height;
    list.setSize(room);
    giveUpRoom(layout, list, std::max(0.0, room.height - needed));
}

void reachDown(stage::Node& part, const stage::Node& button)
{
    const stage::Rect room = boxOf(part);
    double foot = boxOf(button).y;
    for (const stage::Node* row = button.parent(); row != part.parent(); row = row->parent()) foot += boxOf(*row).y;
    const auto around = [&](const auto& other) { return other.get() != &part && holds(boxOf(*other), room) && boxOf(*other).y > foot; };
    const auto frame = std::ranges::find_if(part.parent()->children(), around);
    if (frame == part.parent()->children().end()) return;
    const double more = boxOf(**frame).y - foot;
    for (stage::Node* each : {&part, frame->get()}) lower(*each, -more), rise(*each, -more);
}
