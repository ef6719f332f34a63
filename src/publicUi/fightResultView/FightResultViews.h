// What follows a fight. Each screen asks the server for the result unless the answer that began the fight held it already,
// and calls `leave` to end the battle.
#pragma once
#include <functional>
#include <variant>

#include "modules/fight1/FightFactory.h"
#include "protocol/services/adventure.h"
#include "protocol/services/athletics.h"
#include "protocol/services/snatch.h"

using DuelResult = std::variant<protocol::AthleticsPrizeVo, protocol::SnatchResultVo>;

struct NormalFightWinResultView {
    static void showResult(const FightPtr& fight, std::function<void()> leave);
    static void showTrialTowerResult(const FightPtr& fight, std::function<void()> leave);
};

struct NormalFightLoseResultView {
    static void showResult(const FightPtr& fight, std::function<void()> leave);
    static void showResult(const FightPtr& fight, const DuelResult& result, std::function<void()> leave);
};

/// After an arena fight or a raid.
struct RunescapeFifhtWinResultView {
    static void showResult(const DuelResult& result, std::function<void()> leave);
};

/// After a sweep, which has no battle.
struct MultiFightResultView {
    static void showResult(const protocol::SectionRewardVo& sweep);
};
