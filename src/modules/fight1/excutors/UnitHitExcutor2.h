// What one attack does to one target, dealt out over the blows of the attacker.
#pragma once
#include "modules/fight1/Actor.h"

class UnitHitExcutor2 {
public:
    /// `strikes`: how many actions of the attack share the damage.
    UnitHitExcutor2(Battle& battle, Actor& target, const protocol::UnitHitInst& inst, int strikes);

    void excute(const FrameHitEvent& hit, bool ofGreatSkill = false);
    void standBy();
    void dead();

private:
    void showHp(const FrameHitEvent& hit);

    Battle& battle_;
    Actor& target_;
    const protocol::UnitHitInst& inst_;
    const int strikes_;
    double shown_ = 0;    // of the damage
    double reached_ = 0;  // percent
    bool tiny_ = false;   // a part below 1 has been shown as 1: the rest waits for the last blow
};
