#pragma once
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/activite.h"

/// What the server last told of the activities.
class ActivityModel : public Singleton<ActivityModel>, public PlayerState {
public:
    static constexpr Event<const protocol::LimitHeroVo&> NOTIFY_UPDATE_LIMITHERO_VIEW{"NOTIFY_UPDATE_LIMITHERO_VIEW"};
    static constexpr Event<const protocol::GeodeBoxVo&> GEODE_BOX_UPDATE{"GEODE_BOX_UPDATE"};  // for the page and its window
    static constexpr Event<> NOTIFY_CLOSE_ACTIVITY_VIEW{"NOTIFY_CLOSE_ACTIVITY_VIEW"};
    static constexpr Event<> NOTIFY_CAKE_EATEN{"NOTIFY_CAKE_EATEN"};
    static constexpr Event<> NOTIFY_PLAN_BOUGHT{"NOTIFY_PLAN_BOUGHT"};

    // The limited-time draw: draws left before the sure star hero, and whether the last one was paid for.
    void setBuyTimes(int times) { buyTimes_ = times; }
    int getBuyTimes() const { return buyTimes_; }
    void setIsLimitHeroByGold(bool paid) { byGold_ = paid; }
    bool getIsLimitHeroByGold() const { return byGold_; }
    void forget() override { buyTimes_ = 0, byGold_ = true; }

private:
    int buyTimes_ = 0;
    bool byGold_ = true;
};
