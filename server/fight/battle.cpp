/*
 * Plays a fight between the own side and waves of enemies, a round at a time, and writes what
 * happens into a list of instructions. After the constructor has set up both sides, next_ decides
 * what play does: bring in a wave first, play a round, or nothing. In a round the states bite and
 * run out, the living act in order of speed, and close decides whether the wave or the whole fight
 * is over. The units of a round draw on the one field_.luck, so changing the order of draws
 * changes the fight.
 */
#include "server/fight/battle.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/rules/Limits.h"

namespace fight {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int mine = Const::FightUnitVo_CAMP_PLAYER, theirs = Const::FightUnitVo_CAMP_EMEMY;
constexpr int grandMarshal = 9001, tiger = 9002;
constexpr double strongerWhenTransformed = 0.3;

std::vector<Unit> unitsOf(const std::vector<Fighter>& fighters, int camp)
{
    std::vector<Unit> units;
    for (const Fighter& fighter : fighters) units.emplace_back(fighter, camp);
    return units;
}

}  // namespace

Battle::Battle(const Sides& sides, unsigned seed, int cards, bool commanded) : field_(seed), commanded_(commanded)
{
    field_.sides[mine] = unitsOf(sides.own, mine);
    std::vector<Unit*> bearers;
    for (const auto& wave : sides.waves) waves_.push_back(unitsOf(wave, theirs));
    for (auto& wave : waves_)
        for (Unit& unit : wave) bearers.push_back(&unit);
    // Asking for as many as there are shuffles the whole list. The cards then go round it one by
    // one: 5 cards among 3 enemies make 2, 2 and 1.
    bearers = field_.some(bearers, bearers.size());
    for (int card = 0; card < cards && !bearers.empty(); ++card) ++bearers[card % bearers.size()]->cards;
    // Last wave first, so that enter can take the next one off the back.
    std::ranges::reverse(waves_);
}

Insts Battle::play()
{
    Insts told;
    if (next_ == Next::nothing) return told;
    if (next_ == Next::wave) enter(told);
    tell(told, RoundInst{++round_, 0});
    letStatesPass(told);
    std::vector<Unit*> turns = field_.living(mine), others = field_.living(theirs);
    turns.insert(turns.end(), others.begin(), others.end());
    // Stable, so that at equal speed the own side, which was put in first, acts before the
    // enemies.
    std::ranges::stable_sort(turns, [](Unit* a, Unit* b) { return a->attributes[of::speed] > b->attributes[of::speed]; });
    // The list was made before anybody acted, so whoever has fallen since loses his turn. It
    // points into the sides, which must not grow or shrink meanwhile.
    for (Unit* unit : turns)
        if (unit->alive() && !field_.living(1 - unit->camp).empty()) act(*unit, told);
    if (!close(told)) tell(told, RoundInst{round_, 1});
    return told;
}

Insts Battle::playOut()
{
    // From here choose picks the leader's skills by worth and ignores a standing order. The loop
    // ends because close stops the fight at mostRounds at the latest.
    commanded_ = false;
    Insts told;
    while (next_ != Next::nothing) {
        Insts more = play();
        told.insert(told.end(), std::make_move_iterator(more.begin()), std::make_move_iterator(more.end()));
    }
    return told;
}

void Battle::enter(Insts& told)
{
    AddUnitInst entering;
    if (round_ == 0) {
        InitUnitInst all;
        for (const Unit& unit : field_.sides[mine]) {
            all.heroIds.push_back(unit.record().heroDataId);
            entering.units.push_back(unit.record());
        }
        for (const auto& wave : waves_)
            for (const Unit& unit : wave) all.heroIds.push_back(unit.hero->id());
        tell(told, std::move(all));
    }
    // Has to be read before the old enemies are replaced, since outcome adds what they have lost:
    // 500 from earlier waves and 300 from this one become 800.
    damageBefore_ = outcome().damage;
    field_.sides[theirs] = std::move(waves_.back());
    waves_.pop_back();
    for (const Unit& unit : field_.sides[theirs]) entering.units.push_back(unit.record());
    tell(told, std::move(entering));
    // revive has no instructions to write to, so the life of those called back is told here.
    // Erasing the id keeps it from being told again with a later wave.
    for (Unit& unit : field_.sides[mine])
        if (std::erase(revived_, unit.id)) tell(told, HpUpdateInst{.unitId = unit.id, .change = unit.life, .hp = unit.life, .type = 1});
    next_ = Next::round;
}

