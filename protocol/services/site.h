#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct SiteVo {
    static constexpr auto className = "SiteVo";
    int id = 0;                         // city 1 to 8
    int level = 0;                      // city level
    bool active = false;                // open for conquest
    bool occupy = false;                // held by the player
    bool upgrade = false;               // upgrade running
    std::int64_t upgradeCD = 0;         // ms left
    std::int64_t totalUpgradeTime = 0;  // ms in all
    std::vector<int> outputItems;       // specialty now; empty = none
    std::vector<int> outputItemNumber;  // counts, same order
    int typeIcon = 0;                   // its kind: item or currency id
    std::int64_t outputCD = 0;          // ms until ready; 0 = ready
    int itemQuality = 0;                // 1 large, 2 medium, 3 small
    bool firstOutput = false;
    std::int64_t outputAt = 0;
    std::int64_t upgradeAt = 0;
};
BOOST_DESCRIBE_STRUCT(SiteVo, (),
    (id, level, active, occupy, upgrade, upgradeCD, totalUpgradeTime, outputItems, outputItemNumber, typeIcon, outputCD, itemQuality, firstOutput,
        outputAt, upgradeAt))
using SitePtr = Shared<SiteVo>;

struct SiteInfoVo {
    static constexpr auto className = "SiteInfoVo";
    std::vector<SitePtr> sites;  // cities to show
    int hammer = 0;
    int buyHammerTimes = 0;        // sets the price
    std::int64_t addHammerCD = 0;  // ms to the next hammer
    int impressTimes = 0;          // exactions made, sets the price
};
BOOST_DESCRIBE_STRUCT(SiteInfoVo, (), (sites, hammer, buyHammerTimes, addHammerCD, impressTimes))

struct SiteHarvestVo {
    static constexpr auto className = "SiteHarvestVo";
    std::vector<DropItemVo> harvestItems;  // received
    int siteId = 0;
    std::vector<int> nextOutputItemId;      // next specialty
    std::vector<int> nextOutputItemNumber;  // counts
    int nextTypeIcon = 0;                   // its kind
    std::int64_t outputCD = 0;              // ms until ready
    int nextQuality = 0;                    // 1 to 3
};
BOOST_DESCRIBE_STRUCT(SiteHarvestVo, (), (harvestItems, siteId, nextOutputItemId, nextOutputItemNumber, nextTypeIcon, outputCD, nextQuality))

struct SiteAttackVo {
    static constexpr auto className = "SiteAttackVo";
    FightPtr fightVo;
};
BOOST_DESCRIBE_STRUCT(SiteAttackVo, (), (fightVo))

struct OpenSiteNotify {
    static constexpr auto className = "OpenSiteNotify";
    int siteId = 0;  // city now open
};
BOOST_DESCRIBE_STRUCT(OpenSiteNotify, (), (siteId))

struct OutputNotify {
    static constexpr auto className = "OutputNotify";
    int siteId = 0;
    std::vector<int> outputItemId;      // new specialty
    std::vector<int> outputItemNumber;  // counts
    int typeIcon = 0;                   // its kind
    std::int64_t outputCD = 0;          // ms until ready
    int itemQuality = 0;                // 1 to 3
};
BOOST_DESCRIBE_STRUCT(OutputNotify, (), (siteId, outputItemId, outputItemNumber, typeIcon, outputCD, itemQuality))

struct SiteService {
    static constexpr Action<SiteInfoVo()> getSiteRequest{"site.getSite"};
    static constexpr Action<SiteAttackVo(int siteId)> attackRequest{"site.attack"};
    static constexpr Action<SitePtr(int siteId)> upgradeSiteRequest{"site.upgradeSite"};
    static constexpr Action<SitePtr(int siteId)> cleanUpdgradeTimeRequest{"site.cleanUpdgradeTime"};
    static constexpr Action<SiteHarvestVo(int siteId)> harvestRequest{"site.harvest"};
    static constexpr Action<SiteHarvestVo(int siteId)> impressRequest{"site.impress"};
    // count: 10
    static constexpr Action<void(int count)> buyHammerRequest{"site.buyHammer"};
};

}  // namespace protocol
