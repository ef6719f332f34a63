// What a widget remembers of the file that it comes from.
#pragma once
#include <string>

#include "stage/layout/widget.h"
#include "stage/widgets/widget.h"

namespace stage {

struct Widget::Origin {
    const std::string* file;  // its path
    int line;                 // its place among all widgets of the file
    const layout::Widget* source;
};

}  // namespace stage
