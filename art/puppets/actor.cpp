#include "art/puppets/actor.h"

#include <algorithm>
#include <cmath>

#include "art/item.h"
#include "art/puppets/edge.h"
#include "art/puppets/skeleton.h"
#include "art/puppets/stroke.h"
#include "art/skin.h"

namespace puppets {
namespace {

using art::Part;

Movement perform(const art::Recipe& hero, const Action& action, const Motions& motions, double scale)
{
    const std::string weapon = hero.text("weapon", "sword");
    Movement made{
        action.name, std::max(action.length, action.events.empty() ? 0 : action.events.back() + 1), action.loop, action.blend, {}, action.events};
    const std::size_t blows = action.move.find("blows");  // "great-blows": those of great skills
    Move move = blows == action.move.npos
        ? motions.move(action.move, weapon)
        : motions.blows(action.move.substr(0, blows), hero.text("moves", weapon), weapon, made.length, action.blows);
    if (action.changed)
        for (Move::Key& key : move.keys) key.stance.mask = 1, key.stance.size *= motions.stance("changed").size;
    made.places.resize(Joints);
    for (int frame = 0; frame <= made.length; ++frame) {
        const int of = made.length / action.rounds;  // the last frame is the end of a round, not the start of the next
        const int within = frame == made.length ? of : frame % of;
        std::vector<Place> places = placesOf(hero, move, within * move.length() / of, action.loop);
        if (action.blink > 0 && frame >= action.blink && frame < action.blink + 4) places[Lids].opacity = 1;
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

Piece thing(const std::string& recipe, double size)
{
    return {[=](cairo_t* cr) {
                art::Scope scope(cr, -size / 2, -size / 2);
                art::drawWhole(cr, art::Recipe(recipe), size, size);
            },
        size / 2 + 4};
}

/// A bone that stays where it is; `opacity` says how much of it is seen in each frame.
void addFixed(
    Puppet& puppet, const Bone& bone, const Piece& piece, double x, double y, const std::function<double(const Movement&, std::size_t)>& opacity)
{
    puppet.pieces[bone.piece] = piece;
    puppet.bones.push_back(bone);
    for (Movement& movement : puppet.movements) {
        std::vector<Place> places;
        for (std::size_t frame = 0; frame <= std::size_t(movement.length); ++frame) {
            const double seen = opacity(movement, frame);
            places.push_back({x, y, 0, 0.6 + 0.4 * seen, 0.6 + 0.4 * seen, seen});
        }
        movement.places.push_back(places);
    }
}

/// On the ground under the hips, wherever they are.
void addShadow(Puppet& puppet, double scale)
{
    const double width = 190 * scale, height = 34 * scale;
    const auto draw = [=](cairo_t* cr) {
        art::Scope scope(cr, -width / 2, -height / 2);
        art::paint(cr, "soft color=ink strength=.75", width, height);
    };
    puppet.pieces["shadow"] = {draw, width / 2 + 2};
    puppet.bones.push_back({"shadow", -1, "shadow", -2});
    for (Movement& movement : puppet.movements) {
        std::vector<Place> places;
        for (const Place& body : movement.places[Body]) places.push_back({body.x, 0, 0, body.scaleX, body.scaleY});
        movement.places.push_back(places);
    }
}

void addThings(Puppet& puppet, const ActorLook& look)
{
    const auto always = [](const Movement&, std::size_t) { return 1.0; };
    const auto sparks = [](const Movement& movement, std::size_t frame) { return movement.places[Spark][frame].opacity; };
    int number = 0;
    for (const Prop& prop : look.props) {
        const std::string name = "prop" + std::to_string(++number);
        addFixed(puppet, {name, -1, name, prop.behind ? -1 : 16}, thing(prop.recipe, prop.size), prop.x, prop.y,
            prop.spark ? std::function<double(const Movement&, std::size_t)>(sparks) : always);
    }
    if (look.mark) {
        const auto dot = [](cairo_t* cr) {
            art::Scope scope(cr, -11, -11);
            art::paint(cr, "dot", 22, 22);
        };
        addFixed(puppet, {"point", -1, "dot", 20}, {dot, 12}, 34, 396 * look.scale, always);
    }
}

}  // namespace

Puppet makeActor(const std::string& recipe, const std::vector<Action>& actions, const Motions& motions, const ActorLook& look)
{
    constexpr auto quiet = "ornament=.6 ";  // at this size bold patterns would hide what he does
    const art::Recipe hero(quiet + recipe);
    const auto but = [&](const std::string& changed) { return art::Recipe(quiet + changed + " " + recipe); };  // the first word on a thing counts
    Puppet puppet{"", look.width, look.height, look.width / 2, 0, 1.2 / look.scale, {}, bonesOf(), {}};
    const auto give = [&](Joint joint, const std::string& piece, const art::Recipe& wearing, Part part, double x = 0, double y = 0) {
        puppet.bones[joint].piece = piece;
        puppet.pieces[piece] = {[=, scale = look.scale](cairo_t* cr) {
                                    art::Scope scope(cr, 0, 0, scale);
                                    cairo_translate(cr, -x, y);
                                    const auto draw = [&](cairo_t* to) { art::drawPart(to, wearing, part); };
                                    part == Part::NearUpperArm ? draw(cr) : drawEdged(cr, draw, jointsOf(part));
                                },
            260 * look.scale};
    };
    // A torso and what hangs from its back are one part of the figure; without one of them the other is left.
    const std::string back = hero.text("back", "none");
    const bool swings = art::shapeNumber("back/" + back, "swings", 0) > 0;
    give(Body, "body", swings ? but("back=none") : hero, Part::Torso);
    if (swings) give(Cape, "cape", but("dress=unseen"), Part::Torso, shoulderX, shoulderY);
    give(Head, "head", hero, Part::Head);
    if (art::hasPlume(hero)) give(Plume, "plume", hero, Part::Plume, plumeX, plumeY);
    give(NearArm, "arm", hero, Part::NearUpperArm), give(NearFore, "fore", hero, Part::NearForearm);
    give(FarArm, "off-arm", hero, Part::FarUpperArm), give(FarFore, "off-fore", hero, Part::FarForearm);
    give(NearThigh, "leg", hero, Part::NearThigh), give(NearShank, "shank", hero, Part::NearShank);
    give(FarThigh, "back-leg", hero, Part::FarThigh), give(FarShank, "back-shank", hero, Part::FarShank);
    if (!look.held.empty()) {
        puppet.bones[Weapon].piece = "weapon";
        puppet.pieces["weapon"] = thing(look.held, 62 * look.scale);
    } else if (hero.text("weapon", "sword") != "none") {
        give(Weapon, "weapon", hero, Part::Weapon);
        if (const std::string pair = hero.text("pair", "no"); pair == "yes") puppet.bones[FarWeapon].piece = "weapon";
        else if (pair != "no") give(FarWeapon, "off-weapon", hero, Part::FarWeapon);
    }

    for (const Action& action : actions) {
        puppet.movements.push_back(perform(hero, action, motions, look.scale));
        unwind(puppet.movements.back());
    }
    const auto seen = [&](Joint face) {
        return std::ranges::any_of(puppet.movements, [face](const Movement& movement) {
            return std::ranges::any_of(movement.places[face], [](const Place& place) { return place.opacity > 0; });
        });
    };
    if (seen(Mask)) give(Mask, "mask", but(look.mask), Part::Head);
    if (seen(Lids)) give(Lids, "lids", but("eye=shut"), Part::Head);
    if (seen(BodyFlash)) puppet.bones[BodyFlash].piece = "body", puppet.bones[HeadFlash].piece = "head";

    addStrokes(puppet, hero, actions, look.scale);
    addShadow(puppet, look.scale);
    addThings(puppet, look);
    return puppet;
}

}  // namespace puppets
