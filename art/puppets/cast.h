// The cast: every figure that the game needs, from the lists in res/art.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "art/puppets/puppet.h"

namespace puppets {

struct Figure {
    std::string path;    // below the output folder, without an ending
    std::string recipe;  // all that it is made from, but for shapes
    std::function<Puppet()> make;
};

/// Throws with file and line where a list is not understood. The functions need no more than loaded shapes.
std::vector<Figure> readCast(const std::string& res);

}  // namespace puppets
