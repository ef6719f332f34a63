// Figures: side-view puppets facing right, built from ten limb parts, a head and a weapon.
#pragma once
#include "art/light.h"
#include "art/shape.h"

namespace art {

enum class Part {
    FarUpperArm,
    FarForearm,
    FarThigh,
    FarShank,
    NearThigh,
    NearShank,
    Torso,
    Plume,  // what hangs from the head behind it: plumes, loose hair
    Head,
    Weapon,
    FarWeapon,
    NearUpperArm,
    NearForearm
};

// Angles in degrees, measured in the world, not from the parent limb.
// Limbs: 0 hangs down, 90 points forward. Torso, head, weapon: 0 is upright, 90 points forward.
struct Pose {
    double torso, head, nearArm, nearFore, farArm, farFore, nearThigh, nearShank, farThigh, farShank, weapon;
    double rise = 0;        // height of the lowest point over the ground
    bool bothHands = true;  // the far hand reaches for the shaft of a long weapon
    double spread = 34;     // from one of two weapons to the other
};
inline constexpr Pose stand{2, 0, 34, 82, -14, 48, -14, -8, 16, 5, 6};
/// From the shapes: "stance/guard torso=8 arm=34,96 ..", in the words of the puppets' poses.
Pose stance(const std::string& name);

Pose ownStance(const Recipe& hero);  // that of his card

double sizeOf(const Recipe& hero);  // beside others: 1 for most
bool hasPlume(const Recipe& hero);
// One part around its own pivot, as the battle animation loads it.
void drawPart(cairo_t* cr, const Recipe& hero, Part part);
// Where the pivot of a part is, from the ground under the hips, and how far the part is turned clockwise.
struct Placed {
    Part part;
    double x, y, turn;
};
// All parts in drawing order.
std::vector<Placed> placeParts(const Recipe& hero, const Pose& pose);
// The whole puppet; the origin is the ground under the hips. A standing figure is about 300 units high without hat.
void drawFigure(cairo_t* cr, const Recipe& hero, const Pose& pose = stand);
// The same for who is shown large.
void drawFigure(cairo_t* cr, const Recipe& hero, const Pose& pose, const Light& light);
// The whole puppet in a stance of its own, with its feet near the lower edge; nothing leaves the box.
void drawCard(cairo_t* cr, const Recipe& hero, double width, double height);
// Where his neck is in that picture, and how large he is in it: who shows a part of it cuts it there.
struct Neck {
    double x, y, scale;
};
Neck neckInCard(const Recipe& hero, double width, double height);
// Head, shoulders and what he is known by, inside the box -50..50.
void drawBust(cairo_t* cr, const Recipe& hero, Light light = {.far = 8});

}  // namespace art
