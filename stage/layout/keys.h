// The keys that a plain widget takes in a layout.
#pragma once
#include "stage/layout/widget.h"

namespace stage::layout {

std::optional<Flow> flowNamed(const std::string& word);  // "stack", "row", "column", "grid", "either"

/// False if there is no such key. A value that does not fit throws.
bool readKey(Widget& widget, const std::string& key, const Json& value);

}  // namespace stage::layout
