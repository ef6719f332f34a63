#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct PlayerInfo {
    static constexpr auto className = "PlayerInfo";
    Id id;
    WrittenName name;
    int sex = 0;  // HeroData_HERO_MALE or _FEMALE
    int level = 0;
    std::int64_t exp = 0;           // within the level
    int vipLevel = 0;               // from 0
    std::int64_t totalPayGold = 0;  // gold paid in; 0 = never paid
    std::int64_t gold = 0;
    std::int64_t silver = 0;
    std::int64_t spirit = 0;
    std::int64_t jade = 0;
    std::int64_t prestige = 0;
    std::int64_t star = 0;
    int stamina = 0;
    int staminaLimit = 0;  // cap
    int energy = 0;
    int energyLimit = 0;      // cap
    int staminaBuyTimes = 0;  // bought today
    int energyBuyTimes = 0;   // bought today
    std::int64_t expeditionCard = 0;
    std::int64_t power = 0;
    Id guildId;                 // "" or 0 = no guild
    int scenarioId = 0;         // story dialogue waiting; 0 = none
    int chatFreeTimes = 0;      // free world messages left
    int serverId = 0;           // as in the server list
    std::string comeFrom;       // distribution channel
    bool newbie = false;        // true: scripted fight 1 starts after login
    std::string guideId;        // "<group>_<step>", "" at the start
    bool siteOpen = false;      // territory open whatever the level
    bool downloadGift = false;  // gift of the second resource pack taken
};
BOOST_DESCRIBE_STRUCT(PlayerInfo, (),
    (id, name, sex, level, exp, vipLevel, totalPayGold, gold, silver, spirit, jade, prestige, star, stamina, staminaLimit, energy, energyLimit,
        staminaBuyTimes, energyBuyTimes, expeditionCard, power, guildId, scenarioId, chatFreeTimes, serverId, comeFrom, newbie, guideId, siteOpen,
        downloadGift))

struct RandomNameVo {
    static constexpr auto className = "RandomNameVo";
    WrittenName name;  // proposed role name
};
BOOST_DESCRIBE_STRUCT(RandomNameVo, (), (name))

struct MetaRestoreVo {
    static constexpr auto className = "MetaRestoreVo";
    std::int64_t staminaCd = 0;      // ms to the next point
    std::int64_t staminaFullCd = 0;  // ms until full
    std::int64_t energyCd = 0;       // ms to the next point
    std::int64_t energyFullCd = 0;   // ms until full
};
BOOST_DESCRIBE_STRUCT(MetaRestoreVo, (), (staminaCd, staminaFullCd, energyCd, energyFullCd))

struct PlayerSettingsVo {
    static constexpr auto className = "PlayerSettingsVo";
    std::vector<std::vector<int>> illustrateProgress;  // [pack type, got, total] for equipment, heroes, treasures
    std::vector<int> gotItems;                         // handbook items ever owned
};
BOOST_DESCRIBE_STRUCT(PlayerSettingsVo, (), (illustrateProgress, gotItems))

struct ConstellationVo {
    static constexpr auto className = "ConstellationVo";
    int constellationId = 0;         // last lit point, 0 to 307
    std::vector<EffectVo> effectes;  // total bonus per attribute
};
BOOST_DESCRIBE_STRUCT(ConstellationVo, (), (constellationId, effectes))

struct ServerTimeNotify {
    static constexpr auto className = "ServerTimeNotify";
    std::int64_t time = 0;  // ms since 1970; only logged
};
BOOST_DESCRIBE_STRUCT(ServerTimeNotify, (), (time))

struct PlayerNotify {
    static constexpr auto className = "PlayerNotify";
    PlayerInfo player;
};
BOOST_DESCRIBE_STRUCT(PlayerNotify, (), (player))

struct PlayerCurrencyNotify {
    static constexpr auto className = "PlayerCurrencyNotify";
    int type = 0;            // PlayerCurrencyNotify_TYPE_
    std::int64_t value = 0;  // new total, never a difference; negative = ignored
};
BOOST_DESCRIBE_STRUCT(PlayerCurrencyNotify, (), (type, value))

