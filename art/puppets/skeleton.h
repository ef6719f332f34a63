// Skeleton: from a stance to the place of every bone of an actor.
#pragma once
#include "art/puppets/motion.h"
#include "art/puppets/puppet.h"

namespace puppets {

/// The bones in the order of their numbers; parents come first.
enum Joint {
    Body,
    Cape,
    Head,
    Plume,
    Mask,
    Lids,
    NearArm,
    NearFore,
    FarArm,
    FarFore,
    NearThigh,
    NearShank,
    FarThigh,
    FarShank,
    Weapon,
    FarWeapon,
    Spark,
    BodyFlash,
    HeadFlash,
    Joints
};

inline constexpr double shoulderX = -8, shoulderY = 80;  // where a cape hangs, from the hips
inline constexpr double plumeX = -10, plumeY = 92;       // where plumes and loose hair begin, from the neck

std::vector<Bone> bonesOf();

/// Each bone in its parent, at one point to a unit. Planted feet are those of the first key.
std::vector<Place> placesOf(const art::Recipe& hero, const Move& move, double at, bool loop);

/// Lets the cape follow its shoulders and the plume its head, for the places of all bones in every frame.
void swing(std::vector<std::vector<Place>>& places, double wind, bool loop);

}  // namespace puppets
