#pragma once
#include <functional>

#include "publicUi/CountDown.h"
#include "scenes/View.h"

/// The player's card: all values, and when stamina and energy come back. It closes with the object.
class RoleInfoView : public ViewPart {
public:
    RoleInfoView(stage::Widget& panel, std::function<void()> close);
    ~RoleInfoView() { widgets().setVisible(false); }

private:
    void showPlayer();
    void showHero();
    /// When the next point comes, and when all are there.
    struct Times {
        CountDown next, full;
        void start(std::int64_t nextIn, std::int64_t fullIn, std::int64_t pointTime);
    };
    Times stamina_, energy_;
};
