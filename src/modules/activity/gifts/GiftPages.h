// Offers that go by the record of the player's gifts, and not by the calendar.
#pragma once
#include "protocol/services/gift_bag.h"
#include "publicUi/Cell.h"

/// What the first payment brings.
class FirstRechargeView : public Cell {
public:
    FirstRechargeView();
};

/// Gold for reached levels, for who has bought the plan.
class GrowingPlanView : public Cell {
public:
    GrowingPlanView();

private:
    class Step;
    void showPlan();
    void buy();

    std::vector<std::shared_ptr<Step>> steps_;
};

/// A cake at noon and one in the evening.
class EatSesameSeedCakeView : public Cell {
public:
    EatSesameSeedCakeView();

private:
    void updateEatState(int status);
};

/// A gift a day by the VIP level.
class VipLoginGiftView : public Cell {
public:
    VipLoginGiftView();

private:
    void claim(int vipLevel);
};
