#include "modules/fight1/FightInstSynchController.h"

#include <algorithm>

#include "modules/fight1/Battle.h"
#include "modules/fight1/excutors/AttackInstExcutor2.h"
#include "modules/fight1/excutors/excutors.h"

namespace {

/// Everybody whom an attack touches.
std::vector<int> unitsOf(const protocol::AttackInst& attack)
{
    std::vector<int> units{attack.unitId};
    for (const protocol::UnitHitInst& hit : attack.unitHits) units.push_back(hit.unitId);
    for (const protocol::InstPtr& effect : attack.hitEffects)
        if (effect)
            std::visit(
                [&](const auto& inst) {
                    if constexpr (requires { inst.unitId; }) units.push_back(inst.unitId);
                },
                *effect);
    return units;
}

const protocol::AttackInst* attackIn(const protocol::InstPtr& inst) { return std::get_if<protocol::AttackInst>(inst.get()); }

}  // namespace

FightInstSynchController::~FightInstSynchController() = default;

void FightInstSynchController::append(const Instructions& instructions)
{
    for (const protocol::InstPtr& inst : instructions) {
        if (!inst) continue;
        pending_.push_back(inst);
        decided_ = decided_ || std::holds_alternative<protocol::EndFightInst>(*inst);
    }
    if (decided_) battle_.controls().rageUpdate();
}

void FightInstSynchController::excute(const Instructions& instructions)
{
    append(instructions);
    excuteNext();
}

void FightInstSynchController::setPassState(const Instructions& instructions)
{
    append(instructions);
    pass_ = true;
    if (running_.empty()) excuteAllOneTime();
}

void FightInstSynchController::excuteWithin(const protocol::Inst& inst)
{
    ::excute(battle_, inst, [] {});
}

void FightInstSynchController::excuteNext()
{
    if (battle_.disconnected() || pending_.empty() || pass_) return;
    const protocol::InstPtr inst = pending_.front();
    if (const protocol::AttackInst* attack = attackIn(inst)) {
        const bool alone = battle_.playsAlone(*attack);
        if (!mayStart(*attack, alone)) return;
        if (!alone) battle_.after(0.3, [this] { excuteNext(); });
    } else if (!running_.empty()) return;
    pending_.pop_front();
    const Place place = running_.insert(running_.end(), {inst, {}});
    battle_.after(0.03, [this, place] { excuteDirect(place); });
}

bool FightInstSynchController::mayStart(const protocol::AttackInst& attack, bool alone) const
{
    if (alone) return running_.empty();
    const std::vector<int> units = unitsOf(attack);
    return std::none_of(running_.begin(), running_.end(), [&](const Running& other) {
        const protocol::AttackInst* playing = attackIn(other.inst);
        const std::vector<int> busy = playing ? unitsOf(*playing) : std::vector<int>{};
        return std::find_first_of(busy.begin(), busy.end(), units.begin(), units.end()) != busy.end();
    });
}

void FightInstSynchController::excuteDirect(Place running)
{
    const auto done = [this, running] { singleExcuteComp(running); };
    const protocol::AttackInst* attack = attackIn(running->inst);
    if (!attack) return ::excute(battle_, *running->inst, done);
    running->attack = AttackInstExcutor2::make(battle_, *attack);
    if (running->attack) return running->attack->excute(done);
    excuteSkip(battle_, *running->inst);
    done();
}

void FightInstSynchController::singleExcuteComp(Place running)
{
    battle_.after(0, [held = *running] {});  // it is still on its way back from here
    running_.erase(running);
    if (!pass_) return excuteNext();
    if (running_.empty()) excuteAllOneTime();
}

void FightInstSynchController::excuteAllOneTime()
{
    pass_ = false;
    for (const protocol::InstPtr& inst : std::exchange(pending_, {})) excuteSkip(battle_, *inst);
}
