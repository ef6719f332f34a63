#pragma once
#include <functional>

#include "scenes/View.h"

/// The player's card: all values, and when stamina and energy come back. It closes with the object.
class RoleInfoView : public ViewPart {
public:
    RoleInfoView(stage::Widget& panel, std::function<void()> close);
    ~RoleInfoView() { widgets().setVisible(false); }

private:
    void showPlayer();
    void showHero();
    struct Labels {
        const char *next, *full;  // point
    };
    void countDown(Labels labels, std::int64_t next, std::int64_t full, std::int64_t pointTime);
};
