/*
 * Replays a fight from its records and compares each with what the earlier ones left behind.
 * hear() counts a record and hands it to the follow() for its type, which checks it against the
 * units, the round and the winner, then updates them. Failures are noted through gtest, and most
 * checks let the replay go on. The public fields are there for tests to read afterwards. One
 * Referee serves one fight, as nothing here is reset.
 */
#pragma once

#include <gtest/gtest.h>
#include <map>
#include <set>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "protocol/services/fight.h"

/// Follows a fight as a client does, by its records alone, and fails the test where one of them can't be.
class Referee {
public:
    struct Fighter {
        // A copy taken when the unit entered. Its life and rage are kept up to date from then on,
        // so it shows the unit as of the last record heard.
        protocol::FightUnitVo record;
        std::map<int, int> states;  // and the round in which each began
    };
    // The fallen stay in here with no life, until a newcomer takes over their id.
    std::map<int, Fighter> units;         // on the field
    std::map<std::string, int> heard;     // how often each kind of record
    std::map<int, std::set<int>> lasted;  // for how many rounds each state
    int rounds = 0;
    // Empty until the end has been heard. 0 is the player's side, 1 the enemies.
    std::optional<int> winCamp;

    // Records must come in the order they were made. The effects within an attack pass through
    // here again, so they are counted like the rest.
    void hear(const std::vector<protocol::InstPtr>& instructions)
    {
        for (const protocol::InstPtr& instruction : instructions)
            std::visit([this](const auto& record) { ++heard[record.className], follow(record); }, base(instruction));
    }

private:
    using Variant = protocol::Inst::variant;
    static const Variant& base(const protocol::InstPtr& instruction) { return *instruction; }

    // Finds a unit that must be alive while the fight is undecided. An unknown id is reported and
    // gets an empty entry, so the caller still has something to work on. References into a
    // std::map outlast later insertions, so a caller may hold two of them.
    Fighter& living(int unitId, const char* what)
    {
        EXPECT_TRUE(units.contains(unitId)) << what << ": no unit " << unitId;
        EXPECT_GT(units[unitId].record.hp, 0) << what << ": unit " << unitId << " has fallen";
        EXPECT_FALSE(winCamp) << what << " after the end";
        return units[unitId];
    }
    // The change is signed and must be what was really lost or gained: with 20 left, a blow of 50
    // can't be told as -50 with 0 after it. A fallen unit loses its states without any record
    // saying so.
    void changeLife(Fighter& fighter, std::int64_t change, std::int64_t after, const char* what)
    {
        auto& record = fighter.record;
        EXPECT_EQ(record.hp + change, after) << what << ": life of unit " << record.id;
        EXPECT_TRUE(after >= 0 && after <= record.hpLimit) << what << ": " << after << " of " << record.hpLimit;
        record.hp = after;
        if (after == 0) fighter.states.clear();
    }
    std::set<int> sidesAlive() const
    {
        std::set<int> camps;
        for (const auto& [id, fighter] : units)
            if (fighter.record.hp > 0) camps.insert(fighter.record.camp);
        return camps;
    }

