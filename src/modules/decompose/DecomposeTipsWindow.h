#pragma once
#include <functional>
#include <vector>

#include "modules/decompose/DecomposeModel.h"
#include "scenes/View.h"

/// Asks before something precious is melted down, and names it.
class DecomposeTipsWindow : public Window {
public:
    DecomposeTipsWindow(DecomposeModel::Kind kind, const std::vector<const ItemData*>& precious, std::function<void()> confirm);
};
