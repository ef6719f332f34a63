// Plays one attack: the cut-in of a great skill, the blows, the light, and what follows from them. Attacks on others play beside it.
#pragma once
#include <map>
#include <memory>

#include "modules/fight1/ActionGroupController.h"
#include "modules/fight1/excutors/UnitHitExcutor2.h"
#include "modules/fight1/excutors/effExcutorController.h"

class AttackInstExcutor2 {
public:
    /// Nothing when its fighter, skill or targets are not there; the log says so.
    static std::unique_ptr<AttackInstExcutor2> make(Battle& battle, const protocol::AttackInst& attack);
    /// `completion` is told once.
    void excute(std::function<void()> completion);

private:
    struct Cast {
        Actor& attacker;
        const SkillData& skill;
        const ActorActionGroup& group;
        std::vector<Actor*> targets;
    };
    AttackInstExcutor2(Battle& battle, const protocol::AttackInst& attack, const Cast& cast);

    bool heals() const;
    bool great() const;
    bool leaders() const;
    bool gathers() const;
    stage::Vec2 strikePoint(const Actor& last) const;
    void opening();
    void heal();
    void healSide();
    void playAttack();
    void effectEvent(const FrameNewEffectEvent& event);
    void resetAllActor();
    void effExcuteComplete();
    void attackCom();
    void checkHitEffInst();
    void nextInst();

    Battle& battle_;
    const protocol::AttackInst& attack_;
    const Cast cast_;
    std::function<void()> completion_;
    std::map<int, UnitHitExcutor2> hits_;  // by target
    std::unique_ptr<effExcutorController> effects_;
    std::unique_ptr<ActionGroupController> group_;
    bool lit_ = false;  // an effect of a blow has begun
    bool actionComp_ = false, finished_ = false;
};
