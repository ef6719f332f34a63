#include "utils/DisplayObjectUtils.h"

#include "stage/widgets/button.h"

namespace {

/// A button looks as all do that are switched off.
void turnGrey(stage::Node& node, bool grey)
{
    if (auto* button = dynamic_cast<stage::Button*>(&node)) button->setBright(!grey);
    else node.setGrey(grey);
}

/// A node with children is only their frame: they turn grey, not what lies deeper.
void setGrey(stage::Node& node, bool grey)
{
    if (node.children().empty()) return turnGrey(node, grey);
    for (const auto& child : node.children()) turnGrey(*child, grey);
}

}  // namespace

void DisplayObjectUtils::setDisplayGray(stage::Node* node, const std::string& key)
{
    if (!node) return;
    setGrey(*node, true);
    if (!key.empty()) getInstance().greyed_.insert(key);
}

void DisplayObjectUtils::cancelDisplayGray(stage::Node* node, const std::string& key)
{
    if (node && getInstance().greyed_.contains(key)) setGrey(*node, false);
}
