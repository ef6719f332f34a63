#pragma once
#include "stage/widgets/widget.h"

/// Puts a row of stars, or a name in picture letters, where a layout has a mark for it, in place of the one before. It shrinks to fit.
void showInMiddle(stage::Widget& mark, const std::shared_ptr<stage::Node>& node);
void showAtLeft(stage::Widget& mark, const std::shared_ptr<stage::Node>& node);
