#include "modules/pve/view/marks.h"

namespace {

void show(stage::Widget& mark, stage::Node& node, double along)
{
    mark.removeAllChildren();
    mark.addChild(node.shared_from_this());
    const stage::Size room = mark.size();
    node.setScale(std::min({1.0, room.width / node.size().width, room.height / node.size().height}));
    node.setAnchor({along, 0.5});
    node.setPosition(room.width * along, room.height / 2);
}

}  // namespace

void showInMiddle(stage::Widget& mark, const std::shared_ptr<stage::Node>& node) { show(mark, *node, 0.5); }
void showAtLeft(stage::Widget& mark, const std::shared_ptr<stage::Node>& node) { show(mark, *node, 0); }
