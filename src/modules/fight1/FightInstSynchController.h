// Decides when each instruction of a fight is played. Attacks on different fighters play side by side; everything else waits for its turn.
#pragma once
#include <deque>
#include <list>
#include <memory>
#include <vector>

#include "protocol/services/fight.h"

class AttackInstExcutor2;
class Battle;

class FightInstSynchController {
public:
    using Instructions = std::vector<protocol::InstPtr>;

    explicit FightInstSynchController(Battle& battle) : battle_(battle) {}
    ~FightInstSynchController();

    void excute(const Instructions& instructions);
    /// What plays now plays to its end; of the rest, and of these, only the outcome counts.
    void setPassState(const Instructions& instructions);
    /// Its end has come from the server: nothing that the player orders reaches it any more.
    bool decided() const { return decided_; }
    /// A part of an attack that nobody waits for.
    void excuteWithin(const protocol::Inst& inst);

private:
    struct Running {
        protocol::InstPtr inst;
        std::shared_ptr<AttackInstExcutor2> attack;
    };
    using Place = std::list<Running>::iterator;

    void append(const Instructions& instructions);
    void excuteNext();
    bool mayStart(const protocol::AttackInst& attack, bool alone) const;
    void excuteDirect(Place running);
    void singleExcuteComp(Place running);
    void excuteAllOneTime();

    Battle& battle_;
    std::deque<protocol::InstPtr> pending_;
    std::list<Running> running_;
    bool pass_ = false, decided_ = false;
};
