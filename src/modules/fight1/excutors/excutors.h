// One executor for each kind of instruction. Attacks have a class of their own.
#pragma once
#include <functional>

#include "protocol/services/fight.h"

class Battle;

using Done = std::function<void()>;

/// `done` is told once, when the next instruction may follow.
void excute(Battle& battle, const protocol::Inst& inst, Done done);
/// What is left of an instruction when the fight is skipped.
void excuteSkip(Battle& battle, const protocol::Inst& inst);

namespace excutors {

using namespace protocol;

// The frame of a fight
void play(Battle& battle, const InitUnitInst& inst, const Done& done);
void play(Battle& battle, const AddUnitInst& inst, const Done& done);
void play(Battle& battle, const RoundInst& inst, const Done& done);
void play(Battle& battle, const WaveInst& inst, const Done& done);
void play(Battle& battle, const EndFightInst& inst, const Done& done);

// What changes about a fighter
void play(Battle& battle, const HpUpdateInst& inst, const Done& done);
void play(Battle& battle, const RageUpdateInst& inst, const Done& done);
void play(Battle& battle, const BuffUpdateInst& inst, const Done& done);
void play(Battle& battle, const DropHeroInst& inst, const Done& done);
void play(Battle& battle, const CounterStrikeInst& inst, const Done& done);
void play(Battle& battle, const FightBackInst& inst, const Done& done);

// Story
void play(Battle& battle, const TalkInst& inst, const Done& done);
void play(Battle& battle, const GuideSkillInst& inst, const Done& done);
void play(Battle& battle, const BlackSceneInst& inst, const Done& done);
void play(Battle& battle, const ChangeSceneResInst& inst, const Done& done);
void play(Battle& battle, const EscapeFromSceneInst& inst, const Done& done);
void play(Battle& battle, const TransformInst& inst, const Done& done);

void skip(Battle& battle, const AttackInst& inst);
void skip(Battle& battle, const HpUpdateInst& inst);
void skip(Battle& battle, const CounterStrikeInst& inst);
void skip(Battle& battle, const FightBackInst& inst);
void skip(Battle& battle, const AddUnitInst& inst);
void skip(Battle& battle, const EndFightInst& inst);

}  // namespace excutors
