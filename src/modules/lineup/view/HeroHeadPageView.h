#pragma once
#include <vector>

#include "scenes/View.h"

/// The large picture of whoever stands in the selected place. A tap opens his card, or lets the player choose somebody.
class HeroHeadPageView : ViewPart {
public:
    explicit HeroHeadPageView(stage::Widget& window);

    /// The line-up may have changed.
    void refresh();
    /// Turns to the selected place.
    void updateSelected();

private:
    stage::PageView& pages() { return find<stage::PageView>("PageView_zhenrong"); }
    void showHero(int place);
    void imgClick();

    struct Page {
        std::shared_ptr<stage::Image> image;
        std::string path;  // of its picture
    };
    std::vector<Page> pages_;  // by place
    std::shared_ptr<stage::Node> glow_;
};
