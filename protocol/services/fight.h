#pragma once

#include "protocol/action.h"
#include "protocol/written.h"

namespace protocol {

struct Inst;
using InstPtr = Shared<const Inst>;

struct FightUnitVo {
    static constexpr auto className = "FightUnitVo";
    int id = 0;          // 1 to 6 own side, 11 to 16 enemy
    int camp = 0;        // FightUnitVo_CAMP_
    int position = 0;    // seat 1 to 6
    int heroDataId = 0;  // 0 = the player's lead hero
    std::int64_t hp = 0;
    std::int64_t hpLimit = 0;  // full
    int rage = 0;
    int rageLimit = 0;  // full
    WrittenName name;
    bool boss = false;
};
BOOST_DESCRIBE_STRUCT(FightUnitVo, (), (id, camp, position, heroDataId, hp, hpLimit, rage, rageLimit, name, boss))

struct InitUnitInst {
    static constexpr auto className = "InitUnitInst";
    std::vector<int> heroIds;  // HeroData ids taking part
};
BOOST_DESCRIBE_STRUCT(InitUnitInst, (), (heroIds))

struct AddUnitInst {
    static constexpr auto className = "AddUnitInst";
    std::vector<FightUnitVo> units;  // enter the field
};
BOOST_DESCRIBE_STRUCT(AddUnitInst, (), (units))

struct RoundInst {
    static constexpr auto className = "RoundInst";
    int round = 0;  // from 1
    int type = 0;   // 0 start, 1 end
};
BOOST_DESCRIBE_STRUCT(RoundInst, (), (round, type))

struct WaveInst {
    static constexpr auto className = "WaveInst";
    int type = 0;  // 0 nothing, 1 end of the wave
};
BOOST_DESCRIBE_STRUCT(WaveInst, (), (type))

struct UnitHitInst {
    static constexpr auto className = "UnitHitInst";
    int unitId = 0;
    int hitType = 0;             // 2 damage (output 0 = miss), 1 increase
    std::int64_t hitOutput = 0;  // damage in all
    std::int64_t hp = 0;         // target's health after; 0 kills
    bool crit = false;           // critical look
    bool block = false;          // block word
    int immuBuffId = 0;
    std::int64_t strikeBackOutput = 0;
};
BOOST_DESCRIBE_STRUCT(UnitHitInst, (), (unitId, hitType, hitOutput, hp, crit, block, immuBuffId, strikeBackOutput))

struct HpUpdateInst {
    static constexpr auto className = "HpUpdateInst";
    int unitId = 0;
    std::int64_t change = 0;
    std::int64_t hp = 0;  // after
    int type = 0;         // 1 gain, else loss
};
BOOST_DESCRIBE_STRUCT(HpUpdateInst, (), (unitId, change, hp, type))

struct RageUpdateInst {
    static constexpr auto className = "RageUpdateInst";
    int unitId = 0;
    int change = 0;     // amount, not shown
    int rage = 0;       // after
    int type = 0;       // 1 rise, 2 fall
    bool show = false;  // floating word
};
BOOST_DESCRIBE_STRUCT(RageUpdateInst, (), (unitId, change, rage, type, show))

struct BuffUpdateInst {
    static constexpr auto className = "BuffUpdateInst";
    int unitId = 0;
    int buffId = 0;       // 31 to 35 or 37 show an effect
    bool remove = false;  // true = ends
};
BOOST_DESCRIBE_STRUCT(BuffUpdateInst, (), (unitId, buffId, remove))

struct DropHeroInst {
    static constexpr auto className = "DropHeroInst";
    int deadUnitId = 0;  // drops a hero card
};
BOOST_DESCRIBE_STRUCT(DropHeroInst, (), (deadUnitId))

struct CounterStrikeInst {
    static constexpr auto className = "CounterStrikeInst";
    int unitId = 0;                 // unit struck
    Optional<std::int64_t> output;  // damage
    Optional<std::int64_t> hp;      // after
    Optional<int> unitid = {};      // the unit, where unitId is missing
};
BOOST_DESCRIBE_STRUCT(CounterStrikeInst, (), (unitId, output, hp, unitid))

struct FightBackInst {
    static constexpr auto className = "FightBackInst";
    int unitId = 0;  // as in CounterStrikeInst
    Optional<std::int64_t> output;
    Optional<std::int64_t> hp;
    Optional<int> unitid = {};
};
BOOST_DESCRIBE_STRUCT(FightBackInst, (), (unitId, output, hp, unitid))

struct AttackInst {
    static constexpr auto className = "AttackInst";
    int unitId = 0;
    int skillDataId = 0;  // SkillData id; lead hero in a scripted fight: place from 0
    bool crit = false;    // critical look of a heal
    std::int64_t hp = 0;
    std::vector<UnitHitInst> unitHits;  // one per target, at least one
    std::vector<InstPtr> hitEffects;    // Rage, Hp, Buff or DropHero records after the hits
};
BOOST_DESCRIBE_STRUCT(AttackInst, (), (unitId, skillDataId, crit, hp, unitHits, hitEffects))

struct EndFightInst {
    static constexpr auto className = "EndFightInst";
    int winCamp = 0;  // 0 = the player won
};
BOOST_DESCRIBE_STRUCT(EndFightInst, (), (winCamp))

struct TalkInst {
    static constexpr auto className = "TalkInst";
    std::string avatar;  // portrait id; "0" = the player
    std::string name;
    std::string content;
    int last = 0;  // 1 = panel leaves
    int camp = 0;
};
BOOST_DESCRIBE_STRUCT(TalkInst, (), (avatar, name, content, last, camp))

struct GuideSkillInst {
    static constexpr auto className = "GuideSkillInst";
    int skill = 0;  // skill button 1 to 4
    std::string words;
    int babyPosition = 0;  // corner 1 to 4
    std::string maskType;  // "MASK_TYPE_WIDGET_MASK"
};
BOOST_DESCRIBE_STRUCT(GuideSkillInst, (), (skill, words, babyPosition, maskType))

struct CaptionVo {
    static constexpr auto className = "CaptionVo";
    int index = 0;
    std::string text;
    int pos = 0;            // 1 upper, 3 lower, else middle
    double showSecond = 0;  // seconds shown
};
BOOST_DESCRIBE_STRUCT(CaptionVo, (), (index, text, pos, showSecond))

struct BlackSceneInst {
    static constexpr auto className = "BlackSceneInst";
    std::vector<CaptionVo> words;
};
BOOST_DESCRIBE_STRUCT(BlackSceneInst, (), (words))

struct ChangeSceneResInst {
    static constexpr auto className = "ChangeSceneResInst";
    int mapId = 0;              // battle map
    std::vector<int> delUnits;  // HeroData ids that leave first
};
BOOST_DESCRIBE_STRUCT(ChangeSceneResInst, (), (mapId, delUnits))

struct EscapeFromSceneInst {
    static constexpr auto className = "EscapeFromSceneInst";
    int escapeType = 0;  // 0 vanish, 1 run right, 2 run left
    std::string menber;  // unit ids "14|16"; "" = all
};
BOOST_DESCRIBE_STRUCT(EscapeFromSceneInst, (), (escapeType, menber))

struct TransformInst {
    static constexpr auto className = "TransformInst";
    int unitId = 0;
};
BOOST_DESCRIBE_STRUCT(TransformInst, (), (unitId))

/// One thing that happens in a fight. `std::visit` it.
struct Inst : std::variant<InitUnitInst, AddUnitInst, RoundInst, WaveInst, UnitHitInst, HpUpdateInst, RageUpdateInst, BuffUpdateInst, DropHeroInst,
                  CounterStrikeInst, FightBackInst, AttackInst, EndFightInst, TalkInst, GuideSkillInst, BlackSceneInst, ChangeSceneResInst,
                  EscapeFromSceneInst, TransformInst> {
    using variant::variant;
};

struct FightVo {
    static constexpr auto className = "FightVo";
    int id = 0;
    int mode = 0;            // FightVo_MODE_
    int type = 0;            // FightVo_TYPE_, 1 = ordinary section
    int sectionDataId = 0;   // must exist in SectionData: gives map and music
    bool skippable = false;  // skip button
    int wave = 0;
    std::vector<InstPtr> instructions;  // played in order
    Optional<int> winCamp;              // set by the client at the end, never sent
};
BOOST_DESCRIBE_STRUCT(FightVo, (), (id, mode, type, sectionDataId, skippable, wave, instructions, winCamp))

struct FightInstructionsVo {
    static constexpr auto className = "FightInstructionsVo";
    std::vector<InstPtr> instructions;  // next round, next wave, or all the rest
};
BOOST_DESCRIBE_STRUCT(FightInstructionsVo, (), (instructions))

struct UseSkillVo {
    static constexpr auto className = "UseSkillVo";
    int index = 0;  // 1 to 4, the skill accepted
};
BOOST_DESCRIBE_STRUCT(UseSkillVo, (), (index))

struct FightService {
    // index: 1 to 4
    static constexpr Action<UseSkillVo(int index)> useSkillRequest{"fight.useSkill"};
    static constexpr Action<FightInstructionsVo()> nextRoundRequest{"fight.nextRound"};
    static constexpr Action<FightInstructionsVo()> nextWaveRequest{"fight.nextWave"};
    static constexpr Action<FightInstructionsVo()> skipRequest{"fight.skip"};
    static constexpr Action<void(int unitId)> reviveRequest{"fight.revive"};
    // unitIds "1,2"; unitIds: seats 1 to 6, 0 = empty or fallen
    static constexpr Action<void(std::string unitIds)> lineupRequest{"fight.lineup"};
};

}  // namespace protocol
