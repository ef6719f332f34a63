// What follows a fight. Each screen asks the server for the result unless the answer that began the fight held it already,
// and calls `leave` to end the battle.
#pragma once
#include <functional>
#include <variant>
#include <vector>

#include "modules/fight1/FightFactory.h"
#include "protocol/services/adventure.h"
#include "protocol/services/athletics.h"
#include "protocol/services/interval.h"
#include "protocol/services/qiu.h"
#include "protocol/services/snatch.h"
#include "protocol/services/trial.h"

using FightReward = std::variant<protocol::SectionRewardVo, protocol::IntervalRewardVo, protocol::TrialPrizeVo>;
using DuelResult = std::variant<protocol::AthleticsPrizeVo, protocol::SnatchResultVo>;

struct NormalFightWinResultView {
    static void showResult(const FightPtr& fight, std::function<void()> leave);
    static void showResult(const FightPtr& fight, const FightReward& reward, std::function<void()> leave);
    static void showTrialTowerResult(const FightPtr& fight, std::function<void()> leave) { showResult(fight, std::move(leave)); }
};

struct NormalFightLoseResultView {
    static void showResult(const FightPtr& fight, std::function<void()> leave);
    static void showResult(const FightPtr& fight, const FightReward& reward, std::function<void()> leave);
    static void showResult(const FightPtr& fight, const DuelResult& result, std::function<void()> leave);
};

/// After an arena fight or a raid. A raid that was settled without a fight has nothing to leave.
struct RunescapeFifhtWinResultView {
    static void showResult(const DuelResult& result, std::function<void()> leave = {});
};

/// After a sweep, which has no battle.
struct MultiFightResultView {
    static void showResult(const protocol::SectionRewardVo& sweep);
};

/// What heaven gave on top. However the player closes it, `closed` runs once.
struct GodsGiftView {
    static void showView(const std::vector<protocol::DropItemVo>& gifts, std::function<void()> closed = {});
};

/// The extra item of an activity fight, above everything else.
struct CombleResultView {
    static void showView(const protocol::DropItemVo& item);
};

/// After the world boss has gone.
struct QiuFightCompleteResultView {
    static void showResult(const protocol::QiuEndVo& end, std::function<void()> confirmed = {});
};
