#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct QiuVo {
    static constexpr auto className = "QiuVo";
    bool open = false;
    int level = 0;                      // boss level
    std::vector<WrittenName> topThree;  // player names
    Optional<WrittenName> killer;       // player name
    std::string beginTime;              // shown as it comes
    std::int64_t startCd = 0;           // ms to the start
};
BOOST_DESCRIBE_STRUCT(QiuVo, (), (open, level, topThree, killer, beginTime, startCd))

struct PlayerQiuVo {
    static constexpr auto className = "PlayerQiuVo";
    std::int64_t hp = 0;               // boss now
    std::int64_t hpLimit = 0;          // boss full
    int attackTimes = 0;               // own attacks
    std::int64_t damage = 0;           // own damage
    int rank = 0;                      // own place
    std::int64_t qiuEndCd = 0;         // ms to the end
    std::int64_t reviveCd = 0;         // ms to the next attack
    int reviveGold = 0;                // price of a revive
    std::int64_t silverInspireCd = 0;  // ms to the next silver inspiring
    double inspireAttackRate = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerQiuVo, (), (hp, hpLimit, attackTimes, damage, rank, qiuEndCd, reviveCd, reviveGold, silverInspireCd, inspireAttackRate))

struct QiuFightResultVo {
    static constexpr auto className = "QiuFightResultVo";
    Optional<FightPtr> fightVo;  // manual attack only
    std::int64_t damage = 0;     // this attack
    std::int64_t prestige = 0;
};
BOOST_DESCRIBE_STRUCT(QiuFightResultVo, (), (fightVo, damage, prestige))

struct QiuInspireResultVo {
    static constexpr auto className = "QiuInspireResultVo";
    bool success = false;
    std::int64_t cd = 0;    // ms to the next silver inspiring
    double attackRate = 0;  // new bonus as a fraction
};
BOOST_DESCRIBE_STRUCT(QiuInspireResultVo, (), (success, cd, attackRate))

struct QiuReviveVo {
    static constexpr auto className = "QiuReviveVo";
    bool success = false;
};
BOOST_DESCRIBE_STRUCT(QiuReviveVo, (), (success))

struct QiuRankVo {
    static constexpr auto className = "QiuRankVo";
    Id playerId;
    WrittenName name;
    int heroDataId = 0;  // HeroData id
    int level = 0;
    int vipLevel = 0;
    std::int64_t damage = 0;  // total
    int rank = 0;             // from 1
};
BOOST_DESCRIBE_STRUCT(QiuRankVo, (), (playerId, name, heroDataId, level, vipLevel, damage, rank))

struct QiuEndVo {
    static constexpr auto className = "QiuEndVo";
    WrittenName killer;  // "" = nobody
    std::int64_t damage = 0;
    int ranking = 0;  // own place
    std::int64_t silver = 0;
    std::int64_t prestige = 0;
};
BOOST_DESCRIBE_STRUCT(QiuEndVo, (), (killer, damage, ranking, silver, prestige))

struct QiuStatusNotify {
    static constexpr auto className = "QiuStatusNotify";
    bool started = false;
    Optional<QiuEndVo> qiuEndVo;  // when it has ended
};
BOOST_DESCRIBE_STRUCT(QiuStatusNotify, (), (started, qiuEndVo))

struct QiuDamageNotiy {
    static constexpr auto className = "QiuDamageNotiy";
    WrittenName name;
    std::int64_t damage = 0;  // this hit
    std::int64_t hp = 0;      // boss after it
};
BOOST_DESCRIBE_STRUCT(QiuDamageNotiy, (), (name, damage, hp))

struct QiuService {
    static constexpr Action<QiuVo()> getQiuRequest{"qiu.getQiu"};
    static constexpr Action<PlayerQiuVo()> joinRequest{"qiu.join"};
    static constexpr Action<std::vector<QiuRankVo>()> getHurtARankRequest{"qiu.getHurtARank"};
    // auto: true = result only
    static constexpr Action<QiuFightResultVo(bool automatic)> fightRequest{"qiu.fight"};
    // kind: QiuInspireVo_TYPE_
    static constexpr Action<QiuInspireResultVo(int kind)> inspireRequest{"qiu.inspire"};
    static constexpr Action<QiuReviveVo()> reviveRequest{"qiu.revive"};
};

}  // namespace protocol
