#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct ActiviteData {
    int id = 0;
    std::string activiteName;
    std::string activiteInfo;  // lines parted by "<br>"
    std::string startAt;
    std::string endAt;
    int openTime = 0;    // days
    std::string begins;  // "Fri", "11" for a day of each month, "02-14", "2027-02-06"; several with commas between
};
BOOST_DESCRIBE_STRUCT(ActiviteData, (), (id, activiteName, activiteInfo, startAt, endAt, openTime, begins))

/// The id is the days signed in during the activity.
struct AccumulateLoginData {
    int id = 0;
    int propId = 0;
};
BOOST_DESCRIBE_STRUCT(AccumulateLoginData, (), (id, propId))

/// The id is the player's level.
struct GradeGiftBagData {
    int id = 0;
    int giftBagId = 0;
};
BOOST_DESCRIBE_STRUCT(GradeGiftBagData, (), (id, giftBagId))

/// The id is the player's level.
struct GrowUpPlanData {
    int id = 0;
    int gold = 0;
};
BOOST_DESCRIBE_STRUCT(GrowUpPlanData, (), (id, gold))

/// The id is the days signed in during the activity.
struct NewYearData {
    int id = 0;
    int propId = 0;
};
BOOST_DESCRIBE_STRUCT(NewYearData, (), (id, propId))

struct OnLineGiftBagData {
    int id = 0;
    int giftBagId = 0;
    int type = 0;
};
BOOST_DESCRIBE_STRUCT(OnLineGiftBagData, (), (id, giftBagId, type))

/// The id is the day since the server opened.
struct OpenServiceGiftBagData {
    int id = 0;
    int giftBagId = 0;
};
BOOST_DESCRIBE_STRUCT(OpenServiceGiftBagData, (), (id, giftBagId))

struct SignInData {
    int id = 0;
    int giftBagId = 0;
};
BOOST_DESCRIBE_STRUCT(SignInData, (), (id, giftBagId))

/// Prize sets of the limited draw.
struct TimeLimitHeroData {
    int id = 0;
    std::string starHero;              // heroes "id|id|id"
    std::array<std::string, 3> award;  // heroes for the first of rules::prizeRanks
    std::string odds;
};
BOOST_DESCRIBE_STRUCT(TimeLimitHeroData, (), (id, starHero, award, odds))

struct ValentineData {
    int id = 0;
    std::string name;
    int needIntegral = 0;
    int propId = 0;
    int totalTimes = 0;  // that it can be taken in one run
};
BOOST_DESCRIBE_STRUCT(ValentineData, (), (id, name, needIntegral, propId, totalTimes))

/// What may lie in the cornucopia.
struct GeodeBoxData {
    int id = 0;
    int itemId = 0;
    int count = 0;
    int weight = 0;
};
BOOST_DESCRIBE_STRUCT(GeodeBoxData, (), (id, itemId, count, weight))

struct DailyTaskAwardData {
    int id = 0;
    int integral = 0;
    std::array<int, 4> itemId{};
    std::array<int, 4> count{};
};
BOOST_DESCRIBE_STRUCT(DailyTaskAwardData, (), (id, integral, itemId, count))

struct DailyTaskData {
    int id = 0;
    std::string taskName;  // a picture of words
    std::string icon;
    std::string describe;
    int needTimes = 0;
    int integral = 0;
};
BOOST_DESCRIBE_STRUCT(DailyTaskData, (), (id, taskName, icon, describe, needTimes, integral))

struct DownloadGiftData {
    int id = 0;
    int progress = 0;
    int giftItemDataId = 0;
    int giftCount = 0;
    int showGold = 0;
};
BOOST_DESCRIBE_STRUCT(DownloadGiftData, (), (id, progress, giftItemDataId, giftCount, showGold))

struct DownloadTextData {
    int id = 0;
    std::string tip;
};
BOOST_DESCRIBE_STRUCT(DownloadTextData, (), (id, tip))
