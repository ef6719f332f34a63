// The pale edge that keeps fighters apart from each other and from the ground.
#pragma once
#include <vector>

#include "art/figure.h"
#include "art/puppets/puppet.h"

namespace puppets {

/// A soft circle about a joint without any edge: there the next piece goes on.
struct Bare {
    double x = 0, y = 0, whole = 0, none = 0;  // y downward; radii up to which nothing and from which everything of the edge is left
};

/// Where a part of the figure meets the others, in its units. The near upper arm lies on the trunk: it has no edge at all.
std::vector<Bare> jointsOf(art::Part part);

/// The drawing on its own edge, in one piece: an edge as a piece of its own would double the time of a frame.
void drawEdged(cairo_t* cr, const std::function<void(cairo_t*)>& draw, const std::vector<Bare>& bare);

}  // namespace puppets
