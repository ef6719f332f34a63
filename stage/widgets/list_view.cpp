#include "stage/widgets/list_view.h"

#include <stdexcept>

#include "stage/log.h"

namespace stage {

Widget& ListView::append()
{
    if (!template_) throw std::logic_error("the list \"" + name() + "\" has no row to copy");
    const auto row = copy(*template_);
    row->setVisible(true);
    return append(row);
}

Widget* ListView::row(int index)
{
    const auto& rows = content().children();
    return index >= 0 && index < int(rows.size()) ? dynamic_cast<Widget*>(rows[std::size_t(index)].get()) : nullptr;
}

void ListView::remove(int index)
{
    if (Widget* gone = row(index)) gone->dispose();
    arrange();
}

void ListView::removeAll()
{
    known_ = true;
    for (const auto& row : std::vector(content().children())) row->dispose();
    arrange();
}

/// Where a list goes on sideways, as many as fit stand whole: none is cut at its end before the player moves it.
double ListView::gap()
{
    if (!sideways() || !row(0)) return gap_;
    const double room = size().width, each = row(0)->size().width;
    const int whole = int((room + gap_) / (each + gap_));
    return whole < 2 || whole >= count() ? gap_ : room / whole - each;  // the next one begins where the list ends
}

Size ListView::layOut()
{
    const double gap = this->gap();
    const Size needed = lineSize(content(), sideways(), gap), own = size();
    lineUp(content(), sideways(), gap, {std::max(own.width, sideways() ? needed.width : 0), std::max(own.height, sideways() ? 0 : needed.height)});
    return needed;
}

void ListView::tapped(Widget& widget, const Touch& touch)
{
    const auto& rows = content().children();
    const auto row = std::find_if(rows.begin(), rows.end(),
        [&](const auto& each) { return each.get() == &widget || each->isAncestorOf(widget) || (&widget == this && each->contains(touch.now)); });
    if (row == rows.end()) return;
    chosen_ = int(row - rows.begin());
    if (onChoose_) guard(std::function(onChoose_), chosen_);
}

std::shared_ptr<Widget> ListView::twin() const
{
    const auto fresh = like(std::make_shared<ListView>());
    fresh->template_ = template_;
    imprintArea(*fresh);
    return fresh;
}

}  // namespace stage