struct PlayerExpNotify {
    static constexpr auto className = "PlayerExpNotify";
    std::int64_t exp = 0;  // within the level
    int level = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerExpNotify, (), (exp, level))

struct PlayerPowerNotify {
    static constexpr auto className = "PlayerPowerNotify";
    std::int64_t power = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerPowerNotify, (), (power))

struct PlayerMetaNotify {
    static constexpr auto className = "PlayerMetaNotify";
    int energyBuyTimes = 0;   // today
    int staminaBuyTimes = 0;  // today
};
BOOST_DESCRIBE_STRUCT(PlayerMetaNotify, (), (energyBuyTimes, staminaBuyTimes))

struct PlayerVipNotify {
    static constexpr auto className = "PlayerVipNotify";
    int vipLevel = 0;
    std::int64_t totalGold = 0;  // goes to totalPayGold
};
BOOST_DESCRIBE_STRUCT(PlayerVipNotify, (), (vipLevel, totalGold))

struct EnergyLimitNotify {
    static constexpr auto className = "EnergyLimitNotify";
    int energyLimit = 0;  // new cap
};
BOOST_DESCRIBE_STRUCT(EnergyLimitNotify, (), (energyLimit))

struct SystemNotify {
    static constexpr auto className = "SystemNotify";
    int type = 0;  // SystemNotify_TYPE_; any other value: box with one button
    std::string content;
};
BOOST_DESCRIBE_STRUCT(SystemNotify, (), (type, content))

struct RedPointNotify {
    static constexpr auto className = "RedPointNotify";
    std::vector<std::vector<int>> points;  // [RedPointNotify_ID_, count or state]
};
BOOST_DESCRIBE_STRUCT(RedPointNotify, (), (points))

struct QuestScenarioNotify {
    static constexpr auto className = "QuestScenarioNotify";
    int scenarioId = 0;            // dialogue; 0 = none
    bool execImmediately = false;  // play it now; with 0 open the chapter list
};
BOOST_DESCRIBE_STRUCT(QuestScenarioNotify, (), (scenarioId, execImmediately))

struct NewRewardNotify {
    static constexpr auto className = "NewRewardNotify";
};
BOOST_DESCRIBE_STRUCT(NewRewardNotify, (), ())

struct PlayerService {
    // client: "<ip>_<version>"; answers true = has a role
    static constexpr Action<bool(std::string token, int serverId, std::string client)> loginRequest{"player.login"};
    static constexpr Action<bool(std::string token, int serverId, std::string client)> reloginRequest{"player.relogin"};
    // one: always 1
    static constexpr Action<void(std::string name, int one, int gender)> createRoleRequest{"player.createRole"};
    static constexpr Action<RandomNameVo(int gender)> randomNameRequest{"player.randomName"};
    static constexpr Action<PackSizeVo()> expandHeroPackRequest{"player.expandHeroPack"};
    static constexpr Action<ConstellationVo()> getConstellationRequest{"player.getConstellation"};
    static constexpr Action<ConstellationVo()> constellationUpgradeRequest{"player.constellationUpgrade"};
    static constexpr Action<ShowPlayerVo(Id playerId)> showPlayerRequest{"player.showPlayer"};
    static constexpr Action<PlayerSettingsVo()> getPlayerSettingsRequest{"player.getPlayerSettings"};
    // progress: "<group>_<step>"
    static constexpr Action<void(std::string progress)> saveGuideRequest{"player.saveGuide"};
    static constexpr Action<MetaRestoreVo()> getMetaRestoreTimeRequest{"player.getMetaRestoreTime"};
    // answers 2: gold, then an item
    static constexpr Action<std::vector<DropItemVo>()> downloadFinishRequest{"player.downloadFinish"};

    // No screen asks these.
    static constexpr Action<Value()> buyStaminaRequest{"player.buyStamina"};
    static constexpr Action<Value()> buyEnergyRequest{"player.buyEnergy"};
};

struct GmService {
    static constexpr Action<void(std::string command)> execRequest{"gm.exec"};
};

}  // namespace protocol
