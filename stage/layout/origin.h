// What a widget remembers of the file that it comes from.
#pragma once
#include <memory>
#include <string>

#include "stage/layout/widget.h"
#include "stage/widgets/widget.h"

namespace stage {

struct Widget::Origin {
    std::shared_ptr<const std::string> file;
    int line;  // its place among all widgets of the file
    std::shared_ptr<const layout::Widget> source;
};

}  // namespace stage