/// Poison and fire bite all together, since nothing else can play meanwhile. Then whatever has lasted its rounds is over.
void Battle::letStatesPass(Insts& told)
{
    for (auto& side : field_.sides)
        for (Unit& unit : side) {
            // Losing the last life clears the states, so fire finds nothing on somebody whom
            // poison has just killed.
            for (State state : {poison, fire}) {
                const Unit::Lasting* lasting = unit.find(state);
                if (!lasting) continue;
                const std::int64_t lost = unit.lose(std::max<std::int64_t>(1, std::llround(lasting->value)));
                tell(told, HpUpdateInst{.unitId = unit.id, .change = lost, .hp = unit.life, .type = 2});
            }
            unit.dropCards(told);
            for (std::size_t place = unit.states.size(); place-- > 0;) {
                // A stun runs down only after act has set its value to 1. With 1 round and value
                // 0, given to somebody who has already acted, it passes here untouched, costs him
                // his next turn and ends in the round after. A transformation begins with 0 rounds
                // and would end at once if it were counted.
                Unit::Lasting& lasting = unit.states[place];
                // Who has not missed a turn yet is still to miss one.
                if (lasting.state == transformed || (lasting.state == stun && lasting.value == 0)) continue;
                lasting.value = lasting.state == stun ? 0 : lasting.value;
                if (--lasting.rounds <= 0) unit.end(lasting.state, told);
            }
        }
    transform(told);
}

void Battle::act(Unit& unit, Insts& told)
{
    if (Unit::Lasting* stunned = unit.find(stun)) {
        stunned->value = 1;
        return;
    }
    const SkillData* skill = choose(unit);
    if (!skill) return;
    if (unit.own && skill == ordered_) ordered_ = nullptr;
    attack(unit, *skill, field_, told);
    transform(told);
}

const SkillData* Battle::choose(const Unit& unit)
{
    if (unit.skills.empty()) return nullptr;
    if (unit.own && commanded_) return ordered_ && ordered_->useRage <= unit.rage ? ordered_ : unit.skills.front();
    std::vector<Unit*> friends = field_.living(unit.camp);
    const double life = std::accumulate(friends.begin(), friends.end(), 0.0, [](double sum, Unit* one) { return sum + one->lifeShare(); });
    // The mean share has to be under 0.6: 0.9, 0.5 and 0.3 make 1.7, which is below 1.8, so a heal
    // is worth 100.
    const bool wounded = life < 0.6 * double(friends.size());
    const int foes = int(field_.living(1 - unit.camp).size());
    auto worth = [&](const SkillData& skill) {
        if (skill.attackType == Const::SkillData_ATTACK_TYPE_HEAL) return wounded ? 100.0 : 0.0;
        // Targets beyond the enemies still standing count for nothing: 80 to 120 damage on 3
        // targets against 2 foes is worth 400.
        return (skill.minDamage + skill.maxDamage) * std::min(skill.targetNum, foes);
    };
    const SkillData* best = nullptr;
    for (const SkillData* skill : unit.skills)
        if (skill->useRage > 0 && skill->useRage <= unit.rage && (!best || worth(*skill) > worth(*best))) best = skill;
    return best ? best : unit.skills.front();
}

