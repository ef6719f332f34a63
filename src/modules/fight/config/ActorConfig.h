// What each fighter can do, and when his blows land: res/fight/fighters.txt, which explains itself.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace ActionIDConst {
enum {
    STAND_BY = 1,
    RUSH,
    NORMAL_ATTACK,
    ENERGY_ATTACK_1,
    NORMAL_HIT,
    ENERGY_HIT,
    DROP_DOWN_HIT,
    RUN = 9,
    ENERGY_ATTACK_2,
    ENERGY_ATTACK_3,
    ENERGY_ATTACK_4,
    TRANSFORM,
    BOSS_STAND_BY
};
}

/// How the target of a blow moves.
namespace ActionHitEvent {
enum { HIT_TYPE_NORMAL, HIT_TYPE_UP, HIT_TYPE_DOWN };
}

/// A blow lands on every target of the attack.
struct FrameHitEvent {
    int frame = 0;  // counted in the action's own frames
    int outPutPersent = 0;
    int hitType = ActionHitEvent::HIT_TYPE_NORMAL;
    int offX = 0;  // away from the attacker's side
    int offY = 0;  // downward; above 0 nothing is pushed
    int hitEffType = 1000;
};

struct FrameNewEffectEvent {
    enum ShowType { AtFighter, AtTargets, ToTargets, OverSide };  // the last one for great skills
    int frame = 0;
    int effectId = 0;
    ShowType showType = AtFighter;
};

struct ActionConfig {
    int actionId = 0;
    int totalFrames = 0;
    int frameInterval = 0;  // thirtieths of a second, and frames of the figure, for each frame of the action
    std::vector<FrameHitEvent> hits = {};
    std::vector<FrameNewEffectEvent> effects = {};
};

struct ActorAction {
    enum ShowType { FromSeat, AtTarget, RunToTarget };
    int actionId = 0;
    ShowType showType = FromSeat;
    int moveTime = 0;   // of the run, in thirtieths of a second
    int afterTime = 0;  // before the next action, in sixtieths of a second
};

/// What a fighter does in turn for skills whose `actionType` is 3 less than its id.
struct ActorActionGroup {
    int groupId = 0;
    int attactionnums = 1;  // actions that share the damage
    std::vector<ActorAction> actions = {};
};

struct ActorConfig {
    int actorID = 0;
    int figure = 0;      // the avatar whose figure draws this one
    int sideWidth = 80;  // how far from his target he strikes
    int width = 0, height = 0;
    std::vector<ActionConfig> actions;
    std::vector<ActorActionGroup> groups;
    std::map<int, std::vector<std::string>> looks;  // of heroes who strike like him, but look like themselves

    const ActionConfig* action(int actionId) const;
    const ActorActionGroup* groupFor(int actionType) const;
    /// Seconds from the beginning of this action of the group to the next blow, at this speed of the battle. Nothing for who does not strike.
    std::optional<double> untilBlow(const ActorActionGroup& group, std::size_t action, int speed) const;
    /// The movement of the figure. Whoever has changed does the rest with the size and the face that he has now.
    std::string movement(int actionId, bool changed = false) const;
    std::string figureName() const { return "actor_" + std::to_string(figure); }
    /// The figure of this hero: neighbours of one rank have different ones.
    std::string figureOf(int heroId, int seat) const;
};

/// By avatar. Throws with the line that is not understood.
std::map<int, ActorConfig> readFighters(std::string_view text);
