// Effects: light and cut paper that turns, grows, flies and fades, told in a few lines.
#pragma once
#include "art/puppets/puppet.h"

namespace puppets {

struct EffectSize {
    double width = 0, height = 0, ground = 0;  // points; how far its position lies above the lower edge
    int length = 1;
    bool loop = false;     // it ends as it begins
    bool repeats = false;  // it is played again all the same: fights wait for the end of a loop
    double density = 0;    // pixels to a point; 0: as its size asks for
    std::vector<int> events = {};
};

/// Each layer is a line below the effect's own in res/art/puppets, the lowest first.
Puppet makeEffect(const std::string& movement, const EffectSize& size, const std::vector<std::string>& layers);

}  // namespace puppets
