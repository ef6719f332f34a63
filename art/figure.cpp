#include "art/figure.h"

#include <algorithm>
#include <cmath>

namespace art {
namespace {

bool isWoman(const Recipe& hero) { return hero.text("sex", "man") == "woman"; }

std::string hatOf(const Recipe& hero) { return hero.text("hat", isWoman(hero) ? "bun" : "topknot"); }
std::string weaponOf(const Recipe& hero) { return hero.text("weapon", "sword"); }
/// "yes" is the same again, other words another weapon.
std::string otherWeaponOf(const Recipe& hero)
{
    const std::string other = hero.text("pair", "no");
    return other == "no" ? "none" : other == "yes" ? weaponOf(hero) : other;
}
/// Who has a weapon of his own holds what its card shows, and strikes as with any other of its kind.
std::string heldShape(const Recipe& hero, Part weapon)
{
    const std::string own = hero.text("own", "");
    const bool same = weapon == Part::Weapon || hero.text("pair", "no") == "yes";
    return "weapon/" + (!same ? otherWeaponOf(hero) : own.empty() ? weaponOf(hero) : "own/" + own);
}

double girth(const Recipe& hero)
{
    const std::string build = hero.text("build", isWoman(hero) ? "slim" : "normal");
    return build == "slim" ? 0.86 : build == "strong" ? 1.12 : build == "stout" ? 1.3 : 1;
}

Dyes dyesOf(const Recipe& r, double shade)
{
    const bool woman = isWoman(r);
    const Color skin = r.tint("skin", woman ? "fair" : "skin"), hair = r.tint("hair", "black");
    Dyes d{.slots = {{"skin", skin}, {"hair", hair}, {"cloth", r.tint("cloth", "indigo")}, {"trim", r.tint("trim", "gold")},
               {"metal", r.tint("metal", "steel")}, {"pants", r.tint("pants", "night")}, {"cape", r.tint("cape", "maroon")},
               {"mark", r.tint("mark", "white")}, {"main", r.tint("blade", "steel")}, {"accent", r.tint("tassel", "cinnabar")}},
        .motif = r.text("pattern", "coin"),
        .body = woman        ? "woman"
            : girth(r) > 1.2 ? "stout"
                             : "man",
        .shade = shade,
        .ornament = r.number("ornament", 1)};
    d.slots["lips"] = mix(skin, color("maroon"), 0.5);
    d.slots["strand"] = hair.r > 0.6 ? dim(hair, 0.4) : lit(hair, 0.35);
    return d;
}

void drawFace(cairo_t* cr, const Recipe& r, const Dyes& d)
{
    const bool woman = isWoman(r);
    const std::string hat = hatOf(r), face = r.text("face", woman ? "maid" : "hero");
    const std::string paint = r.text("paint", "none");
    const bool hair = !shapeNumber("hat/" + hat, "bald", 0);
    if (hair) drawShape(cr, "hair/back", d);
    drawShape(cr, "face/" + face, d);
    if (paint == "none") glow(cr, 12, -28, 12, fade(color("cinnabar"), woman ? 0.5 : 0.28));
    else {
        Scope inside(cr);
        traceShape(cr, "face/" + face), cairo_clip(cr);
        drawShape(cr, "paint/" + paint, d);
    }
    drawShape(cr, "eye/" + r.text("eye", woman ? "soft" : face == "brute" ? "round" : face == "sage" ? "calm" : "keen"), d);
    drawShape(cr, "brow/" + r.text("brow", woman ? "thin" : "sword"), d);
    drawShape(cr, "mouth/" + r.text("mouth", woman ? "maid" : hasShape("mouth/" + face) ? face : "hero"), d);
    drawShape(cr, "ear", d);
    if (woman || r.text("ring", "no") == "yes") drawShape(cr, "earring", d);
    if (hair) drawShape(cr, "hair/front", d);
}
void drawBeard(cairo_t* cr, const Recipe& r, const Dyes& d)
{
    if (!isWoman(r)) drawShape(cr, "beard/" + r.text("beard", "none"), d);
}
void drawHat(cairo_t* cr, const Recipe& r, const Dyes& d) { drawShape(cr, "hat/" + hatOf(r), d); }
constexpr auto headPieces = {drawFace, drawBeard, drawHat};

struct Joint {
    double x, y;
};
// The far end of a limb that starts at a joint; 0 hangs down, 90 points forward.
Joint reach(Joint from, double length, double degrees)
{
    const double a = degrees * M_PI / 180;
    return {from.x + length * std::sin(a), from.y + length * std::cos(a)};
}

Pose poseOf(const std::string& shape)
{
    const auto number = [&](const char* key, double usual = 0) { return shapeNumber(shape, key, usual); };
    return {number("torso"), number("head"), number("arm"), number("arm2"), number("off"), number("off2"), number("leg"), number("leg2"),
        number("back"), number("back2"), number("weapon"), number("rise"), number("hands", 2) > 1, number("spread", 34)};
}

}  // namespace

Pose stance(const std::string& name) { return poseOf("stance/" + name); }

Pose ownStance(const Recipe& hero)
{
    const std::string weapon = weaponOf(hero);
    const std::string usual = weapon == "bow"                     ? "shoot"
        : otherWeaponOf(hero) != "none"                           ? "raise"
        : hero.text("dress", "robe") == "gown" || weapon == "fan" ? "court"
                                                                  : "guard";
    return stance(hero.text("pose", usual));
}

double sizeOf(const Recipe& hero) { return hero.number("size", 1); }
bool hasPlume(const Recipe& hero) { return hasShape("behind/" + hatOf(hero)); }

void drawPart(cairo_t* cr, const Recipe& hero, Part part)
{
    const Dyes d = dyesOf(hero, part < Part::NearThigh ? 0.28 : 0);
    const std::string dress = hero.text("dress", "robe");
    const double g = girth(hero);
    auto dressed = [&](const std::string& name, double width) {  // dresses without a piece of their own wear the robe's
        Scope scope(cr);
        cairo_scale(cr, width, 1);
        drawShape(cr, name + (hasShape(name + dress) ? dress : "robe"), d);
    };
    switch (part) {
    case Part::Head:
        for (const auto draw : headPieces) draw(cr, hero, d);
        return;
    case Part::Plume:
        if (hasPlume(hero)) drawShape(cr, "behind/" + hatOf(hero), d);
        return;
    case Part::Weapon:
    case Part::FarWeapon: return drawShape(cr, heldShape(hero, part), d);
    case Part::Torso: {
        drawShape(cr, "back/" + hero.text("back", "none"), d);
        dressed("torso/", g);
        Scope scope(cr);
        cairo_scale(cr, g, 1);
        return drawShape(cr, "collar/" + hero.text("collar", "none"), d);
    }
    case Part::FarUpperArm:
    case Part::NearUpperArm: return dressed("upperarm/", 0.3 + 0.7 * g);
    case Part::FarForearm:
    case Part::NearForearm: return dressed("forearm/", 0.3 + 0.7 * g);
    case Part::FarThigh:
    case Part::NearThigh: return dressed("thigh/", 0.3 + 0.7 * g);
    case Part::FarShank:
    case Part::NearShank: return dressed("shank/", 0.3 + 0.7 * g);
    }
}

std::vector<Placed> placeParts(const Recipe& hero, const Pose& p)
{
    const double g = girth(hero);
    const std::string weapon = weaponOf(hero), other = otherWeaponOf(hero);
    auto onTorso = [&](Joint hip, double x, double y) {
        const double a = p.torso * M_PI / 180;
        return Joint{hip.x + x * std::cos(a) - y * std::sin(a), hip.y + x * std::sin(a) + y * std::cos(a)};
    };
    std::vector<Placed> parts;
    auto put = [&](Part part, Joint at, double degrees) { parts.push_back({part, at.x, at.y, degrees}); };
    // The lowest of feet, hips and shoulders stands on the ground.
    const Joint zero{0, 0};
    const double low = std::max({reach(reach(onTorso(zero, -8 * g, 0), 56, p.nearThigh), 64, p.nearShank).y,
        reach(reach(onTorso(zero, 9 * g, 0), 56, p.farThigh), 64, p.farShank).y, 30 * g, onTorso(zero, 0, -76).y + 30 * g});
    const Joint hip{0, -low - p.rise};
    const Joint nearShoulder = onTorso(hip, -10 * g, -78), farShoulder = onTorso(hip, 16 * g, -78);
    const Joint nearHip = onTorso(hip, -8 * g, 0), farHip = onTorso(hip, 9 * g, 0);
    const Joint nearElbow = reach(nearShoulder, 42, p.nearArm), hand = reach(nearElbow, 42, p.nearFore);
    const bool bow = weapon == "bow";
    const double aim = bow ? 90 + (90 - p.weapon) * 0.1 : p.weapon;  // a bow always faces the enemy

    double farArm = p.farArm, farFore = p.farFore;
    if (p.bothHands && other == "none" && shapeNumber("weapon/" + weapon, "hands", 1) > 1) {
        const Joint grip = reach(hand, bow ? 30 : 44, -aim);  // bend the far arm until its hand meets the shaft or the string
        const double dx = grip.x - farShoulder.x, dy = grip.y - farShoulder.y;
        const double line = std::atan2(dx, dy), bend = std::acos(std::min(std::hypot(dx, dy), 83.0) / 84);
        farArm = (line - bend) * 180 / M_PI, farFore = (line + bend) * 180 / M_PI;
    }
    const Joint farElbow = reach(farShoulder, 42, farArm);
    const bool level = shapeNumber("weapon/" + other, "level", 0) > 0;  // towers and shields do not lean
    if (other != "none") put(Part::FarWeapon, reach(farElbow, 42, farFore), level ? 0 : p.weapon + p.spread);
    put(Part::FarForearm, farElbow, -farFore);
    put(Part::FarUpperArm, farShoulder, -farArm);
    put(Part::FarShank, reach(farHip, 56, p.farThigh), -p.farShank);
    put(Part::FarThigh, farHip, -p.farThigh);
    put(Part::NearShank, reach(nearHip, 56, p.nearThigh), -p.nearShank);
    put(Part::NearThigh, nearHip, -p.nearThigh);
    put(Part::Torso, hip, p.torso);
    for (const Part part : {Part::Plume, Part::Head}) put(part, onTorso(hip, 3, -94), p.head);
    put(Part::Weapon, hand, aim);
    put(Part::NearForearm, nearElbow, -p.nearFore);
    put(Part::NearUpperArm, nearShoulder, -p.nearArm);
    return parts;
}

namespace {

/// In light a beard and a hat cast shades of their own.
void addPieces(std::vector<Drawing>& pieces, const Recipe& hero, const Placed& placed)
{
    const auto add = [&](const Drawing& draw) {
        pieces.push_back([=](cairo_t* cr) {
            Scope scope(cr, placed.x, placed.y, 1, placed.turn);
            draw(cr);
        });
    };
    if (placed.part != Part::Head) return add([&hero, part = placed.part](cairo_t* cr) { drawPart(cr, hero, part); });
    for (const auto draw : headPieces) add([&hero, draw](cairo_t* cr) { draw(cr, hero, dyesOf(hero, 0)); });
}

}  // namespace

void drawFigure(cairo_t* cr, const Recipe& hero, const Pose& pose)
{
    for (const Placed& placed : placeParts(hero, pose)) {
        Scope scope(cr, placed.x, placed.y, 1, placed.turn);
        drawPart(cr, hero, placed.part);
    }
}

void drawFigure(cairo_t* cr, const Recipe& hero, const Pose& pose, const Light& light)
{
    std::vector<Drawing> pieces;
    for (const Placed& placed : placeParts(hero, pose)) addPieces(pieces, hero, placed);
    drawInLight(cr, pieces, light);
}

namespace {

std::string iconOf(const Recipe& hero) { return "icon/" + hero.text("icon", "plain"); }
/// The hero's own word counts before that of his icon.
double iconNumber(const Recipe& hero, const char* key, double usual = 0) { return hero.number(key, shapeNumber(iconOf(hero), key, usual)); }

double middleOf(const Recipe& hero, Part weapon) { return shapeNumber(heldShape(hero, weapon), "middle", 0); }

/// On his back, and not in the hand that reaches for it.
bool isSlung(const Recipe& hero, Part weapon)
{
    return iconNumber(hero, "slung") != 0 && (weapon == Part::FarWeapon || iconNumber(hero, "reach") <= 0);
}

/// A weapon on his back; that of the far hand crosses it.
Placed slung(const Recipe& hero, Part weapon, const Placed& neck)
{
    const double side = weapon == Part::Weapon ? 1 : -1, turn = side * iconNumber(hero, "slung3"), a = turn * M_PI / 180;
    const double middle = middleOf(hero, weapon);
    return {
        weapon, neck.x + side * iconNumber(hero, "slung") + middle * std::sin(a), neck.y + iconNumber(hero, "slung2") - middle * std::cos(a), turn};
}

std::vector<Drawing> upperBody(const Recipe& hero, const std::vector<Placed>& parts, const Placed& neck)
{
    const double reach = iconNumber(hero, "reach");  // without it his hands are empty
    std::vector<Drawing> pieces;
    for (const Part weapon : {Part::FarWeapon, Part::Weapon})
        if (isSlung(hero, weapon)) addPieces(pieces, hero, slung(hero, weapon, neck));
    for (Placed placed : parts) {
        const bool weapon = placed.part == Part::Weapon || placed.part == Part::FarWeapon;
        if ((weapon && (reach <= 0 || isSlung(hero, placed.part))) || (placed.part >= Part::FarThigh && placed.part <= Part::NearShank)) continue;
        if (weapon) {  // long ones are held near their head
            const double down = std::max(0.0, -middleOf(hero, placed.part) - reach), a = placed.turn * M_PI / 180;
            placed.x -= down * std::sin(a), placed.y += down * std::cos(a);
        }
        addPieces(pieces, hero, placed);
    }
    return pieces;
}

}  // namespace

namespace {

/// Where the ground under his hips is in a picture of him, and his scale.
struct Standing {
    double x, y, scale;
};
Standing standingIn(const Recipe& hero, const Pose& pose, double width, double height)
{
    const auto [x, y, wide, high] = extentOf([&](cairo_t* trial) { drawFigure(trial, hero, pose); });
    constexpr double edge = 5, drop = 12;  // room for the paper edge, and for the ink behind him
    const double scale = std::min({height / 416 * sizeOf(hero), (height - edge - drop) / high, (width - edge - drop) / wide});
    const auto within = [&](double wish, double from, double length, double room) {
        return std::max(edge - from * scale, std::min(wish, room - drop - (from + length) * scale));
    };
    return {within(width * 0.46, x, wide, width), within(height * 0.955, y, high, height), scale};
}

}  // namespace

void drawCard(cairo_t* cr, const Recipe& hero, double width, double height)
{
    const Pose pose = ownStance(hero);
    const auto [x, y, scale] = standingIn(hero, pose, width, height);
    Scope place(cr, x, y, scale);
    Light light{.size = 1 / scale};
    if (const double gilt = hero.number("gilt", 0); gilt > 0) light.paper = hex(0xffcf5a), light.veil = fade(color("gold"), gilt);  // a statue
    drawFigure(cr, hero, pose, light);
}

Neck neckInCard(const Recipe& hero, double width, double height)
{
    const Pose pose = ownStance(hero);
    const auto [x, y, scale] = standingIn(hero, pose, width, height);
    const std::vector<Placed> parts = placeParts(hero, pose);
    const Placed& head = *std::ranges::find(parts, Part::Head, &Placed::part);
    return {x + head.x * scale, y + head.y * scale, scale};
}

void drawBust(cairo_t* cr, const Recipe& hero, Light light)
{
    const std::string icon = iconOf(hero);
    const std::vector<Placed> parts = placeParts(hero, poseOf(icon));
    const Placed& neck = *std::ranges::find(parts, Part::Head, &Placed::part);
    const auto head = [&](cairo_t* trial) {
        Scope turned(trial, 0, 0, 1, neck.turn);
        drawPart(trial, hero, Part::Head);
    };
    constexpr double ceiling = 45;  // high hats need room: who wears one is drawn smaller
    const double y = iconNumber(hero, "y", 40), zoom = std::min(iconNumber(hero, "zoom", 0.76), (y + ceiling) / -extentOf(head).y);
    Scope side(cr);
    if (hero.text("faces", "right") == "left") cairo_scale(cr, -1, 1);
    {
        Scope camera(cr, iconNumber(hero, "x"), y, zoom);
        cairo_translate(cr, -neck.x, -neck.y);
        light.size /= zoom;
        drawInLight(cr, upperBody(hero, parts, neck), light);
    }
    drawShape(cr, icon, dyesOf(hero, 0));
}

}  // namespace art
