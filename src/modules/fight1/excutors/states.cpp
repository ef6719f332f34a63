// What changes about a fighter between the blows and after them.
#include "modules/fight1/Battle.h"
#include "modules/fight1/excutors/excutors.h"

namespace excutors {

namespace {

/// The attacker is paid back. What follows waits until he stands again: it may be a change of his, which that would cut short.
template <class Inst> void strikeBack(Battle& battle, const Inst& inst, const Done& done)
{
    Actor* actor = battle.units.getActorById(inst.unitId ? inst.unitId : inst.unitid.value_or(0));
    if (!actor) return done();
    FrameHitEvent hit;
    hit.offX = 10;
    actor->playHit(hit);
    actor->showWord("eff_fanji.png");
    if (!inst.output) {
        actor->resetStandBy();
        return done();
    }
    actor->showHpChange(*inst.output, inst.hp.value_or(actor->vo().hp), false);
    battle.after(0.1, [actor, dies = inst.hp && *inst.hp <= 0, done] {
        dies ? actor->goToDie() : actor->resetStandBy();
        done();
    });
}

constexpr int gain = 1;

/// Who falls in the part that is skipped falls at once; the others see the sum at the end.
void change(Battle& battle, int unitId, bool gained, std::int64_t points, std::int64_t hp)
{
    Actor* target = battle.units.getActorById(unitId);
    if (!target) return;
    if (hp <= 0) target->goToDie();
    else battle.countSkipped(unitId, gained ? points : -points);
}

template <class Inst> void payBack(Battle& battle, const Inst& inst)
{
    if (inst.output && inst.hp) change(battle, inst.unitId ? inst.unitId : inst.unitid.value_or(0), false, *inst.output, *inst.hp);
}

}  // namespace

void play(Battle& battle, const HpUpdateInst& inst, const Done& done)
{
    if (Actor* actor = battle.units.getActorById(inst.unitId)) {
        if (inst.type == gain) actor->showHpChange(inst.change, inst.hp, true);
        else battle.hurt(*actor, inst.change, inst.hp, ArtisticNumUtil::Kind::Plain);
    }
    done();
}

void play(Battle& battle, const RageUpdateInst& inst, const Done& done)
{
    if (Actor* actor = battle.units.getActorById(inst.unitId)) {
        const bool up = inst.type == 1;
        actor->setRage(inst.rage);
        if (inst.show) actor->showWord(up ? "eff_nuqiup.png" : "eff_nuqdown.png", up);
        if (actor->own() && actor->leader()) battle.controls().rageUpdate();
    }
    done();
}

void play(Battle& battle, const BuffUpdateInst& inst, const Done& done)
{
    static const std::map<int, int> effects = {{31, 1113}, {32, 1111}, {33, 1114}, {34, 1118}, {35, 1115}, {37, 1115}};
    const auto effect = effects.find(inst.buffId);
    if (Actor* actor = battle.units.getActorById(inst.unitId); actor && effect != effects.end()) {
        if (inst.remove) actor->getBuffController().removeBuff(effect->second);
        else actor->getBuffController().addBuff(effect->second);
    }
    done();
}

/// The card of a won hero flies to where cards are counted.
void play(Battle& battle, const DropHeroInst& inst, const Done& done)
{
    constexpr int card = 1132;
    battle.controls().updateCard();
    const Actor* fallen = battle.units.getActorById(inst.deadUnitId);
    if (const auto figure = fallen ? battle.effects.getEff(card) : nullptr) {
        figure->setPosition(fallen->seat());
        figure->setMovementHandler([](stage::Figure& effect, const stage::MovementEvent& event) {
            if (event.kind != stage::MovementEvent::Started) effect.stop();
        });
        battle.scene().effLayer().addChild(figure, 6);
        EffectPool::play(*figure);
        figure->run(stage::sequence({stage::wait(0.5), stage::together({stage::moveTo(0.8, battle.controls().cardPoint()), stage::scaleTo(0.8, 0.4)}),
            stage::call([&battle, held = std::weak_ptr(figure)] { battle.effects.recycleEff(held.lock()); })}));
    }
    done();
}

void play(Battle& battle, const CounterStrikeInst& inst, const Done& done) { strikeBack(battle, inst, done); }
void play(Battle& battle, const FightBackInst& inst, const Done& done) { strikeBack(battle, inst, done); }

void skip(Battle& battle, const AttackInst& inst)
{
    for (const UnitHitInst& hit : inst.unitHits) change(battle, hit.unitId, hit.hitType == gain, hit.hitOutput, hit.hp);
}

void skip(Battle& battle, const HpUpdateInst& inst) { change(battle, inst.unitId, inst.type == gain, inst.change, inst.hp); }
void skip(Battle& battle, const CounterStrikeInst& inst) { payBack(battle, inst); }
void skip(Battle& battle, const FightBackInst& inst) { payBack(battle, inst); }

}  // namespace excutors
