/*
 * Carries out one attack or healing skill and records it for the fight's report. attack() picks
 * the targets and sends each through strike() or heal(), then settles rage, side effects and
 * dropped cards, all within one AttackInst. Only after that is told may a blocker answer with a
 * blow of his own. Chances and damage ranges are drawn from the field as the steps run, so their
 * order affects the outcome of a fight.
 */
#include <algorithm>
#include <cmath>

#include "game/data/HeroTables.h"
#include "server/fight/field.h"

namespace fight {

using namespace protocol;
using Const = GameModelConst;

namespace {

// What everybody has of each chance; attributes add to it, or take from it.
constexpr double dodging = 0.05, blocking = 0.1, criticalHit = 0.1, mostOfAnyChance = 0.75;
constexpr double criticalDamage = 1.5, blockedDamage = 0.5;
constexpr double answered = 0.3, answerShare = 0.6;  // of the blocked blows; of the attack
constexpr int rageOfAttack = 50;

enum AttackType { physical = 1, magic = 2, healing = Const::SkillData_ATTACK_TYPE_HEAL };

bool happens(Field& field, double usual, double helped, double opposed)
{
    return field.luck.hit(std::clamp(usual + helped - opposed, 0.0, mostOfAnyChance));
}

// At least 1, so that a blow which lands counts even when defence and guards eat up the amount or
// turn it negative.
std::int64_t whole(double amount) { return std::max<std::int64_t>(1, std::llround(amount)); }

double damage(const Unit& attacker, const Unit& target, int attackType, double share)
{
    const auto &mine = attacker.attributes, &others = target.attributes;
    const bool bodily = attackType == physical;
    const double power = attacker.attack();
    // Defence divides and never cancels: at share 1, attack 100 deals 100 against defence 0, 50
    // against 100 and 25 against 300.
    double lost = power * share * power / (power + others[bodily ? of::physicalDefence : of::magicDefence]);
    lost += mine[bodily ? of::physicalDamage : of::magicDamage];
    lost *= (1 + mine[of::moreDamageRate]) * (1 - std::min(mostOfAnyChance, others[of::lessDamageRate])) * (1 - target.valueOf(shield));
    // Flat amounts come after the rates and are not scaled by them. The result may be negative;
    // whole() lifts it to 1.
    return lost + mine[of::moreDamage] - others[of::lessDamage];
}

UnitHitInst strike(const Unit& attacker, Unit& target, const SkillData& skill, Field& field)
{
    const auto &mine = attacker.attributes, &others = target.attributes;
    UnitHitInst hit{.unitId = target.id, .hitType = 2, .hp = target.life};
    if (happens(field, dodging, others[of::dodge], mine[of::hit])) return hit;
    hit.block = happens(field, blocking, others[of::block], mine[of::breaking]);
    // A blocked blow cannot be critical, and no chance is drawn for it then.
    hit.crit = !hit.block && happens(field, criticalHit, mine[of::crit], others[of::tenacity]);
    double lost = damage(attacker, target, skill.attackType, field.between(skill.minDamage, skill.maxDamage));
    if (hit.block) lost *= blockedDamage;
    if (hit.crit) lost *= criticalDamage + mine[of::critDamage];
    hit.hitOutput = target.lose(whole(lost));
    hit.hp = target.life;
    return hit;
}

UnitHitInst heal(const Unit& healer, Unit& target, double share)
{
    const auto &mine = healer.attributes, &others = target.attributes;
    double given = (healer.attack() * share + mine[of::healing]) * (1 + mine[of::healingRate]);
    given = (given + others[of::healed]) * (1 + others[of::healedRate]);
    // No more than is missing: of 500 given to someone who lacks 300, 300 count, and at full life
    // 0.
    const std::int64_t gained = std::min(whole(given), target.lifeLimit - target.life);
    target.life += gained;
    return {.unitId = target.id, .hitType = 1, .hitOutput = gained, .hp = target.life};
}

/// The life that each bite of the state takes.
double bite(const Unit& attacker, const Unit& target, const SkillData& skill)
{
    const double part = attacker.attack() * skill.bufferValue / 100;
    const auto &mine = attacker.attributes, &others = target.attributes;
    if (skill.bufferType == fire) return part + mine[of::fireDamage] - others[of::fireGuard];
    if (skill.bufferType == poison) return part + mine[of::poisonDamage] - others[of::poisonGuard];
    return 0;
}

/// What a skill does besides: it gives the own side rage or a state, and takes rage from those whom it hit or leaves them in a state.
void sideEffects(Unit& attacker, const std::vector<Unit*>& hit, const SkillData& skill, Field& field, Insts& told)
{
    if (skill.rageUpValue)
        for (Unit* friend_ : targetsOf(skill.rageUpTargetType, attacker, attacker.camp, field)) friend_->changeRage(skill.rageUpValue, true, told);
    // The camp is compared because a healing skill puts the attacker's own side into this list,
    // and friends must not lose rage.
    for (Unit* target : hit)
        if (target->alive() && target->camp != attacker.camp && field.luck.hit(skill.rageDownChance / 100.0))
            target->changeRage(-skill.rageDownValue - int(attacker.attributes[of::rageTaken]), true, told);
    auto state = State(skill.bufferType);
    // These two states go to the whole living own side, whomever the skill hit, and without a
    // draw. Any other state needs a target that was hit, still lives and fails the draw.
    if (state == shield || state == valour) {
        for (Unit* friend_ : field.living(attacker.camp)) friend_->begin({state, skill.bufferRounds, skill.bufferValue / 100.0}, told);
    } else if (skill.bufferType) {
        for (Unit* target : hit)
            if (target->alive() && field.luck.hit(skill.bufferChance / 100.0))
                target->begin({state, skill.bufferRounds, bite(attacker, *target, skill)}, told);
    }
}

// The first blocker in order who lives, is not stunned and has luck strikes back, and nobody after
// him. His blow uses damage() directly, so it cannot be dodged, blocked or critical, and it brings
// no further answer.
void answer(Unit& attacker, const std::vector<Unit*>& blockers, Field& field, Insts& told)
{
    for (Unit* blocker : blockers) {
        if (!blocker->alive() || blocker->find(stun) || !field.luck.hit(answered)) continue;
        const std::int64_t lost = attacker.lose(whole(damage(*blocker, attacker, physical, answerShare)));
        tell(told, CounterStrikeInst{attacker.id, lost, attacker.life});
        attacker.dropCards(told);
        return;
    }
}

}  // namespace

void attack(Unit& attacker, const SkillData& skill, Field& field, Insts& told)
{
    const bool heals = skill.attackType == healing;
    std::vector<Unit*> hit, blockers;
    AttackInst attack;
    attack.unitId = attacker.id;
    attack.skillDataId = skill.id;
    // Healing draws its critical hit and its share once for all targets, whereas strike() draws
    // both anew for each.
    attack.crit = heals && happens(field, criticalHit, attacker.attributes[of::crit], 0);
    double share = heals ? field.between(skill.minDamage, skill.maxDamage) * (attack.crit ? criticalDamage : 1) : 0;
    for (Unit* target : targetsOf(skill.targetType, attacker, heals ? attacker.camp : 1 - attacker.camp, field)) {
        UnitHitInst one = heals ? heal(attacker, *target, share) : strike(attacker, *target, skill, field);
        // A healed unit counts even if it gained nothing, so that states can still reach it; a
        // dodged blow does not count.
        if (heals || one.hitOutput > 0) hit.push_back(target);
        if (one.block) blockers.push_back(target);
        attack.unitHits.push_back(one);
    }
    // A skill that uses rage costs that much; any other brings 50.
    attacker.changeRage(skill.useRage > 0 ? -skill.useRage : rageOfAttack, false, attack.hitEffects);
    sideEffects(attacker, hit, skill, field, attack.hitEffects);
    for (Unit* target : hit) target->dropCards(attack.hitEffects);
    attack.hp = attacker.life;
    // Everything that belongs to the attack has to be in it by now, since it is moved away. The
    // answer follows as an entry of its own, after the blow that it answers.
    tell(told, std::move(attack));
    answer(attacker, blockers, field, told);
}

}  // namespace fight
