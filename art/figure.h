// Figures: side-view puppets facing right, built from ten limb parts, a head and a weapon.
#pragma once
#include "art/shape.h"

namespace art {

enum class Part { FarUpperArm, FarForearm, FarThigh, FarShank, NearThigh, NearShank, Torso, Head, Weapon, NearUpperArm, NearForearm };

// Angles in degrees, measured in the world, not from the parent limb.
// Limbs: 0 hangs down, 90 points forward. Torso, head, weapon: 0 is upright, 90 points forward.
struct Pose {
    double torso, head, nearArm, nearFore, farArm, farFore, nearThigh, nearShank, farThigh, farShank, weapon;
    double rise = 0;        // height of the lowest point over the ground
    bool bothHands = true;  // the far hand reaches for the shaft of a long weapon
    bool armed = true;      // false: the weapon lies on the ground
};
inline constexpr Pose stand{2, 0, 34, 82, -14, 48, -14, -8, 16, 5, 6};
inline constexpr Pose guard{8, 0, 34, 96, 10, 70, -34, -22, 36, 2, 26};
inline constexpr Pose raise{4, -2, 76, 124, 20, 66, -32, -20, 38, 2, 14};
inline constexpr Pose shoot{2, 0, 74, 92, 0, 0, -34, -22, 36, 2, 86};
inline constexpr Pose run{20, 6, -24, 46, 44, 108, 54, 14, -38, -74, 62, 14};
inline constexpr Pose strike{18, 2, 66, 88, -40, -70, -46, -50, 62, -2, 92};
inline constexpr Pose hit{-20, -34, 62, 84, 84, 130, 26, -10, -14, -44, 58, 0, false};
inline constexpr Pose fall{-86, -82, 56, 100, -112, -84, 70, 22, 104, 76, 0, 0, false, false};

// One part around its own pivot, as the battle animation loads it.
void drawPart(cairo_t* cr, const Recipe& hero, Part part);
// Where the pivot of a part is, from the ground under the hips, and how far the part is turned clockwise.
struct Placed {
    Part part;
    double x, y, turn;
};
// All parts in drawing order. Of two weapons the one in the far hand comes first.
std::vector<Placed> placeParts(const Recipe& hero, const Pose& pose);
// The whole puppet; the origin is the ground under the hips. A standing figure is about 300 units high without hat.
void drawFigure(cairo_t* cr, const Recipe& hero, const Pose& pose = stand);
// Head and shoulders for icons, inside the box -50..50; tall hats run out at the top.
void drawBust(cairo_t* cr, const Recipe& hero);

}  // namespace art
