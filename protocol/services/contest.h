/*
 * Names the remote calls of activityAdv and contest as compile-time constants, each pairing a
 * signature with a "service.method" route. Arguments and answers are all Value, so a signature
 * fixes how many arguments a call takes but not their shape.
 */
#pragma once

#include "protocol/action.h"

namespace protocol {

struct ActivityAdvService {

    // No screen asks these.
    static constexpr Action<Value()> activityAdvInfoRequest{"activityAdv.activityAdvInfo"};
    static constexpr Action<Value()> mammonFightRequest{"activityAdv.mammonFight"};
    static constexpr Action<Value(Value)> expbabyFightRequest{"activityAdv.expbabyFight"};
    static constexpr Action<Value(Value)> bugTimesRequest{"activityAdv.bugTimes"};
};

struct ContestService {

    // No screen asks these.
    static constexpr Action<Value()> getContestInfoRequest{"contest.getContestInfo"};
    static constexpr Action<Value()> getEnemyInfoRequest{"contest.getEnemyInfo"};
    static constexpr Action<Value()> getExchangeInfoRequest{"contest.getExchangeInfo"};
    static constexpr Action<Value()> getRankInfoRequest{"contest.getRankInfo"};
    static constexpr Action<Value()> refreshRequest{"contest.refresh"};
    static constexpr Action<Value(Value)> challengeRequest{"contest.challenge"};
    // Both arguments are Value, so the compiler cannot catch them being passed in the wrong order.
    static constexpr Action<Value(Value, Value)> exchangeItemRequest{"contest.exchangeItem"};
    static constexpr Action<Value(Value)> addChallengeRequest{"contest.addChallenge"};
};

}  // namespace protocol
