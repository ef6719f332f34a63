#pragma once
#include "stage/geometry.h"

/// The direction from one point to another, counter-clockwise from the x axis.
inline double twoPointToDegree(stage::Vec2 from, stage::Vec2 to) { return std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi; }
