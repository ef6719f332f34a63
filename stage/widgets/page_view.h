// One page at a time.
#pragma once
#include "stage/widgets/scroll_area.h"

namespace stage {

class PageView : public ScrollArea {
public:
    PageView();

    void add(std::shared_ptr<Widget> page);
    void removeAll();
    int count() { return int(content().children().size()); }
    int page() const { return page_; }
    void showPage(int page);  // at once
    void turnTo(int page);
    /// When a turn has ended, whoever started it.
    void onTurned(std::function<void(int page)> handler) { onTurned_ = std::move(handler); }

protected:
    std::shared_ptr<Widget> twin() const override;
    Size layOut() override;
    std::optional<double> stop(double at, double speed) override;
    void rested() override;

private:
    int page_ = 0;
    std::function<void(int)> onTurned_;
};

}  // namespace stage
