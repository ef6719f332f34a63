// Actors: shadow puppets with all their movements.
#pragma once
#include "art/puppets/motion.h"
#include "art/puppets/puppet.h"

namespace puppets {

/// One movement that an actor needs. The game counts on its length and on the frames with an event.
struct Action {
    std::string name, move;
    int length = 1;
    bool loop = false;
    int blend = 0;
    std::vector<int> events = {};
    int rounds = 1;               // how often it goes through its move
    int blink = 0;                // on this frame the eyes shut for a moment
    std::vector<int> blows = {};  // the frames on which the moves "blows" and "great-blows" strike
    bool changed = false;         // done in the pose "changed", with its size and the other face
};

/// A thing of items.txt's kinds that stands beside an actor.
struct Prop {
    std::string recipe;
    double x = 0, y = 0, size = 90;  // its middle, in points from the actor's feet
    bool behind = false;
    bool spark = false;  // seen only when the actor's pose says so
};

struct ActorLook {
    double width = 150, height = 158, scale = 0.5;  // points to a unit of the figure
    bool mark = false;                              // a red dot over the head, on the bone "point"
    std::string mask = {};                          // how the other face differs
    std::string held = {};                          // a thing in the near hand, in place of a weapon
    std::vector<Prop> props = {};
};

Puppet makeActor(const std::string& recipe, const std::vector<Action>& actions, const Motions& motions, const ActorLook& look);

}  // namespace puppets