/// At half their life both show what they really are.
void Battle::transform(Insts& told)
{
    for (auto& side : field_.sides)
        for (Unit& unit : side) {
            const bool canChange = unit.hero->id() == grandMarshal || unit.hero->id() == tiger;
            // Looking for the state keeps the change from being told twice. close ends it between
            // waves, so one of the own side who is still at half his life or less changes again in
            // the next.
            if (!canChange || !unit.alive() || unit.lifeShare() > 0.5 || unit.find(transformed)) continue;
            tell(told, TransformInst{unit.id});
            unit.begin({transformed, 0, strongerWhenTransformed}, told);
        }
}

bool Battle::close(Insts& told)
{
    const bool beaten = field_.living(mine).empty(), cleared = field_.living(theirs).empty(), late = round_ >= mostRounds;
    if (!beaten && !cleared && !late) return false;
    // Clearing a wave in the last round wins only if no other was to come.
    if (cleared && !beaten && !late && !waves_.empty()) {
        for (Unit& unit : field_.sides[mine])
            while (!unit.states.empty()) unit.end(unit.states.back().state, told);
        next_ = Next::wave;
        tell(told, WaveInst{1});
        return true;
    }
    won_ = cleared && !beaten && waves_.empty();
    next_ = Next::nothing;
    tell(told, EndFightInst{won_ ? mine : theirs});
    return true;
}

bool Battle::command(std::size_t skill)
{
    const auto leader = std::ranges::find_if(field_.sides[mine], [](const Unit& unit) { return unit.own; });
    if (!commanded_ || ordered_ || next_ == Next::nothing || leader == field_.sides[mine].end()) return false;
    if (!leader->alive() || skill >= leader->skills.size() || leader->skills[skill]->useRage > leader->rage) return false;
    ordered_ = leader->skills[skill];
    return true;
}

bool Battle::canRevive(int unitId) const
{
    return betweenWaves() && std::ranges::any_of(side(mine), [&](const Unit& unit) { return unit.id == unitId && !unit.alive(); });
}

void Battle::revive(int unitId)
{
    for (Unit& unit : field_.sides[mine]) {
        if (unit.id != unitId) continue;
        unit.life = std::max<std::int64_t>(1, unit.lifeLimit / 2);
        if (unit.own) ordered_ = nullptr;  // he fell before he could carry it out, and his skills are free again
    }
    revived_.push_back(unitId);
}

bool Battle::arrange(const std::vector<int>& unitIds)
{
    // unitIds goes by seat, with 0 for an empty one. Sorted and without zeros it has to equal the
    // living, which rules out strangers, the fallen and duplicates.
    std::vector<int> given = unitIds, living;
    for (Unit* unit : field_.living(mine)) living.push_back(unit->id);
    std::erase(given, 0);
    std::ranges::sort(given);
    std::ranges::sort(living);
    if (!betweenWaves() || unitIds.size() != rules::mainSlots || given != living) return false;
    // With 3, 0, 0, 1, 0, 0 and unit 2 fallen in seat 2, unit 1 goes to seat 4, unit 2 stays and
    // unit 3 goes to seat 1. A seat once taken becomes -1, so nobody else is put there.
    std::vector<int> seats = unitIds;
    for (Unit& unit : field_.sides[mine]) {
        // The fallen take what is left, for one of them may be called back later.
        auto seat = unit.alive() ? std::ranges::find(seats, unit.id) : seats.begin() + unit.seat - 1;
        if (!unit.alive() && *seat != 0) seat = std::ranges::find(seats, 0);
        *seat = -1;
        unit.seat = int(seat - seats.begin()) + 1;
    }
    return true;
}

Outcome Battle::outcome() const
{
    Outcome outcome{.over = next_ == Next::nothing, .won = won_, .rounds = round_, .damage = damageBefore_};
    std::int64_t life = 0, limit = 0;
    for (const Unit& unit : side(mine)) {
        life += unit.life;
        limit += unit.lifeLimit;
        outcome.fallen += !unit.alive();
    }
    if (limit) outcome.lifeLost = 1 - double(life) / double(limit);
    for (const Unit& unit : field_.sides[theirs]) outcome.damage += unit.lost;
    return outcome;
}

}  // namespace fight
