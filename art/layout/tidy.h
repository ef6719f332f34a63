// Writes a layout anew: one widget to a line where it fits.
#pragma once
#include "stage/layout/widget.h"

namespace tool {

using namespace stage::layout;

std::string tidy(const Json& layout);

}  // namespace tool
