#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct SectionVo {
    static constexpr auto className = "SectionVo";
    int sectionDataId = 0;  // SectionData id
    int star = 0;           // difficulties won, 0 to 3
    int dailyTimes = 0;     // fights used today
};
BOOST_DESCRIBE_STRUCT(SectionVo, (), (sectionDataId, star, dailyTimes))
using SectionPtr = Shared<SectionVo>;

struct ChapterVo {
    static constexpr auto className = "ChapterVo";
    int chapterDataId = 0;             // elite chapter, from 100
    int status = 0;                    // ChapterVo_STATUS_
    int star = 0;                      // stars earned
    std::vector<SectionPtr> sections;  // reached; a closed chapter still holds its first
};
BOOST_DESCRIBE_STRUCT(ChapterVo, (), (chapterDataId, status, star, sections))
using ChapterPtr = Shared<ChapterVo>;

struct NormalChapterVo : ChapterVo {
    static constexpr auto className = "NormalChapterVo";
    std::vector<int> treasureStatus;  // 3 star chests, NormalChapterVo_TREASURE_STATUS_
};
BOOST_DESCRIBE_STRUCT(NormalChapterVo, (ChapterVo), (treasureStatus))
using NormalChapterPtr = Shared<NormalChapterVo>;

struct PlayerAdventureVo {
    static constexpr auto className = "PlayerAdventureVo";
    std::vector<NormalChapterPtr> chapters;  // reached
    std::vector<ChapterPtr> eliteChapters;   // reached
    int eliteTimesLeft = 0;                  // elite fights left today
    int addEliteTimes = 0;                   // elite fights bought today
    std::int64_t sweepFreeCd = 0;            // ms until free sweeps return
    int sweepFreeCount = 0;                  // free sweeps left
    int clearMultiFightCdTimes = 0;          // count-downs cleared for gold today
};
BOOST_DESCRIBE_STRUCT(
    PlayerAdventureVo, (), (chapters, eliteChapters, eliteTimesLeft, addEliteTimes, sweepFreeCd, sweepFreeCount, clearMultiFightCdTimes))

struct SectionRewardVo {
    static constexpr auto className = "SectionRewardVo";
    int sectionDataId = 0;  // section fought
    int difficulty = 0;     // from 1
    std::int64_t silver = 0;
    std::int64_t exp = 0;
    std::int64_t spirit = 0;
    int playerLevel = 0;         // after the fight
    std::int64_t playerExp = 0;  // after the fight
    std::vector<DropItemVo> dropItems;
    Optional<std::vector<std::vector<DropItemVo>>> dropItemsMultiple;  // sweep only, one list per run
    std::vector<DropItemVo> randomDropItems;                           // bonus drop
    bool firstPass = false;                                            // section passed for the first time
    bool firstPassChapter = false;                                     // with it the whole chapter
};
BOOST_DESCRIBE_STRUCT(SectionRewardVo, (),
    (sectionDataId, difficulty, silver, exp, spirit, playerLevel, playerExp, dropItems, dropItemsMultiple, randomDropItems, firstPass,
        firstPassChapter))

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

struct AdventureService {
    static constexpr Action<PlayerAdventureVo()> getAdventureRequest{"adventure.getAdventure"};
    // difficulty: from 1
    static constexpr Action<FightVo(int sectionDataId, int difficulty)> fightRequest{"adventure.fight"};
    static constexpr Action<FightVo(int sectionDataId)> eliteFightRequest{"adventure.eliteFight"};
    static constexpr Action<void()> addEliteTimesRequest{"adventure.addEliteTimes"};
    static constexpr Action<SectionRewardVo()> fightRewardRequest{"adventure.fightReward"};
    static constexpr Action<SectionRewardVo(int sectionDataId)> scriptFightRewardRequest{"adventure.scriptFightReward"};
    // chest: from 0
    static constexpr Action<void(int chapterDataId, int chest)> getNormalChapterTreasureRequest{"adventure.getNormalChapterTreasure"};
    static constexpr Action<Optional<SectionRewardVo>(int sectionDataId, int difficulty)> fightMultiTimesRequest{"adventure.fightMultiTimes"};
    static constexpr Action<SectionPtr(int sectionDataId)> resetSectionTimesRequest{"adventure.resetSectionTimes"};

    // No screen asks these.
    static constexpr Action<void()> clearMultiTimesCdRequest{"adventure.clearMultiTimesCd"};
};

struct ScenarioService {
    // lineId: last line of the scene
    static constexpr Action<void(int lineId)> submitRequest{"scenario.submit"};
};

}  // namespace protocol
