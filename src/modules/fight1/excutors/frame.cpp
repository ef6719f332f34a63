// Who enters, the rounds and waves, and the end.
#include "modules/fight1/Battle.h"
#include "modules/fight1/excutors/excutors.h"
#include "protocol/game_model_const.h"

namespace excutors {

void play(Battle&, const InitUnitInst&, const Done& done) { done(); }

void play(Battle& battle, const AddUnitInst& inst, const Done& done) { battle.addUnits(inst.units, done); }

void play(Battle& battle, const RoundInst& inst, const Done& done)
{
    if (inst.type == 0) battle.controls().updateRound(inst.round);
    done();
    if (inst.type != 0 && battle.fight().mode == GameModelConst::FightVo_MODE_NORMAL) battle.waves.requestNextRound();
}

void play(Battle& battle, const WaveInst& inst, const Done& done)
{
    if (inst.type != 0) battle.waves.endWave();
    done();
}

void play(Battle& battle, const EndFightInst& inst, const Done& done)
{
    battle.units.checkActorDie();
    battle.after(1.5, [&battle, winCamp = inst.winCamp, done] {
        battle.endCall(winCamp);
        done();
    });
}

/// They never enter, and their numbers may have belonged to others before.
void skip(Battle& battle, const AddUnitInst& inst)
{
    for (const FightUnitVo& unit : inst.units) battle.units.setAbsent(unit.id);
}

void skip(Battle& battle, const EndFightInst& inst)
{
    battle.setSpeed(1);
    battle.after(1.5, [&battle, winCamp = inst.winCamp] {
        battle.showSkipped();
        battle.endCall(winCamp);
    });
}

}  // namespace excutors
