// Children at free places in an area that may be larger than the view.
#pragma once
#include "stage/widgets/scroll_area.h"

namespace stage {

/// The children hang in `content()`, and count from the lower left corner of that.
class ScrollView : public ScrollArea {
public:
    void setInnerSize(Size size);
    Size innerSize();  // never less than the view's own

protected:
    std::shared_ptr<Widget> twin() const override;
    Size layOut() override { return inner_; }

private:
    Size inner_;
};

}  // namespace stage
