#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct PlayerGiftBagVo {
    static constexpr auto className = "PlayerGiftBagVo";
    int signInTimes = 0;                     // sign-in day due, 1 to 7
    int signInStatus = 0;                    // PlayerGiftBagVo_ALREADY_SIGNIN once done today
    bool growUpPlan = false;                 // growth plan bought
    std::vector<int> growUpPlanInfos;        // its rows claimed
    std::vector<int> gradeInfos;             // level gifts claimed
    std::vector<int> alreadyGetOpenService;  // open-server gifts claimed
    int openServiceTimes = 0;                // days since the server opened
    int onLineTimes = 0;                     // place of the next online gift; 0 = none left
    std::int64_t onLineCountdown = 0;        // ms until it can be claimed
    int onLineIconStatus = 0;                // PlayerGiftBagVo_HIDE_ONLINE_ICON hides the button
    int pizzaStatus = 0;                     // PlayerGiftBagVo_PIZZA_CAN_EAT while it can be eaten
    bool firstCharge = false;
};
BOOST_DESCRIBE_STRUCT(PlayerGiftBagVo, (),
    (signInTimes, signInStatus, growUpPlan, growUpPlanInfos, gradeInfos, alreadyGetOpenService, openServiceTimes, onLineTimes, onLineCountdown,
        onLineIconStatus, pizzaStatus, firstCharge))

struct OnLineGiftVo {
    static constexpr auto className = "OnLineGiftVo";
    int onLineTimes = 0;               // next gift
    std::int64_t onLineCountdown = 0;  // ms
    int onLineIconStaus = 0;           // spelt so; becomes onLineIconStatus
};
BOOST_DESCRIBE_STRUCT(OnLineGiftVo, (), (onLineTimes, onLineCountdown, onLineIconStaus))

struct RewardVo {
    static constexpr auto className = "RewardVo";
    int id = 0;                     // for reward.get
    int type = 0;                   // RewardVo_TYPE_
    std::string typeName;           // "" = name by type
    std::vector<DropItemVo> items;  // contents
    std::int64_t rewardAt = 0;      // ms since 1970
};
BOOST_DESCRIBE_STRUCT(RewardVo, (), (id, type, typeName, items, rewardAt))

struct RewardListVo {
    static constexpr auto className = "RewardListVo";
    std::vector<RewardVo> rewards;  // waiting
};
BOOST_DESCRIBE_STRUCT(RewardListVo, (), (rewards))

struct GiftBagService {
    static constexpr Action<PlayerGiftBagVo()> showGiftBagInfoRequest{"giftBag.showGiftBagInfo"};
    static constexpr Action<DropItemsVo()> getSignInRequest{"giftBag.getSignIn"};
    static constexpr Action<DropItemsVo(int level)> getGradeRequest{"giftBag.getGrade"};
    static constexpr Action<DropItemsVo(int day)> getOpenServiceRequest{"giftBag.getOpenService"};
    static constexpr Action<OnLineGiftVo()> getOnLineRequest{"giftBag.getOnLine"};
    static constexpr Action<void()> buyGrowUpPlanRequest{"giftBag.buyGrowUpPlan"};
    static constexpr Action<void(int level)> getGrowUpPlanRequest{"giftBag.getGrowUpPlan"};
    // answers new pizzaStatus
    static constexpr Action<int()> getTodayPizzaRequest{"giftBag.getTodayPizza"};
    static constexpr Action<void(int vipLevel)> getVipLoginRequest{"giftBag.getVipLogin"};

    // No screen asks these.
    static constexpr Action<Value()> getFirstChargeRequest{"giftBag.getFirstCharge"};
};

struct RewardService {
    static constexpr Action<int()> getRewardCountRequest{"reward.getRewardCount"};
    static constexpr Action<RewardListVo()> getRewardsRequest{"reward.getRewards"};
    static constexpr Action<DropItemsVo(int rewardId)> getRequest{"reward.get"};
    static constexpr Action<void()> getAllRequest{"reward.getAll"};
};

}  // namespace protocol
