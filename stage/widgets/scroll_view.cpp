#include "stage/widgets/scroll_view.h"

namespace stage {

void ScrollView::setInnerSize(Size size)
{
    inner_ = size;
    arrange();
}

Size ScrollView::innerSize()
{
    arrange();
    return content().size();
}

std::shared_ptr<Widget> ScrollView::twin() const
{
    const auto fresh = like(std::make_shared<ScrollView>());
    fresh->inner_ = inner_;
    imprintArea(*fresh);
    return fresh;
}

}  // namespace stage
