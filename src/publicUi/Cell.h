#pragma once
#include "scenes/View.h"

/// An icon, or a row of a list, with a layout of its own and often a class of its own. It ends with what it is added to.
class Cell : public stage::Widget, protected ViewTools {
public:
    explicit Cell(const std::string& layoutPath);
    using Widget::onTap;

protected:
    using ViewTools::onTap;
};
