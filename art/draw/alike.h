// What players collect is known by its outline, at the size of an icon and without colour: this finds what is not.
#pragma once
#include "art/draw/plan.h"

namespace art {

enum class Collected { heroes, things };

struct Likeness {
    std::string one, other;  // recipes' names
    double apart = 0;        // share of both outlines that only one of them covers
};

/// Every pair with four or five stars, the most alike first.
std::vector<Likeness> likenesses(const std::vector<Picture>& plan, Collected kind);

}  // namespace art
