#pragma once
#include "scenes/View.h"

/// What each VIP level brings: a page over the recharge window.
class VipPrivilegeView : ViewPart {
public:
    explicit VipPrivilegeView(stage::Widget& panel);
    void setVisible(bool visible);

private:
    void update();

    bool filled_ = false;
};
