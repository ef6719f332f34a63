#include "modules/fight1/excutors/excutors.h"

namespace {

/// Played within an attack or by it.
template <class Inst> constexpr bool partOfAttack = std::is_same_v<Inst, protocol::AttackInst> || std::is_same_v<Inst, protocol::UnitHitInst>;

}  // namespace

void excute(Battle& battle, const protocol::Inst& inst, Done done)
{
    std::visit(
        [&]<class Kind>(const Kind& one) {
            if constexpr (partOfAttack<Kind>) done();
            else excutors::play(battle, one, done);
        },
        inst);
}

void excuteSkip(Battle& battle, const protocol::Inst& inst)
{
    std::visit(
        [&](const auto& one) {
            if constexpr (requires { excutors::skip(battle, one); }) excutors::skip(battle, one);
        },
        inst);
}
