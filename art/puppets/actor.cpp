#include "art/puppets/actor.h"

#include <algorithm>

#include "art/puppets/skeleton.h"
#include "art/skin.h"

namespace puppets {
namespace {

using art::Part;

Movement perform(const art::Recipe& hero, const Action& action, const Motions& motions, double scale)
{
    const std::string weapon = hero.text("weapon", "sword");
    Movement made{
        action.name, std::max(action.length, action.events.empty() ? 0 : action.events.back() + 1), action.loop, action.blend, {}, action.events};
    const Move move = action.move == "blows" ? motions.blows(weapon, made.length, action.events) : motions.move(action.move, weapon);
    made.places.resize(Joints);
    for (int frame = 0; frame <= made.length; ++frame) {
        const std::vector<Place> places = placesOf(hero, move, frame * move.length() / made.length, action.loop);
        for (std::size_t joint = 0; joint < Joints; ++joint) made.places[joint].push_back(places[joint]);
    }
    swing(made.places, move.wind, action.loop);
    for (auto& bone : made.places)
        for (Place& place : bone) place.x *= scale, place.y *= scale;
    return made;
}

/// Angles that differ by whole turns look alike, but the way between them does not.
void unwind(Movement& movement)
{
    for (auto& bone : movement.places)
        for (std::size_t frame = 1; frame < bone.size(); ++frame) {
            while (bone[frame].turn - bone[frame - 1].turn > 180) bone[frame].turn -= 360;
            while (bone[frame].turn - bone[frame - 1].turn < -180) bone[frame].turn += 360;
        }
}

}  // namespace

Puppet makeActor(const std::string& recipe, const std::vector<Action>& actions, const Motions& motions, const ActorSize& size)
{
    const art::Recipe hero(recipe);
    const auto but = [&](const std::string& changed) { return art::Recipe(changed + " " + recipe); };  // the first word on a thing counts
    Puppet puppet{size.width, size.height, size.width / 2, 0, 1.2 / size.scale, {}, bonesOf(), {}};
    const auto give = [&](Joint joint, const std::string& piece, const art::Recipe& look, Part part, double x = 0, double y = 0) {
        puppet.bones[joint].piece = piece;
        puppet.pieces[piece] = {[=, scale = size.scale](cairo_t* cr) {
                                    art::Scope scope(cr, 0, 0, scale);
                                    cairo_translate(cr, -x, y);
                                    art::drawPart(cr, look, part);
                                },
            260 * size.scale};
    };
    // A torso and what hangs from its back are one part of the figure; without one of them the other is left.
    const std::string back = hero.text("back", "none");
    const bool swings = back == "cape" || back == "ribbon";
    give(Body, "body", swings ? but("back=none") : hero, Part::Torso);
    if (swings) give(Cape, "cape", but("dress=unseen"), Part::Torso, shoulderX, shoulderY);
    give(Head, "head", hero, Part::Head);
    give(NearArm, "arm", hero, Part::NearUpperArm), give(NearFore, "fore", hero, Part::NearForearm);
    give(FarArm, "off-arm", hero, Part::FarUpperArm), give(FarFore, "off-fore", hero, Part::FarForearm);
    give(NearThigh, "leg", hero, Part::NearThigh), give(NearShank, "shank", hero, Part::NearShank);
    give(FarThigh, "back-leg", hero, Part::FarThigh), give(FarShank, "back-shank", hero, Part::FarShank);
    if (hero.text("weapon", "sword") != "none") {
        give(Weapon, "weapon", hero, Part::Weapon);
        if (hero.text("pair", "no") == "yes") puppet.bones[FarWeapon].piece = "weapon";
    }

    for (const Action& action : actions) {
        puppet.movements.push_back(perform(hero, action, motions, size.scale));
        unwind(puppet.movements.back());
    }
    const auto masked = [](const Movement& movement) {
        return std::any_of(movement.places[Mask].begin(), movement.places[Mask].end(), [](const Place& place) { return place.opacity > 0; });
    };
    if (std::any_of(puppet.movements.begin(), puppet.movements.end(), masked))
        give(Mask, "mask", but(size.mask.empty() ? "eye=shut" : size.mask), Part::Head);

    if (size.mark) {
        puppet.pieces["dot"] = {[](cairo_t* cr) {
                                    art::Scope scope(cr, -13, -13);
                                    art::paint(cr, "dot", 26, 26);
                                },
            14};
        puppet.bones.push_back({"point", -1, "dot", 20});
        for (Movement& movement : puppet.movements) movement.places.emplace_back(movement.places[0].size(), Place{14, 345 * size.scale, 0});
    }
    return puppet;
}

}  // namespace puppets
