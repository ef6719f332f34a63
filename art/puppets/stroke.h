// The stroke that a blow leaves in the air: a crescent for a swing, a spindle for a thrust.
#pragma once
#include "art/puppets/actor.h"

namespace puppets {

/// Drawn along the way of the weapon's tip. It stands in the air and does not follow the weapon; bows and stones leave none.
void addStrokes(Puppet& puppet, const art::Recipe& hero, const std::vector<Action>& actions, double scale);

}  // namespace puppets
