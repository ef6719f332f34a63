// One page at a time.
#pragma once
#include "stage/widgets/scroll_area.h"

namespace stage {

/// Pages lie side by side and are as large as the view.
class PageView : public ScrollArea {
public:
    PageView() { setSideways(true); }

    void add(std::shared_ptr<Widget> page);
    void removeAll();
    int count() { return int(content().children().size()); }
    int page() const { return page_; }
    void showPage(int page);  // at once
    void turnTo(int page);
    bool roll(double way) override;
    /// When a turn is over, whoever started it.
    void onTurned(std::function<void(int page)> handler) { onTurned_ = std::move(handler); }

protected:
    std::shared_ptr<Widget> twin() const override;
    Size layOut() override;
    void letGo() override;
    void rested() override;
    bool goesOn() const override { return false; }

private:
    int limited(int page) { return std::clamp(page, 0, std::max(0, count() - 1)); }

    int page_ = 0;
    std::function<void(int)> onTurned_;
};

}  // namespace stage
