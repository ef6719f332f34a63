// Plays an attack on its fighter: the actions of a group one after another, each where the group says.
#pragma once
#include <functional>
#include <string>

#include "modules/fight1/Actor.h"

class ActionGroupController {
public:
    struct Events {
        std::function<void(const FrameHitEvent&)> hit;  // missing for who only heals, like the next
        std::function<void(const FrameNewEffectEvent&)> effect;
        std::function<void()> complete;  // he stands on his seat again
    };

    /// The sound is heard when he first arrives where he strikes; its blow with his first one.
    ActionGroupController(Battle& battle, Actor& actor, const ActorActionGroup& group, stage::Vec2 strikePoint, std::string sound, Events events);
    void play();

private:
    void begin(const ActorAction& step);
    void arrived();
    void frame(int frame);
    void loopEnded();

    Battle& battle_;
    Actor& actor_;
    const ActorActionGroup& group_;
    const stage::Vec2 strikePoint_;
    std::string sound_;
    const Events events_;
    std::size_t next_ = 0;
    const ActionConfig* action_ = nullptr;  // under way
    bool arrived_ = false;
};
