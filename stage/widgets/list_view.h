// Rows one after the other.
#pragma once
#include "stage/widgets/scroll_area.h"

namespace stage {

/// From the top down, or from left to right. Rows may also leave by themselves. Its words tell that there are none.
class ListView : public ScrollArea {
public:
    ListView() { content().setNarrow(true); }
    void setGap(double gap) { gap_ = gap; }
    /// As high as its rows from now on, for a list inside another one.
    void fitRows() { setSize({size().width, lineSize(content(), false, gap_).height}); }

    /// The row that `append` copies.
    void setTemplate(std::shared_ptr<Widget> row) { template_ = std::move(row); }
    Widget& append();
    template <class T> T& append(std::shared_ptr<T> row)
    {
        content().addChild(row);
        arrange();
        return *row;
    }

    int count() { return int(content().children().size()); }
    Widget* row(int index);  // nothing beyond the ends
    void remove(int index);
    void removeLast() { remove(count() - 1); }
    void removeAll();

    /// A tap on a row, or on anything in it.
    void onChoose(std::function<void(int index)> handler) { onChoose_ = std::move(handler); }
    int chosen() const { return chosen_; }  // 0 at the start

protected:
    std::shared_ptr<Widget> twin() const override;
    Size layOut() override;
    void tapped(Widget& widget, const Touch& touch) override;
    bool speaks() override { return known_ && content().children().empty(); }

private:
    double gap();

    bool known_ = false;  // what belongs into it: it has been emptied for that
    int chosen_ = 0;
    std::shared_ptr<Widget> template_;
    std::function<void(int)> onChoose_;
};

}  // namespace stage
