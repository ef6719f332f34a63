// A worked-out layout becomes a tree of widgets.
#pragma once
#include <memory>
#include <string>

#include "stage/draw/text_style.h"
#include "stage/layout/kit.h"

namespace stage {

class Widget;

/// A new tree, which keeps the layout. `file` is what messages call it.
std::shared_ptr<Widget> buildWidgets(const layout::Kit& kit, std::shared_ptr<const layout::Widget> tree, const std::string& file);

TextStyle letters(const layout::TextStyle& style);

}  // namespace stage
