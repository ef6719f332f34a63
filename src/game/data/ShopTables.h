#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

/// The id is the item sold.
struct ShopPropsData {
    int id = 0;
    std::string shopItemName;
    std::string desc;
    int iconId = 0;
    int initPrice = 0;
    int addPrice = 0;                   // for each purchase of the day
    int limitPriceCount = 0;            // the price stops rising there
    std::array<int, 15> vipBuyTimes{};  // 0: no limit
};
BOOST_DESCRIBE_STRUCT(ShopPropsData, (), (id, shopItemName, desc, iconId, initPrice, addPrice, limitPriceCount, vipBuyTimes))

struct BlackMarketData {
    int id = 0;
    std::string name;
    int type = 0;  // 0 a hero
    int goodsId = 0;
    int exchangeNumber = 0;
    int exchangeType = 0;  // 0 jade, 1 gold
    int cost = 0;
    int weight = 0;
};
BOOST_DESCRIBE_STRUCT(BlackMarketData, (), (id, name, type, goodsId, exchangeNumber, exchangeType, cost, weight))

/// The id is the level, from 0.
struct VipData {
    int id = 0;
    int totalGold = 0;  // paid gold that reaches the level
    std::array<std::string, 13> descPrivileges;
    int eliteAdventureTimes = 0;
    int kowtowTimes = 0;
    int homeRewardRefresh = 0;
    int goldBoxBuyTimes = 0;
    int silverBoxBuyTimes = 0;
    int expBabyBuyTimes = 0;
    int dinnerCateBuyTimes = 0;
    int silverIngotBuyTimes = 0;
    int staminaDanBuyTimes = 0;
    int energyDanBuyTimes = 0;
    int blackMarketRefresh = 0;
    int blackMarketCumulate = 0;
    std::array<int, 2> equipUpgradeLevels{};
    int loginGiftBag = 0;
    int expBabyAdventureTimes = 0;
    int guildTeamTimes = 0;
    int mysteryBusinessman = 0;
    int silverTreeTimes = 0;
    int trialChallengeTimes = 0;
    int trialResetTimes = 0;
};
BOOST_DESCRIBE_STRUCT(VipData, (),
    (id, totalGold, descPrivileges, eliteAdventureTimes, kowtowTimes, homeRewardRefresh, goldBoxBuyTimes, silverBoxBuyTimes, expBabyBuyTimes,
        dinnerCateBuyTimes, silverIngotBuyTimes, staminaDanBuyTimes, energyDanBuyTimes, blackMarketRefresh, blackMarketCumulate, equipUpgradeLevels,
        loginGiftBag, expBabyAdventureTimes, guildTeamTimes, mysteryBusinessman, silverTreeTimes, trialChallengeTimes, trialResetTimes))

struct VipGiftBagData {
    int id = 0;
    int vipGiftBagId = 0;
    int needGold = 0;
    int oldPrice = 0;
    std::string desc;
    std::array<int, 7> loginItemIds{};
    std::array<int, 7> loginItemAmounts{};
};
BOOST_DESCRIBE_STRUCT(VipGiftBagData, (), (id, vipGiftBagId, needGold, oldPrice, desc, loginItemIds, loginItemAmounts))

struct HeroRecruitedData {
    int id = 0;
    int recruitedType = 0;  // 1 brave men, 2 heroes, 3 star generals
    int heroId = 0;
    int starLevel = 0;
    int beginLevel = 0;
    int endLevel = 0;
    int weight = 0;
};
BOOST_DESCRIBE_STRUCT(HeroRecruitedData, (), (id, recruitedType, heroId, starLevel, beginLevel, endLevel, weight))

/// What can be had for money, as the account service offers it. The id is the price in yuan.
struct PaymentData {
    int id = 0;
    int rmb = 0;
    int gold = 0;
    double firstPayRate = 0;  // so much of the gold comes on top for who has no VIP level yet
    double giftRate = 0;      // and for all others
    bool recommend = false;
    std::string theThirdGoodsId;  // at the store
};
BOOST_DESCRIBE_STRUCT(PaymentData, (), (id, rmb, gold, firstPayRate, giftRate, recommend, theThirdGoodsId))

struct MammonExtraData {
    int id = 0;
    int damage = 0;
    int extraSilver = 0;
    int totalExtraSilver = 0;
};
BOOST_DESCRIBE_STRUCT(MammonExtraData, (), (id, damage, extraSilver, totalExtraSilver))

/// The id is the gold of one recharge.
struct OnceRechargeData {
    int id = 0;
    int propId = 0;
};
BOOST_DESCRIBE_STRUCT(OnceRechargeData, (), (id, propId))

/// The id is the gold recharged during the activity.
struct AccumulateData {
    int id = 0;
    int propId = 0;
};
BOOST_DESCRIBE_STRUCT(AccumulateData, (), (id, propId))

/// The id is the gold spent during the activity.
struct ConsumptionData {
    int id = 0;
    int propId = 0;
};
BOOST_DESCRIBE_STRUCT(ConsumptionData, (), (id, propId))
