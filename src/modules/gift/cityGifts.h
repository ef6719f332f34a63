// What the main city shows of the gifts. Each hangs in its panel there, and ends with the city.
#pragma once
#include "publicUi/CountDown.h"
#include "scenes/View.h"

/// Counts down to the next gift for time online.
class OnlineView : public stage::Node, ViewTools {
public:
    explicit OnlineView(stage::Widget& panel);

private:
    void load();
    void updateView();
    void claimable();
    void checkOnline();

    CountDown countDown_;
    bool claimable_ = false;
};

/// The way to the award centre, while something waits there.
class AwardCenterIcon : public stage::Node, ViewTools {
public:
    explicit AwardCenterIcon(stage::Widget& panel);
    void updateIcon(bool waiting);
    /// Asks the server whether something waits.
    void check();
};
