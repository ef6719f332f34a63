#include "art/puppets/stroke.h"

#include <array>
#include <cmath>
#include <set>

#include "art/puppets/skeleton.h"

namespace puppets {
namespace {

using art::Color;

constexpr double drawn = 50;  // points; strokes are soft enough to be drawn half as large as they are seen
constexpr double crescent = 143;

/// From the outside to the middle, and how much of the stroke's width each covers.
struct Layer {
    Color color;
    double from, to;
};
using Layers = std::array<Layer, 3>;

Layers layersOf(const art::Recipe& hero)
{
    const Color outside = art::mix(hero.tint("tassel", "cinnabar"), art::color("orange"), 1.0 / 3);
    return {{{outside, 0, 1}, {art::hex(0xffd873), 0.1, 0.84}, {art::hex(0xfffbea), 0.2, 0.58}}};
}

/// How wide a stroke is at this share of its length: it has a sharp head and a long tail.
double widthAt(double share, double thickest)
{
    return share < thickest ? std::sin(share / thickest * M_PI / 2) : std::pow((1 - share) / (1 - thickest), 0.8);
}

struct Wear {
    double length = 1, width = 1;
};
constexpr Wear whole{}, worn{0.58, 0.67};

/// An arc that narrows to both ends; `share` 0 is at the weapon, the tail lies behind it.
void arc(cairo_t* cr, double radius, double width, double from, double to, Color c)
{
    constexpr int steps = 40;
    const auto at = [&](int i, double inward) {
        const double share = double(i) / steps, angle = -(from + (to - from) * share) * crescent * M_PI / 180;
        const double r = radius - inward * width * widthAt(share, 0.2);
        cairo_line_to(cr, r * std::sin(angle), -r * std::cos(angle));
    };
    for (int i = 0; i <= steps; ++i) at(i, 0);
    for (int i = steps; i >= 0; --i) at(i, 1);
    cairo_close_path(cr), art::flat(cr, c);
}

void drawCrescent(cairo_t* cr, const Layers& layers, const Wear& wear)
{
    const double width = drawn / 3 * wear.width;
    constexpr int steps = 48;
    for (const Layer& layer : layers) {
        const auto at = [&](int i, double inward) {
            const double share = double(i) / steps, angle = -share * wear.length * crescent * M_PI / 180;
            const double r = drawn - inward * width * widthAt(share, 0.2);
            cairo_line_to(cr, r * std::sin(angle), -r * std::cos(angle));
        };
        for (int i = 0; i <= steps; ++i) at(i, layer.from);
        for (int i = steps; i >= 0; --i) at(i, layer.to);
        cairo_close_path(cr), art::flat(cr, layer.color);
    }
    const Color hair = art::fade(layers[1].color, 0.85);
    arc(cr, drawn * 1.07, 1, 0.12, 0.7 * wear.length, hair), arc(cr, drawn * 0.62, 1, 0.25, 0.85 * wear.length, hair);
}

/// Its point is at 0,0 and looks up.
void drawSpindle(cairo_t* cr, const Layers& layers, const Wear& wear)
{
    constexpr double half = 5;
    const double length = drawn * wear.length;
    const auto lens = [cr](double x, double top, double foot, double wide, Color c) {
        cairo_move_to(cr, x, top);
        cairo_curve_to(cr, x + wide, top + (foot - top) * 0.2, x + wide * 0.9, top + (foot - top) * 0.5, x, foot);
        cairo_curve_to(cr, x - wide * 0.9, top + (foot - top) * 0.5, x - wide, top + (foot - top) * 0.2, x, top);
        art::flat(cr, c);
    };
    for (const Layer& layer : layers)
        lens(0, length * layer.from * 0.4, length * (1 - layer.from * 0.6), half * wear.width * (1.3 - layer.from * 4), layer.color);
    const Color hair = art::fade(layers[1].color, 0.85);
    lens(half * 1.5, length * 0.2, length * 0.8, 0.7, hair), lens(-half * 1.6, length * 0.35, length * 1.05, 0.7, hair);
}

struct Aim {
    double x = 0, y = 0, turn = 0, size = 1;
    Aim carried(const Place& place) const
    {
        const double a = turn * M_PI / 180;
        return {x + size * (place.x * std::cos(a) + place.y * std::sin(a)), y + size * (place.y * std::cos(a) - place.x * std::sin(a)),
            turn + place.turn, size * place.scaleX};
    }
};

Aim aimOf(const Movement& movement, std::initializer_list<Joint> joints, int frame)
{
    Aim aim;
    for (const Joint joint : joints) aim = aim.carried(movement.places[joint][std::size_t(frame)]);
    return aim;
}

enum Kind { Crescent, WornCrescent, Spindle, WornSpindle, Kinds };
constexpr std::array<const char*, Kinds> names{"crescent", "worn-crescent", "spindle", "worn-spindle"};

/// One bone through a movement: seen only in frames that were set, and waiting at the next place in those before them.
class Track {
public:
    explicit Track(int length) : places_(std::size_t(length) + 1, Place{0, 0, 0, 1, 1, 0}) {}
    void set(int frame, const Place& place)
    {
        if (frame < 0 || frame >= int(places_.size())) return;
        for (int before = frame; before > last_; --before) places_[std::size_t(before)] = place, places_[std::size_t(before)].opacity = 0;
        places_[std::size_t(frame)] = place;
        for (std::size_t after = std::size_t(frame) + 1; after < places_.size(); ++after) places_[after] = place, places_[after].opacity = 0;
        last_ = frame;
    }
    void clear(int frame)
    {
        if (frame < int(places_.size())) places_[std::size_t(frame)].opacity = 0;
    }
    std::vector<Place> places() const { return places_; }

private:
    std::vector<Place> places_;
    int last_ = -1;
};

/// What he strikes with, from his hand to its tip, as if it pointed up.
struct Blade {
    bool fist = false;
    double length = 0;

