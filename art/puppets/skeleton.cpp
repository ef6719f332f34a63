#include "art/puppets/skeleton.h"

#include <algorithm>
#include <cmath>

namespace puppets {
namespace {

struct Joined {
    const char* name;
    int parent, z;
};
constexpr Joined joined[Joints] = {{"body", -1, 8}, {"cape", Body, 7}, {"head", Body, 10}, {"plume", Head, 9}, {"mask", Body, 11}, {"lids", Body, 11},
    {"arm", Body, 14}, {"fore", NearArm, 13}, {"off-arm", Body, 2}, {"off-fore", FarArm, 1}, {"leg", Body, 6}, {"shank", NearThigh, 5},
    {"back-leg", Body, 4}, {"back-shank", FarThigh, 3}, {"weapon", NearFore, 12}, {"off-weapon", FarFore, 0}, {"spark", -1, 0},
    {"body-flash", Body, 8}, {"head-flash", Head, 11}};

struct Point {
    double x = 0, y = 0;
};
Point turned(Point p, double degrees)  // clockwise, y upward
{
    const double a = degrees * M_PI / 180;
    return {p.x * std::cos(a) + p.y * std::sin(a), p.y * std::cos(a) - p.x * std::sin(a)};
}

/// World places by joint, y upward, turned clockwise.
std::vector<Place> worldOf(const art::Recipe& hero, const Stance& stance)
{
    using art::Part;
    std::vector<Place> world(Joints);
    const auto put = [&](int joint, const art::Placed& part) { world[std::size_t(joint)] = {part.x + stance.forward, -part.y, part.turn}; };
    for (const art::Placed& part : art::placeParts(hero, stance.pose)) switch (part.part) {
        case Part::Torso: put(Body, part); break;
        case Part::Head: put(Head, part), put(Mask, part), put(Lids, part); break;
        case Part::NearUpperArm: put(NearArm, part); break;
        case Part::NearForearm: put(NearFore, part); break;
        case Part::FarUpperArm: put(FarArm, part); break;
        case Part::FarForearm: put(FarFore, part); break;
        case Part::NearThigh: put(NearThigh, part); break;
        case Part::NearShank: put(NearShank, part); break;
        case Part::FarThigh: put(FarThigh, part); break;
        case Part::FarShank: put(FarShank, part); break;
        case Part::Plume: put(Plume, part); break;
        case Part::Weapon: put(Weapon, part); break;
        case Part::FarWeapon: put(FarWeapon, part); break;
        }
    world[Weapon].y += stance.toss;
    return world;
}

Place within(const Place& parent, const Place& child)
{
    const Point at = turned({child.x - parent.x, child.y - parent.y}, -parent.turn);
    return {at.x, at.y, child.turn - parent.turn};
}

/// Bends a leg so that its foot stands where it should: the knee goes forward.
void reach(Point hip, Point foot, double& thigh, double& shank)
{
    constexpr double upper = 56, lower = 64;
    const double dx = foot.x - hip.x, dy = hip.y - foot.y, way = std::min(std::hypot(dx, dy), upper + lower - 0.01);
    const double line = std::atan2(dx, dy), bend = std::acos(std::clamp((upper * upper + way * way - lower * lower) / (2 * upper * way), -1.0, 1.0));
    const Point knee{hip.x + upper * std::sin(line + bend), hip.y - upper * std::cos(line + bend)};
    thigh = (line + bend) * 180 / M_PI;
    shank = std::atan2(foot.x - knee.x, knee.y - foot.y) * 180 / M_PI;
}

Point footOf(const Place& shank)
{
    const Point down = turned({0, -64}, shank.turn);
    return {shank.x + down.x, shank.y + down.y};
}

void plant(const art::Recipe& hero, const Stance& first, Stance& stance)
{
    const std::vector<Place> before = worldOf(hero, first), now = worldOf(hero, stance);
    const double lower = now[Body].y - before[Body].y + stance.sink;
    const auto hip = [&](Joint thigh) { return Point{now[thigh].x, now[thigh].y - lower}; };
    reach(hip(NearThigh), footOf(before[NearShank]), stance.pose.nearThigh, stance.pose.nearShank);
    reach(hip(FarThigh), footOf(before[FarShank]), stance.pose.farThigh, stance.pose.farShank);
}

}  // namespace

std::vector<Bone> bonesOf()
{
    std::vector<Bone> bones;
    for (const Joined& bone : joined) bones.push_back({bone.name, bone.parent, "", bone.z, std::string_view(bone.name).ends_with("flash")});
    return bones;
}

std::vector<Place> placesOf(const art::Recipe& hero, const Move& move, double at, bool loop)
{
    Stance stance = move.stance(at, loop);
    if (move.planted) plant(hero, move.keys.front().stance, stance);
    const std::vector<Place> world = worldOf(hero, stance);
    std::vector<Place> places(Joints);
    for (int joint = 0; joint < Joints; ++joint) {
        const int parent = joined[joint].parent;
        places[std::size_t(joint)] = parent < 0 ? world[std::size_t(joint)] : within(world[std::size_t(parent)], world[std::size_t(joint)]);
    }
    if (stance.hold < 1) {  // on their way to the ground
        const auto drop = [&](Joint weapon, Joint hand, double x) {
            const Place ground = within(world[hand], {stance.forward + x, 8, 88});
            Place& place = places[weapon];
            const double left = 1 - stance.hold;
            place = {place.x + (ground.x - place.x) * left, place.y + (ground.y - place.y) * left, place.turn + (ground.turn - place.turn) * left};
        };
        drop(Weapon, NearFore, -60), drop(FarWeapon, FarFore, 30);
    }
    places[Cape] = {shoulderX, shoulderY, 0};
    places[Plume] = {plumeX, plumeY, 0};
    places[Spark].opacity = std::clamp(stance.spark * 3 - 2, 0.0, 1.0);  // not before its moment
    places[BodyFlash] = places[HeadFlash] = {0, 0, 0, 1, 1, stance.flash};
    if (stance.mask > 0.5) places[HeadFlash].opacity = 0;
    places[Mask].opacity = stance.mask > 0.5 ? 1 : 0;
    places[Lids].opacity = stance.shut > 0.5 && stance.mask <= 0.5 ? 1 : 0;  // the other face does not blink
    places[Body].x *= stance.size, places[Body].y *= stance.size;
    places[Body].scaleX = places[Body].scaleY = stance.size;
    return places;
}

void swing(std::vector<std::vector<Place>>& places, double wind, bool loop)
{
    const int last = int(places[Body].size()) - 1;
    const auto in = [&](int frame) { return std::size_t(loop ? (frame % last + last) % last : std::clamp(frame, 0, last)); };
    const auto shoulder = [&](int frame) {
        const Place& body = places[Body][in(frame)];
        return body.x + turned({shoulderX, shoulderY}, body.turn).x;
    };
    const auto head = [&](int frame) { return places[Body][in(frame)].turn + places[Head][in(frame)].turn; };
    const auto height = [&](int frame) { return places[Body][in(frame)].y; };
    const auto pull = [](const auto& way, int frame) { return std::clamp(way(frame + 1) - 2 * way(frame) + way(frame - 1), -8.0, 8.0); };
    double cape = wind, capeSpeed = 0, plume = head(0), plumeSpeed = 0;
    for (int frame = loop ? -3 * last : 0; frame <= last; ++frame) {  // a loop ends as it begins once all has found its rhythm
        const double flutter = wind * 0.3 * std::sin(frame * 2 * M_PI * std::max(1.0, std::round(last / 18.0)) / last);
        capeSpeed += (wind + flutter - cape) * 0.12 - capeSpeed * 0.3 + pull(shoulder, frame) * 0.9 - pull(height, frame) * 0.8;
        cape += capeSpeed;
        plumeSpeed += (head(frame) - plume) * 0.14 - plumeSpeed * 0.22 - pull(shoulder, frame) * 0.6 + pull(height, frame) * 1.2;
        plume += plumeSpeed;
        if (frame < 0) continue;
        const double body = places[Body][std::size_t(frame)].turn, lying = std::clamp((std::abs(body) - 35) / 30, 0.0, 1.0);
        const double hangs = std::clamp(cape, body - 2, body + 75) - body;         // not through the back
        places[Cape][std::size_t(frame)].turn = hangs * (1 - lying) - 13 * lying;  // spread out under who lies on it
        places[Plume][std::size_t(frame)].turn = std::clamp(plume - head(frame), -16.0, 12.0) * (1 - lying);
    }
}

}  // namespace puppets
