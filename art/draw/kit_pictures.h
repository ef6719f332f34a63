// The pictures that the kit and the layouts name.
#pragma once
#include "art/draw/plan.h"

namespace art {

/// Nothing where there is no kit yet.
std::vector<Picture> kitPictures(const std::string& layouts);

}  // namespace art
