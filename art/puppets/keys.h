// Keys: the few frames from which all others follow.
#pragma once
#include <vector>

#include "art/puppets/puppet.h"

namespace puppets {

/// The frames that must be written so that everything between them, drawn as straight changes, looks like `places`.
std::vector<int> keysOf(const std::vector<Place>& places);

}  // namespace puppets