    void follow(const protocol::InitUnitInst&) { EXPECT_TRUE(units.empty()); }
    // An id may return only once its unit has fallen, and then it starts afresh, without states.
    // After an entry both sides must have somebody standing.
    void follow(const protocol::AddUnitInst& entering)
    {
        for (const auto& unit : entering.units) {
            EXPECT_TRUE(!units.contains(unit.id) || units[unit.id].record.hp == 0) << "unit " << unit.id << " is there already";
            EXPECT_TRUE(unit.hp > 0 && unit.hp <= unit.hpLimit && unit.rage <= unit.rageLimit && unit.position >= 1 && unit.position <= 6);
            units[unit.id] = {unit, {}};
        }
        EXPECT_EQ(sidesAlive().size(), 2u) << "nobody to fight";
    }
    void follow(const protocol::RoundInst& round)
    {
        // Only type 0 begins a round. Records of other types must carry the number of the round
        // under way, so the count comes before the comparison.
        if (round.type == 0) ++rounds;
        EXPECT_EQ(round.round, rounds);
        EXPECT_FALSE(winCamp);
    }
    // A wave ends with only the player's side alive. States have to be taken from the survivors by
    // records before this one; the fallen lost theirs in changeLife().
    void follow(const protocol::WaveInst& wave)
    {
        EXPECT_EQ(wave.type, 1);
        EXPECT_EQ(sidesAlive(), std::set{0});
        for (const auto& [id, fighter] : units) EXPECT_TRUE(fighter.states.empty()) << "unit " << id << " keeps a state";
    }
    void follow(const protocol::EndFightInst& end)
    {
        EXPECT_FALSE(winCamp);
        // Victory needs every enemy down. Defeat needs the player's side down, or the thirtieth
        // round reached with both still standing.
        EXPECT_TRUE(end.winCamp == 0 ? sidesAlive() == std::set{0} : !sidesAlive().contains(0) || rounds == 30);
        winCamp = end.winCamp;
    }
    void follow(const protocol::AttackInst& attack)
    {
        Fighter& attacker = living(attack.unitId, "attack");
        const auto skill = DataCache::getSkillData(attack.skillDataId);
        ASSERT_TRUE(skill) << "no skill " << attack.skillDataId;
        EXPECT_FALSE(attacker.states.contains(33)) << "a stunned unit attacks";
        // Only checks that the rage suffices. Paying for the skill comes as a RageUpdateInst of
        // its own.
        EXPECT_LE(skill->useRage, attacker.record.rage) << skill->name;
        EXPECT_FALSE(attack.unitHits.empty());
        // Healing goes to the attacker's own camp and all else to the other. The output has no
        // sign of its own, so this also decides whether life rises or falls.
        const bool heals = skill->attackType == 3;
        std::set<int> met;
        for (const auto& hit : attack.unitHits) {
            EXPECT_TRUE(met.insert(hit.unitId).second) << "hit twice";
            Fighter& target = living(hit.unitId, "hit");
            EXPECT_EQ(target.record.camp == attacker.record.camp, heals);
            EXPECT_EQ(hit.hitType, heals ? 1 : 2);
            EXPECT_FALSE(hit.hitOutput == 0 && (hit.crit || hit.block));
            changeLife(target, heals ? hit.hitOutput : -hit.hitOutput, hit.hp, "hit");
        }
        // Effects come after all the hits and are checked against the life these have left. As no
        // attack may be among them, hear() nests only once.
        for (const protocol::InstPtr& effect : attack.hitEffects) {
            EXPECT_FALSE(std::holds_alternative<protocol::AttackInst>(base(effect)));
            hear({effect});
        }
    }
    void follow(const protocol::UnitHitInst&) { FAIL() << "a hit outside of an attack"; }
    void follow(const protocol::HpUpdateInst& update)
    {
        // Only who was called back between two waves has no life before.
        bool calledBack = update.type == 1 && units[update.unitId].record.hp == 0;
        Fighter& fighter = calledBack ? units[update.unitId] : living(update.unitId, "life");
        changeLife(fighter, update.type == 1 ? update.change : -update.change, update.hp, "life");
    }
    void follow(const protocol::RageUpdateInst& update)
    {
        auto& record = living(update.unitId, "rage").record;
        EXPECT_EQ(record.rage + (update.type == 1 ? update.change : -update.change), update.rage) << "rage of unit " << record.id;
        EXPECT_TRUE(update.rage >= 0 && update.rage <= record.rageLimit);
        record.rage = update.rage;
    }
    void follow(const protocol::BuffUpdateInst& update)
    {
        auto& states = living(update.unitId, "state").states;
        const auto [state, begins] = states.try_emplace(update.buffId, rounds);
        // try_emplace() tells whether the state is new. Beginning needs it absent and removing
        // needs it present, so the two flags must differ. Prolonging a state therefore shows only
        // in its later removal.
        EXPECT_NE(begins, update.remove) << "state " << update.buffId << " of unit " << update.unitId;
        if (!update.remove) return;
        // A state begun in round 3 and removed in round 5 has lasted 2.
        if (sidesAlive().size() == 2) lasted[update.buffId].insert(rounds - state->second);  // else the wave's end has cut it short
        states.erase(state);
    }
    void follow(const protocol::DropHeroInst& drop) { EXPECT_EQ(units[drop.deadUnitId].record.hp, 0); }
    void follow(const protocol::CounterStrikeInst& answer)
    {
        changeLife(living(answer.unitId, "answer"), -answer.output.value(), answer.hp.value(), "answer");
    }
    void follow(const protocol::TransformInst& change)
    {
        const auto& record = living(change.unitId, "change").record;
        // Only at half its life or less, without rounding: 50 of 101 may change, 51 may not.
        EXPECT_LE(record.hp * 2, record.hpLimit);
    }
    // Overload resolution prefers the functions above, so this takes whatever has none of its own.
    // A new kind of record compiles and then fails here when it is first heard.
    template <class Staging> void follow(const Staging&) { FAIL() << Staging::className << " belongs to scripted fights"; }
};
