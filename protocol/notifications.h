#pragma once

#include "protocol/services/adventure.h"
#include "protocol/services/player.h"
#include "protocol/services/qiu.h"
#include "protocol/written.h"

namespace protocol {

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

struct AttrUpdateNotify {
    static constexpr auto className = "AttrUpdateNotify";
    std::vector<std::vector<double>> attrs;  // [EffectTypeData id, old, new]
};
BOOST_DESCRIBE_STRUCT(AttrUpdateNotify, (), (attrs))

struct PackItemNotify {
    static constexpr auto className = "PackItemNotify";
    int type = 0;      // GridPackVo_PACK_TYPE_
    int pos = 0;       // entry id
    PackItemPtr item;  // new content; absent or count 0 = gone
};
BOOST_DESCRIBE_STRUCT(PackItemNotify, (), (type, pos, item))

struct PlayerHeroNotify {
    static constexpr auto className = "PlayerHeroNotify";
    int opt = 0;         // PlayerHeroNotify_OPT_TYPE_; any other value removes
    Id heroId;           // playerHeroId, not a HeroData id
    PlayerHeroPtr hero;  // absent when removed
};
BOOST_DESCRIBE_STRUCT(PlayerHeroNotify, (), (opt, heroId, hero))

struct PlayerHerosNotify {
    static constexpr auto className = "PlayerHerosNotify";
    std::vector<PlayerHeroNotify> heroNotifies;
};
BOOST_DESCRIBE_STRUCT(PlayerHerosNotify, (), (heroNotifies))

struct HeroPackNotify {
    static constexpr auto className = "HeroPackNotify";
    std::vector<PlayerHeroPtr> heroVos;  // all heroes
    int heroPackMaxSize = 0;
    int expandTimes = 0;
};
BOOST_DESCRIBE_STRUCT(HeroPackNotify, (), (heroVos, heroPackMaxSize, expandTimes))

struct CarryRedPointNotify {
    static constexpr auto className = "CarryRedPointNotify";
    std::vector<Id> suitableEquips;  // 6 places by carry slot: own id of a better item; "" = none
};
BOOST_DESCRIBE_STRUCT(CarryRedPointNotify, (), (suitableEquips))

struct GetHeroNotify {
    static constexpr auto className = "GetHeroNotify";
    int heroId = 0;      // HeroData id
    int times5star = 0;  // draws before the sure star hero
};
BOOST_DESCRIBE_STRUCT(GetHeroNotify, (), (heroId, times5star))

struct PlayerAdventureNotify {
    static constexpr auto className = "PlayerAdventureNotify";
    PlayerAdventureVo adventure;
};
BOOST_DESCRIBE_STRUCT(PlayerAdventureNotify, (), (adventure))

struct ChapterUpdateNotify {
    static constexpr auto className = "ChapterUpdateNotify";
    std::vector<std::variant<ChapterPtr, NormalChapterPtr>> chapters;  // changed or new
};
BOOST_DESCRIBE_STRUCT(ChapterUpdateNotify, (), (chapters))

struct SectionNotify {
    static constexpr auto className = "SectionNotify";
    SectionPtr section;  // changed or new, normal chapters only
};
BOOST_DESCRIBE_STRUCT(SectionNotify, (), (section))

struct EliteTimesNotify {
    static constexpr auto className = "EliteTimesNotify";
    int timesLeft = 0;  // elite fights left today
};
BOOST_DESCRIBE_STRUCT(EliteTimesNotify, (), (timesLeft))

struct AutoFightNotify {
    static constexpr auto className = "AutoFightNotify";
    int secionDataId = 0;  // spelt so; SectionData id
    int timesLeft = 0;     // fights left today
};
BOOST_DESCRIBE_STRUCT(AutoFightNotify, (), (secionDataId, timesLeft))

struct SweepFreeNotify {
    static constexpr auto className = "SweepFreeNotify";
    std::int64_t recoverCd = 0;  // ms until free sweeps return
    int count = 0;               // free sweeps left
};
BOOST_DESCRIBE_STRUCT(SweepFreeNotify, (), (recoverCd, count))

struct QuestScenarioNotify {
    static constexpr auto className = "QuestScenarioNotify";
    int scenarioId = 0;            // dialogue; 0 = none
    bool execImmediately = false;  // play it now; with 0 open the chapter list
};
BOOST_DESCRIBE_STRUCT(QuestScenarioNotify, (), (scenarioId, execImmediately))

struct StageRefreshNotify {
    static constexpr auto className = "StageRefreshNotify";
};
BOOST_DESCRIBE_STRUCT(StageRefreshNotify, (), ())

struct QiuStatusNotify {
    static constexpr auto className = "QiuStatusNotify";
    bool started = false;
    std::optional<QiuEndVo> qiuEndVo;  // when it has ended
};
BOOST_DESCRIBE_STRUCT(QiuStatusNotify, (), (started, qiuEndVo))

struct QiuDamageNotiy {
    static constexpr auto className = "QiuDamageNotiy";
    WrittenName name;
    std::int64_t damage = 0;  // this hit
    std::int64_t hp = 0;      // boss after it
};
BOOST_DESCRIBE_STRUCT(QiuDamageNotiy, (), (name, damage, hp))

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

struct PlayerChatNotify {
    static constexpr auto className = "PlayerChatNotify";
    int channel = 0;  // PlayerChatNotify_CHANNEL_
    Id playerId;
    WrittenName name;
    int heroDataId = 0;  // sender's HeroData id
    int level = 0;
    std::int64_t power = 0;
    int vipLevel = 0;
    WrittenLine<50> content;
    bool friend_ = false;  // a call for friends, shows the add link
    Id toPlayerId;         // private messages only
    WrittenName toName;    // private messages only
};
BOOST_DESCRIBE_STRUCT(PlayerChatNotify, (), (channel, playerId, name, heroDataId, level, power, vipLevel, content, friend_, toPlayerId, toName))

struct FriendOnlineNotify {
    static constexpr auto className = "FriendOnlineNotify";
    Id friendId;
    bool online = false;
};
BOOST_DESCRIBE_STRUCT(FriendOnlineNotify, (), (friendId, online))

struct NewMailNotify {
    static constexpr auto className = "NewMailNotify";
};
BOOST_DESCRIBE_STRUCT(NewMailNotify, (), ())

struct CreateSuccessNotify {
    static constexpr auto className = "CreateSuccessNotify";
    Id guildId;  // guild founded
};
BOOST_DESCRIBE_STRUCT(CreateSuccessNotify, (), (guildId))

struct ExamineVerifyNotify {
    static constexpr auto className = "ExamineVerifyNotify";
    int applyResult = 0;  // ExamineVerifyNotify_
    Id guildId;           // guild joined
};
BOOST_DESCRIBE_STRUCT(ExamineVerifyNotify, (), (applyResult, guildId))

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

struct NewRewardNotify {
    static constexpr auto className = "NewRewardNotify";
};
BOOST_DESCRIBE_STRUCT(NewRewardNotify, (), ())

}  // namespace protocol
