#pragma once
#include "stage/widgets/widget.h"

/// Arrows from one section to the next. While the next one is not won yet, a light walks along them.
class ArrowLine : public stage::Node {
public:
    ArrowLine(const stage::Widget& arrow, stage::Vec2 from, stage::Vec2 to);
    void setActive();

private:
    void light(bool on);

    std::vector<std::shared_ptr<stage::Widget>> arrows_;
    std::size_t lit_ = 0;
};
