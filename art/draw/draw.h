// Drawing a whole plan: in parallel, and only what changed.
#pragma once
#include "art/draw/plan.h"
#include "art/paint.h"

namespace art {

/// One picture at its density. Throws if the recipe is unknown.
void drawPicture(const Canvas& canvas, const Picture& picture);

struct Drawn {
    int drawn = 0, kept = 0, removed = 0, failed = 0;
};
/// Writes below `folder`, and takes away what an earlier plan wrote there and this one does not name. Faults go to stderr.
Drawn drawAll(const Plan& plan, const std::string& folder);

}  // namespace art
