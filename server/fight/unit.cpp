/*
 * Keeps the life, rage, states and cards of somebody on the field. The constructor turns a Fighter
 * into starting values, and the changing methods hold them within their limits and tell what
 * really changed. Only lose tells nothing, so its caller has to.
 */
#include "server/fight/unit.h"

#include <algorithm>
#include <cmath>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"

namespace fight {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int firstRage = 50, fullRage = 100, fullRageOfLeader = 200;  // the leader's bar has room for two skills
constexpr int enemyIds = 10;

}  // namespace

// Own units get their seat as id and enemies 10 more, so seat 3 is 3 or 13 and the camps never
// share an id. heroId has to be one that the tables know.
Unit::Unit(const Fighter& fighter, int itsCamp)
    : id(fighter.seat + (itsCamp == Const::FightUnitVo_CAMP_PLAYER ? 0 : enemyIds)),
      camp(itsCamp),
      seat(fighter.seat),
      hero(&*DataCache::getHeroData(fighter.heroId)),
      own(fighter.own),
      name(fighter.name),
      boss(fighter.boss),
      rageLimit(own ? fullRageOfLeader : fullRage)
{
    for (int attribute = 0; attribute < of::count; ++attribute) attributes[attribute] = fighter.attributes[attribute];
    lifeLimit = std::max<std::int64_t>(1, std::llround(attributes[of::life]));
    for (int skill : fighter.skillIds)
        if (const auto row = DataCache::getSkillData(skill)) skills.push_back(&*row);
    // However small the share, he enters with at least 1 life and so not already fallen.
    life = std::clamp<std::int64_t>(std::llround(double(lifeLimit) * fighter.lifeShare), 1, lifeLimit);
    rage = std::min(rageLimit, firstRage + int(attributes[of::firstRage]));
}

const Unit::Lasting* Unit::find(State state) const
{
    const auto found = std::ranges::find(states, state, &Lasting::state);
    return found == states.end() ? nullptr : &*found;
}

// The parts are added, not multiplied: 0.2 and 0.3 give 1.5 times the attack.
double Unit::attack() const { return attributes[of::attack] * (1 + valueOf(valour) + valueOf(transformed)); }

FightUnitVo Unit::record() const
{
    return {.id = id,
        .camp = camp,
        .position = seat,
        .heroDataId = own ? 0 : hero->id(),
        .hp = life,
        .hpLimit = lifeLimit,
        .rage = rage,
        .rageLimit = rageLimit,
        .name = name.empty() ? hero->name() : name,
        .boss = boss};
}

void Unit::changeRage(int change, bool show, Insts& told)
{
    // What is told is the real change: 25 more on top of 90 with a limit of 100 is 10.
    change = std::clamp(rage + change, 0, rageLimit) - rage;
    if (change == 0) return;
    rage += change;
    tell(told, RageUpdateInst{.unitId = id, .change = std::abs(change), .rage = rage, .type = change > 0 ? 1 : 2, .show = show});
}

void Unit::begin(Lasting lasting, Insts& told)
{
    for (Lasting& present : states)
        if (present.state == lasting.state) {
            // 3 rounds of 20 met by 1 round of 50 become 3 rounds of 50. Each state thus has one
            // entry at most, which find relies on.
            present.rounds = std::max(present.rounds, lasting.rounds);
            present.value = std::max(present.value, lasting.value);
            return;
        }
    states.push_back(lasting);
    tell(told, BuffUpdateInst{id, lasting.state, false});
}

void Unit::end(State state, Insts& told)
{
    if (std::erase_if(states, [&](const Lasting& lasting) { return lasting.state == state; })) tell(told, BuffUpdateInst{id, state, true});
}

std::int64_t Unit::lose(std::int64_t amount)
{
    amount = std::min(amount, life);
    life -= amount;
    lost += amount;
    // These states go without a BuffUpdateInst.
    if (life == 0) states.clear();
    return amount;
}

void Unit::dropCards(Insts& told)
{
    for (; !alive() && cards > 0; --cards) tell(told, DropHeroInst{id});
}

}  // namespace fight
