// Children at free places in an area that may be larger than the view.
#pragma once
#include "stage/widgets/scroll_area.h"

namespace stage {

/// Its children hang in `content()`, and count from the lower left corner of that.
class ScrollView : public ScrollArea {
public:
    void setInnerSize(Size size);  // never less than the view's own
    Size innerSize();

protected:
    std::shared_ptr<Widget> twin() const override;
    Size layOut() override { return inner_; }

private:
    friend class Builder;
    Size inner_;
};

}  // namespace stage
