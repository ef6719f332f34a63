#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "publicUi/IconPanel.h"
#include "scenes/View.h"

/// The prizes that today's intimacy brings, over the garden. What has been reached glows until it is claimed.
class HomeRewardView : ViewPart {
public:
    /// `closed` runs whenever the player has left it.
    HomeRewardView(stage::Widget& panel, std::function<void()> closed);

    void show();

private:
    struct Place {
        stage::Widget *panel, *stamp;
        stage::Text* harmony;
        std::shared_ptr<IconPanel> icon{};
    };
    void showNumbers();
    void updateReward(bool animated);
    void showStates();
    void fill(Place& place, int awardId);
    void refreshReward();
    void getReward();
    void celebrate(int place);
    void arrowLine(stage::Vec2 from, stage::Vec2 to);

    std::vector<Place> places_;
    std::vector<int> drawn_;  // rows of HomeAwardData
};
