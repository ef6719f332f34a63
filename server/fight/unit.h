#pragma once

#include <array>

#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "protocol/services/fight.h"
#include "server/attributes.h"

namespace fight {

/// The ids of EffectTypeData that count in a fight. Chances and rates are fractions.
namespace of {
enum {
    attack = 1,
    block,
    dodge,
    crit,
    physicalDefence,
    magicDefence,
    breaking,
    hit,
    tenacity,
    critDamage,
    speed,
    life,
    firstRage,
    lessDamage,
    moreDamage,
    lessDamageRate,
    moreDamageRate,
    healed,
    healing,
    rageTaken,
    healedRate,
    healingRate,
    physicalDamage,
    magicDamage,
    fireDamage,
    poisonDamage,
    fireGuard,
    poisonGuard,
    count
};
}
using Insts = std::vector<protocol::InstPtr>;

/// Somebody as he comes to a fight.
struct Fighter {
    int heroId = 0;
    int seat = 0;  // 1 to 6, the first three in front
    server::Attributes attributes;
    std::vector<int> skillIds;  // the ordinary attack first
    double lifeShare = 1;       // what he has left of his life
    bool own = false;           // the leader of the player who watches, who chooses his skills
    std::string name = {};      // where it is not the hero's
    bool boss = false;
};

/// Lasting states, by the numbers under which the client shows them.
enum State { poison = 31, fire = 32, stun = 33, shield = 34, valour = 35, transformed = 37 };

/// Somebody on the field.
struct Unit {
    Unit(const Fighter& fighter, int itsCamp);

    struct Lasting {
        State state;
        int rounds;    // still to come
        double value;  // the life a bite takes, the part by which attack or damage changes, the turns missed since the last round
    };

    int id;
    int camp;
    int seat;
    const HeroData* hero;
    bool own;
    std::string name;
    bool boss;
    std::array<double, of::count> attributes{};
    std::vector<const SkillData*> skills;
    std::int64_t life, lifeLimit;
    int rage, rageLimit;
    std::vector<Lasting> states;
    int cards = 0;          // hero cards that drop when he falls
    std::int64_t lost = 0;  // all the life that he has lost so far

    bool alive() const { return life > 0; }
    double lifeShare() const { return double(life) / double(lifeLimit); }
    const Lasting* find(State state) const;
    Lasting* find(State state) { return const_cast<Lasting*>(std::as_const(*this).find(state)); }
    double valueOf(State state) const { return find(state) ? find(state)->value : 0; }
    double attack() const;
    protocol::FightUnitVo record() const;

    /// Each of these tells what it has changed.
    void changeRage(int change, bool show, Insts& told);
    void begin(Lasting lasting, Insts& told);
    void end(State state, Insts& told);
    /// At most what he has; returns how much it was.
    std::int64_t lose(std::int64_t amount);
    /// If he has fallen.
    void dropCards(Insts& told);
};

template <class Record> void tell(Insts& told, Record record) { told.push_back(std::make_shared<const protocol::Inst>(std::move(record))); }

}  // namespace fight
