#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct ExpeditionStageVo {
    static constexpr auto className = "ExpeditionStageVo";
    std::vector<std::vector<int>> allStages;  // [not read, ExpeditionStageData id]
    std::vector<int> stageRecords;            // offers already exchanged
    int refreshNeedCard = 0;                  // price of a refresh in cards
};
BOOST_DESCRIBE_STRUCT(ExpeditionStageVo, (), (allStages, stageRecords, refreshNeedCard))

struct ExpeditionVo {
    static constexpr auto className = "ExpeditionVo";
    int expeditionLevel = 0;    // stage to fight now, from 1; 16 = all won
    int resetTimes = 0;         // left today
    std::vector<Id> rivalIds;   // 15, by stage
    std::vector<int> openBoxs;  // stages whose box was opened
    ExpeditionStageVo stageVo;  // posthouse
};
BOOST_DESCRIBE_STRUCT(ExpeditionVo, (), (expeditionLevel, resetTimes, rivalIds, openBoxs, stageVo))

struct ExpeditionRivalVo {
    static constexpr auto className = "ExpeditionRivalVo";
    WrittenName name;              // rival's name
    std::vector<int> heroDataIds;  // HeroData ids, at least one
    WrittenName guildName;         // "" = none
};
BOOST_DESCRIBE_STRUCT(ExpeditionRivalVo, (), (name, heroDataIds, guildName))

struct StageRefreshNotify {
    static constexpr auto className = "StageRefreshNotify";
};
BOOST_DESCRIBE_STRUCT(StageRefreshNotify, (), ())

struct ExpeditionService {
    static constexpr Action<ExpeditionVo()> getExpeditionRequest{"expedition.getExpedition"};
    // stage: from 1
    static constexpr Action<FightVo(int stage)> challengeRequest{"expedition.challenge"};
    static constexpr Action<ExpeditionVo()> resetRequest{"expedition.reset"};
    static constexpr Action<DropItemsVo(int stage)> openBoxRequest{"expedition.openBox"};
    static constexpr Action<ExpeditionStageVo(int offerId)> exchangeRequest{"expedition.exchange"};
    static constexpr Action<ExpeditionStageVo()> refreshStageRequest{"expedition.refreshStage"};
    static constexpr Action<ExpeditionRivalVo(int stage)> rivalInfoRequest{"expedition.rivalInfo"};
};

}  // namespace protocol
