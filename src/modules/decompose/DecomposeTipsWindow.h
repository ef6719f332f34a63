#pragma once
#include <functional>
#include <vector>

#include "modules/decompose/DecomposeModel.h"
#include "scenes/View.h"

/// Asks before something precious, or somebody who could fight, is melted down, and names it.
class DecomposeTipsWindow : public Window {
public:
    DecomposeTipsWindow(DecomposeModel::Kind kind, const std::vector<const ItemData*>& named, std::function<void()> confirm);
};
