/*
 * Declares the records and requests of two services, "activite" and "playerActivite". Each request
 * is a constant that ties an action text to its argument and answer types, so a caller gets the
 * matching record back. Several requests both fetch and act, chosen by their one argument, and
 * answer with the same record type either way. GetHeroNotify is the answer of no request here; it
 * comes unasked.
 */
#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct ActivitesVo {
    static constexpr auto className = "ActivitesVo";
    std::vector<int> activites;  // ActiviteVo_ACTIVITE_ ids running now
};
// Lists the base classes (none here), then the members, for code that walks a record by name. A
// field added to the struct but not to this list still compiles, yet such code never sees it. The
// static className is not listed.
BOOST_DESCRIBE_STRUCT(ActivitesVo, (), (activites))

struct LimitHeroRankVo {
    static constexpr auto className = "LimitHeroRankVo";
    int ranking = 0;
    std::string name;
    int integral = 0;
};
BOOST_DESCRIBE_STRUCT(LimitHeroRankVo, (), (ranking, name, integral))

struct LimitHeroVo {
    static constexpr auto className = "LimitHeroVo";
    std::string startAt;
    std::string endAt;
    // 64 bits because milliseconds outgrow a 32-bit int after about 24.8 days.
    std::int64_t nextGetTimes = 0;       // ms to the next free draw
    int freeGetNumber = 0;               // free draws left
    std::int64_t activiteStopTimes = 0;  // ms to the end
    std::vector<LimitHeroRankVo> rankList_50;
    int times = 0;     // draws before the sure star hero
    // Stands outside rankList_50, so the own place is known without searching the list.
    int ownRank = 0;   // own place
    int integral = 0;  // own points
    int awardId = 0;   // TimeLimitHeroData id
};
BOOST_DESCRIBE_STRUCT(
    LimitHeroVo, (), (startAt, endAt, nextGetTimes, freeGetNumber, activiteStopTimes, rankList_50, times, ownRank, integral, awardId))

struct GeodeBoxVo {
    static constexpr auto className = "GeodeBoxVo";
    int integral = 0;   // lucky points
    int takeTimes = 0;  // digs made
    int haveTimes = 0;  // digs available
    std::string startAt;
    std::string endAt;
    std::vector<DropItemVo> dropItems;  // one per card of the layout
    // Indexes dropItems, so it must stay below that list's size. 0 is both the default and the
    // first card, so 0 alone does not tell that a card was won.
    int dropIndex = 0;                  // card won, from 0
};
BOOST_DESCRIBE_STRUCT(GeodeBoxVo, (), (integral, takeTimes, haveTimes, startAt, endAt, dropItems, dropIndex))

struct AccumulateVo {
    static constexpr auto className = "AccumulateVo";
    std::string startAt;
    std::string endAt;
    // Empty while no tier has been claimed.
    std::vector<int> takeAwards;     // tiers claimed
    std::int64_t totalRecharge = 0;  // gold recharged
};
BOOST_DESCRIBE_STRUCT(AccumulateVo, (), (startAt, endAt, takeAwards, totalRecharge))

struct ConsumptionVo {
    static constexpr auto className = "ConsumptionVo";
    std::string startAt;
    std::string endAt;
    std::vector<int> takeAwards;        // tiers claimed
    std::int64_t totalConsumption = 0;  // gold spent
};
BOOST_DESCRIBE_STRUCT(ConsumptionVo, (), (startAt, endAt, takeAwards, totalConsumption))

struct OnceRechargeVo {
    static constexpr auto className = "OnceRechargeVo";
    std::string startAt;
    std::string endAt;
    std::vector<int> takeAwards;       // tiers claimed
    std::int64_t maxOnceRecharge = 0;  // largest single recharge
};
BOOST_DESCRIBE_STRUCT(OnceRechargeVo, (), (startAt, endAt, takeAwards, maxOnceRecharge))

struct AccumulateLoginVo {
    static constexpr auto className = "AccumulateLoginVo";
    std::string startAt;
    std::string endAt;
    std::vector<int> takeAwards;  // tiers claimed
    int loginDays = 0;
};
BOOST_DESCRIBE_STRUCT(AccumulateLoginVo, (), (startAt, endAt, takeAwards, loginDays))