    Aim aim(const Movement& movement, int frame, bool farHand) const
    {
        if (!fist) return aimOf(movement, {Body, NearArm, NearFore, Weapon}, frame);
        Aim arm = farHand ? aimOf(movement, {Body, FarArm, FarFore}, frame) : aimOf(movement, {Body, NearArm, NearFore}, frame);
        arm.turn += 180;
        return arm;
    }
    /// Who boxes strikes with either hand: with the one that reaches farther.
    bool strikesWithFarHand(const Movement& movement, int frame) const
    {
        const auto reach = [&](bool farHand) { return aim(movement, frame, farHand).carried({0, length}).x; };
        return fist && reach(true) > reach(false);
    }
};

/// The strokes of all blows of a movement. A new one takes the place of what is left of the one before.
std::array<Track, Kinds> strokesOf(const Movement& movement, const Action& action, const Blade& blade, double larger)
{
    Track none(movement.length);
    std::array<Track, Kinds> tracks{none, none, none, none};
    for (const int frame : action.blows) {
        if (frame < 2 || frame > movement.length) continue;
        const bool farHand = blade.strikesWithFarHand(movement, frame);
        const Aim shoulder = aimOf(movement, {Body, farHand ? FarArm : NearArm}, frame), now = blade.aim(movement, frame, farHand);
        const double swing = now.turn - blade.aim(movement, frame - 2, farHand).turn, way = swing < 0 ? -1 : 1;
        const Aim end = now.carried({0, blade.length});
        const bool thrust = std::abs(swing) <= 40;
        const auto put = [&](int after, const Wear& wear, double opacity) {
            const bool isWorn = wear.length < 1;
            for (const Kind kind : {WornCrescent, WornSpindle}) tracks[kind].clear(frame + after);
            Place place;
            if (thrust) {
                constexpr double length = 95;  // half of 190 units
                const double a = now.turn * M_PI / 180, behind = after < 0 ? 30 : 0, size = length * larger / drawn;
                place = {end.x - behind * std::sin(a), end.y - behind * std::cos(a), now.turn, size, size, opacity};
            } else {
                const double dx = end.x - shoulder.x, dy = end.y - shoulder.y, size = std::hypot(dx, dy) * larger / drawn;
                const double head = std::atan2(dx, dy) * 180 / M_PI + way * (after < 0 ? -60 : 5 * after);
                place = {shoulder.x, shoulder.y, head, size * way, size, opacity};
            }
            tracks[thrust ? (isWorn ? WornSpindle : Spindle) : (isWorn ? WornCrescent : Crescent)].set(frame + after, place);
        };
        put(-1, worn, 1), put(0, whole, 1), put(1, whole, 1), put(2, worn, 1), put(3, worn, 0.4);
    }
    return tracks;
}

}  // namespace

void addStrokes(Puppet& puppet, const art::Recipe& hero, const std::vector<Action>& actions, double scale)
{
    static const std::set<std::string> leaveNone = {"bow", "crossbow", "cannon", "stone", "pipa"};
    const std::string weapon = hero.text("weapon", "sword");
    if (leaveNone.contains(weapon)) return;
    constexpr double toTheKnuckles = 58;
    const bool fist = weapon == "none";
    const Blade blade{
        fist, scale * (fist ? toTheKnuckles : -art::extentOf([&](cairo_t* trial) { art::drawPart(trial, hero, art::Part::Weapon); }).y)};
    std::vector<std::array<Track, Kinds>> strokes;
    for (std::size_t i = 0; i < actions.size(); ++i) {
        const bool strikes = actions[i].move.ends_with("blows"), great = actions[i].move.starts_with("great");
        strokes.push_back(strokesOf(puppet.movements[i], strikes ? actions[i] : Action{}, blade, great ? 1.16 : 1));
    }
    for (const Kind kind : {Crescent, WornCrescent, Spindle, WornSpindle}) {
        const auto seen = [kind](const std::array<Track, Kinds>& movement) {
            return std::ranges::any_of(movement[kind].places(), [](const Place& place) { return place.opacity > 0; });
        };
        if (std::ranges::none_of(strokes, seen)) continue;
        const auto draw = [kind, layers = layersOf(hero)](cairo_t* cr) {
            const Wear& wear = kind == WornCrescent || kind == WornSpindle ? worn : whole;
            kind == Crescent || kind == WornCrescent ? drawCrescent(cr, layers, wear) : drawSpindle(cr, layers, wear);
        };
        puppet.pieces[names[kind]] = {draw, drawn * 1.12};
        puppet.bones.push_back({names[kind], -1, names[kind], 15});
        for (std::size_t i = 0; i < strokes.size(); ++i) puppet.movements[i].places.push_back(strokes[i][kind].places());
    }
}

}  // namespace puppets
