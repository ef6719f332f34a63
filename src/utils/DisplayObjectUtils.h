#pragma once
#include <set>
#include <string>

#include "libs/Singleton.h"
#include "stage/node.h"

/// Turns buttons and pictures grey while they are locked or used up. A key remembers that its node was greyed and may be restored.
class DisplayObjectUtils : public Singleton<DisplayObjectUtils> {
public:
    static void setDisplayGray(stage::Node* node, const std::string& key = {});
    static void cancelDisplayGray(stage::Node* node, const std::string& key);
    static void clearGls() { getInstance().greyed_.clear(); }

private:
    std::set<std::string> greyed_;
};