struct NewYearVo {
    // Has the same fields as AccumulateLoginVo but is a type of its own, so a field added to one
    // does not reach the other.
    static constexpr auto className = "NewYearVo";
    std::string startAt;
    std::string endAt;
    std::vector<int> takeAwards;  // tiers claimed
    int loginDays = 0;
};
BOOST_DESCRIBE_STRUCT(NewYearVo, (), (startAt, endAt, takeAwards, loginDays))

struct ValentineItemVo {
    static constexpr auto className = "ValentineItemVo";
    int id = 0;  // ValentineData id; send all 4
    int takeTimes = 0;
    // The limit for takeTimes: with 2 taken of 5 allowed, 3 are left.
    int totalTimes = 0;  // allowed
    int needIntegral = 0;
};
BOOST_DESCRIBE_STRUCT(ValentineItemVo, (), (id, takeTimes, totalTimes, needIntegral))

struct ValentineVo {
    static constexpr auto className = "ValentineVo";
    std::string startAt;
    std::string endAt;
    int integral = 0;  // own points
    std::vector<ValentineItemVo> itemList;
};
BOOST_DESCRIBE_STRUCT(ValentineVo, (), (startAt, endAt, integral, itemList))

struct ActivityPeriodVo {
    // Answers three different requests and does not say which, so whoever asks has to keep the
    // periods apart.
    static constexpr auto className = "ActivityPeriodVo";
    std::string startAt;
    std::string endAt;
};
BOOST_DESCRIBE_STRUCT(ActivityPeriodVo, (), (startAt, endAt))

struct GetHeroNotify {
    static constexpr auto className = "GetHeroNotify";
    int heroId = 0;      // HeroData id
    // The same count as LimitHeroVo::times, under another name.
    int times5star = 0;  // draws before the sure star hero
};
BOOST_DESCRIBE_STRUCT(GetHeroNotify, (), (heroId, times5star))

struct ActiviteService {
    // The text is what goes out as the request's action: service, dot, method. Its spelling is
    // part of the protocol, so tidying "getTimiLimitHero" below would ask for a different method.
    static constexpr Action<ActivitesVo()> getActivitesRequest{"activite.getActivites"};
    // Answers with the same type as extractHero, so one handler can take the state both after a
    // fetch and after a draw.
    static constexpr Action<LimitHeroVo()> getTimiLimitHeroRequest{"activite.getTimiLimitHero"};
    // kind: 0 free, 1 gold
    static constexpr Action<LimitHeroVo(int kind)> extractHeroRequest{"activite.extractHero"};
};

// The parameter names inside the function types only inform the reader; the compiler checks just
// their types. As tier, dig, row and day are all int, a mixed-up meaning is not caught.
struct PlayerActiviteService {
    static constexpr Action<ActivityPeriodVo()> doubleIntervalRequest{"playerActivite.doubleInterval"};
    static constexpr Action<ActivityPeriodVo()> allIntervalRequest{"playerActivite.allInterval"};
    static constexpr Action<ActivityPeriodVo()> doubleAthleticsRequest{"playerActivite.doubleAthletics"};
    // tier: 0 = only fetch
    static constexpr Action<AccumulateVo(int tier)> accumulateInfoRequest{"playerActivite.accumulateInfo"};
    // Differs from accumulateInfo in what it measures: the largest single recharge, not the sum.
    // Recharges of 100 and 300 give 300 here and 400 there.
    static constexpr Action<OnceRechargeVo(int tier)> onceRechargeInfoRequest{"playerActivite.onceRechargeInfo"};
    static constexpr Action<ConsumptionVo(int tier)> consumptionInfoRequest{"playerActivite.consumptionInfo"};
    // dig: 0 fetch, 1 dig
    static constexpr Action<GeodeBoxVo(int dig)> cornucopiaInfoRequest{"playerActivite.cornucopiaInfo"};
    // row: 0 = only fetch
    static constexpr Action<ValentineVo(int row)> valentineInfoRequest{"playerActivite.valentineInfo"};
    // day: 0 = only fetch
    static constexpr Action<NewYearVo(int day)> newYearInfoRequest{"playerActivite.newYearInfo"};
    // day: 0 = only fetch
    static constexpr Action<AccumulateLoginVo(int day)> accumulateLoginInfoRequest{"playerActivite.accumulateLoginInfo"};
};

}  // namespace protocol
