// Heroes are known by their outline, at the size of an icon and without colour: this finds those who are not.
#pragma once
#include "art/draw/plan.h"

namespace art {

struct Likeness {
    std::string one, other;  // recipes' names
    double apart = 0;        // share of both outlines that only one of them covers
};

/// Every pair of heroes with four or five stars, the most alike first.
std::vector<Likeness> likenesses(const std::vector<Picture>& plan);

}  // namespace art
