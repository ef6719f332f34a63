#include "utils/DisplayObjectUtils.h"

namespace {

/// A node with children is only their frame: they turn grey, not what lies deeper.
void setGrey(stage::Node& node, bool grey)
{
    if (node.children().empty()) return node.setGrey(grey);
    for (const auto& child : node.children()) child->setGrey(grey);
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
