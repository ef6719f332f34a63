#include "art/map.h"

#include <cmath>

#include "art/country.h"
#include "art/interface.h"
#include "art/label.h"

namespace art {
namespace {

/// A map while it is painted, piece by piece.
struct Map : Country {
    const Recipe& recipe;
    std::vector<Point> stops, way;  // the road comes in from the left
    Waters waters;
    std::vector<Point> taken;  // where something stands already
};

Dyes buildingDyes(Color roof)
{
    return {.slots = {{"stone", hex(0xcbbfae)}, {"wood", hex(0x8c4a33)}, {"roof", roof}, {"light", hex(0xffdf90)}, {"cloth", color("gold")}}};
}

double distance(const std::vector<Point>& points, double x, double y)
{
    double least = 1e9;
    for (const Point& p : points) least = std::min(least, std::hypot(x - p.x, (y - p.y) * 1.3));  // seen from above at a slant
    return least;
}

/// How far a place is from a line from point to point.
double distanceFrom(const std::vector<Point>& way, double x, double y)
{
    double least = 1e9;
    for (std::size_t i = 0; i + 1 < way.size(); ++i) {
        const Point &a = way[i], &b = way[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y, t = std::clamp(((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy), 0.0, 1.0);
        least = std::min(least, std::hypot(x - a.x - dx * t, y - a.y - dy * t));
    }
    return least;
}

// What a line of a map may begin with.

void sky(Map& m, const Recipe& line)
{
    const double horizon = line.number("to", 150);
    wash(m.cr, horizon, m.h, {m.land.low, m.land.ground, m.land.ground, dim(m.land.ground, 0.1)}), cairo_paint(m.cr);
    wash(m.cr, 0, horizon, {m.land.high, m.land.low}), cairo_rectangle(m.cr, 0, -m.h, m.w, m.h + horizon), cairo_fill(m.cr);
    for (const Point& at : line.points("disc")) {
        const double r = line.number("r", 34);
        glow(m.cr, at.x, at.y, r * 4, fade(m.land.disc, 0.5)), disc(m.cr, at.x, at.y, r), flat(m.cr, m.land.disc);
    }
    for (int i = 0; i < 16; ++i) {  // old paper is not even
        const double x = m.rnd(0, m.w), y = m.rnd(m.h * 0.3, m.h), r = m.rnd(90, 220);
        Scope stain(m.cr, x, y);
        cairo_scale(m.cr, 1, 0.5), glow(m.cr, 0, 0, r, fade(i % 2 ? m.shone(m.land.ground, 0.5) : m.land.hill, 0.22));
    }
}

void range(Map& m, const Recipe& line)
{
    paintRange(m,
        {line.number("from", -40), line.number("to", m.w + 40), line.number("foot", 164), line.number("size", 1), line.number("high", 1),
            line.number("wave", 10), line.number("pines", 1) > 0});
}

void mist(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) paintMist(m, at.x, at.y, line.number("wide", 420));
}

void swells(Map& m, const Recipe& line) { paintSwells(m, int(line.number("n", 45)), line.number("from", 170), m.h + 10); }

void river(Map& m, const Recipe& line) { m.waters.add({line.points("way"), line.number("source", 5), line.number("mouth", 56)}); }
void lake(Map& m, const Recipe& line) { m.waters.addLake(line.points("shore")); }
void water(Map& m, const Recipe&) { m.waters.paint(m); }

void wood(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at"))
        paintWood(m, {at.x, at.y, line.number("wide", 200), int(line.number("rows", 3)), line.number("bloom", 0.05)}), m.taken.push_back(at);
}

template <auto paint> void each(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) paint(m, at.x, at.y, line.number("size", 1) * m.size(at.y)), m.taken.push_back(at);
}
void hamlet(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) paintHamlet(m, at.x, at.y, int(line.number("houses", 3))), m.taken.push_back(at);
}
void fields(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) paintFields(m, at.x, at.y, int(line.number("plots", 8))), m.taken.push_back(at);
}
void isle(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) paintIsle(m, at.x, at.y, line.number("wide", 90));
}

/// True where nothing has been put yet, that far from everything else, and neither water nor a portrait with its name comes in the way.
bool isFree(const Map& m, double x, double y, double apart)
{
    const auto wet = [&](double dx, double dy) { return m.waters.holds(m.cr, x + dx, y + dy); };
    const bool named = std::ranges::any_of(m.stops, [&](const Point& p) { return std::abs(x - p.x) < 118 && y > p.y - 170 && y < p.y + 66; });
    const double aside = std::min(70.0, apart * 0.6);
    return !named && distance(m.taken, x, y) > apart && distanceFrom(m.way, x, y) > 46 + apart * 0.12 && !wet(0, 12) && !wet(0, -34) &&
        !wet(aside, 0) && !wet(-aside, 0);
}

/// Fills the calm country: groups first, then single trees between them.
void scatter(Map& m, const Recipe& line)
{
    const double woods = line.number("woods", 3), hamlets = line.number("hamlets", 1), plots = line.number("fields", 1);
    const double bloom = line.number("bloom", 0.06), top = line.number("from", 215);
    struct Group {
        double x, y, wide;
    };
    std::vector<Group> groups;
    for (int i = 0; i < 1000; ++i) {
        const double x = m.rnd(-20, m.w + 20), y = m.rnd(top, m.h + 20), wide = m.rnd(110, 210);
        const bool large = i < 600;
        if (!isFree(m, x, y, large ? 165 : 62)) continue;
        groups.push_back({x, y, large ? wide : wide * 0.2}), m.taken.push_back({x, y, false});
    }
    std::ranges::sort(groups, {}, &Group::y);
    for (const Group& g : groups) {
        const double kind = m.rnd(0, woods + hamlets + plots);
        if (g.wide < 60 && g.wide > 32) paintPine(m, g.x, g.y, m.size(g.y) * 0.8);
        else if (g.wide < 60) paintWood(m, {g.x, g.y, g.wide * m.size(g.y), 2, bloom});
        else if (kind < woods) paintWood(m, {g.x, g.y, g.wide * m.size(g.y), 3 + int(g.wide) % 2, bloom});
        else if (kind < woods + hamlets) paintHamlet(m, g.x, g.y, 2 + int(g.wide) % 3);
        else paintFields(m, g.x, g.y, 12);
    }
}

/// Small shapes of paper that tell of the story.
void sight(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) {
        Scope place(m.cr, at.x, at.y, line.number("size", 1) * m.size(at.y));
        {
            Scope ground(m.cr);
            cairo_scale(m.cr, 1, 0.2), glow(m.cr, 0, 0, 42, fade(dim(m.land.ground, 0.6), 0.5));
        }
        drawShape(m.cr, "sight/" + line.text("is", ""), {});
    }
}

void road(Map& m, const Recipe&) { paintRoad(m.cr, m.way, m.waters); }
void post(Map& m, const Recipe& line) { paintPostRoad(m.cr, line.points("way"), m.waters); }
void march(Map& m, const Recipe& line) { paintMarch(m.cr, line.points("at"), m.waters); }
void provinces(Map& m, const Recipe& line) { paintProvinces(m, line.points("at")); }

void landmark(Map& m, const Recipe& line)
{
    const Point at = line.points("at").at(0);
    const double size = line.number("size", 1);
    {
        Scope ground(m.cr, at.x, at.y);
        cairo_scale(m.cr, 1, 0.17), glow(m.cr, 0, 0, 175 * size, fade(ink, 0.4));
    }
    Scope place(m.cr, at.x, at.y, size);
    Dyes dyes = buildingDyes(color(line.text("roof", "maroon")));
    dyes.slots["earth"] = mix(m.land.hill, hex(0x9a7a58), 0.5), dyes.slots["leaf"] = mix(m.land.wood, m.land.leaf, 0.3);
    drawShape(m.cr, "place/" + line.text("is", m.recipe.text("landmark", "fort")), dyes);
}

void title(Map& m, const Recipe& line)
{
    const Point at = line.points("at").at(0);
    const Color brush = fade(ink, 0.6);
    labelDown(m.cr, {kai, line.number("size", 26), brush, brush, brush, 0, 0.4}, line.text("text", ""), at.x, at.y);
}

void geese(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at"))
        for (int i = 0; i < 7; ++i) {
            const double back = (i + 1) / 2 * 15.0, side = i % 2 ? -1 : 1, wing = m.rnd(3.4, 5);
            Scope bird(m.cr, at.x - back, at.y + side * back * 0.42 - back * 0.1);
            cairo_move_to(m.cr, -wing * 1.5, -wing), cairo_curve_to(m.cr, -wing, -wing, -1, -1, 0, 0);
            cairo_curve_to(m.cr, 1, -1, wing, -wing * 0.8, wing * 1.5, -wing * 0.7), outline(m.cr, fade(ink, 0.5), 1.5);
        }
}

void compass(Map& m, const Recipe& line)
{
    const Point at = line.points("at").at(0);
    Scope place(m.cr, at.x, at.y);
    disc(m.cr, 0, 0, 32), set(m.cr, fade(hex(0xf7e6bf), 0.75)), cairo_fill_preserve(m.cr), outline(m.cr, hex(0x5a4032), 2.4);
    disc(m.cr, 0, 0, 26), outline(m.cr, fade(hex(0x5a4032), 0.6), 1.2);
    for (int i = 0; i < 8; ++i) {
        Scope ray(m.cr, 0, 0, i % 2 ? 0.6 : 1, i * 45);
        fill(m.cr, "0,0! -4.6,-5! 0,-24!", i ? hex(0x5a4032) : color("cinnabar")), fill(m.cr, "0,0! 4.6,-5! 0,-24!", hex(0xb9a07c));
    }
    if (!m.stops.empty()) drawSeal(m.cr, -62, 0, 34, "义");
}

/// Pale ground, where the client puts towns.
void clearings(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) {
        Scope place(m.cr, at.x, at.y);
        cairo_scale(m.cr, 1, 0.36), glow(m.cr, 0, 0, 104, fade(hex(0xfff6da), 0.95)), disc(m.cr, 0, 0, 66), flat(m.cr, fade(hex(0xfff6da), 0.6));
        m.taken.push_back(at);
    }
}

void surf(Map& m, const Recipe& line)
{
    for (const Point& at : line.points("at")) m.waters.paintSwell(m, at.x, at.y, line.number("wide", 300));
}

void grains(Map& m, const Recipe&) { grain(m.cr, 0, -m.h, m.w, m.h * 3, 0.4); }

using Piece = void (*)(Map& m, const Recipe& line);
const std::map<std::string, Piece, std::less<>> pieces = {{"sky", sky}, {"range", range}, {"mist", mist}, {"swells", swells}, {"river", river},
    {"lake", lake}, {"water", water}, {"wood", wood}, {"pines", each<paintPine>}, {"reeds", each<paintReeds>}, {"boats", each<paintBoat>},
    {"isle", isle}, {"hamlet", hamlet}, {"fields", fields}, {"scatter", scatter}, {"sight", sight}, {"road", road}, {"provinces", provinces},
    {"post", post}, {"march", march}, {"clearings", clearings}, {"surf", surf}, {"landmark", landmark}, {"title", title}, {"geese", geese},
    {"compass", compass}, {"grain", grains}};

}  // namespace

void drawMap(cairo_t* cr, const Recipe& map, double w, double h)
{
    constexpr double high = 640;
    const double above = map.number("above", 0), scale = h / (above + high + map.number("below", 0));
    Scope whole(cr, 0, above * scale, scale);
    Map m{{cr, {}, {std::uint32_t(map.number("seed", 1) * 104729)}, w / scale, high}, map, map.points("stops"), {}, {}, {}};
    if (!m.stops.empty()) m.way = m.stops, m.way.insert(m.way.begin(), {-40, m.stops[0].y + 8, false});
    const std::vector<std::string> lines = shapeList("map/" + map.text("pieces", "0"));
    const auto verbOf = [](const std::string& line) { return line.substr(2, line.find(' ', 2) - 2); };
    const auto lent = [&](const std::string& verb) -> std::string {  // by the map that this is a view of: its land and its landmark
        if (map.text("of", "").empty() || (verb != "land" && verb != "landmark")) return "";
        const std::vector<std::string> others = shapeList("map/" + map.text("of", ""));
        const auto line = std::ranges::find(others, verb, verbOf);
        return line == others.end() ? "" : *line;
    };
    for (const std::string& text : lines)  // what comes last has its place from the beginning
        if (const std::string verb = verbOf(text); verb == "march") {
            m.way = Recipe(text).points("at"), m.taken.insert(m.taken.end(), m.way.begin(), m.way.end());
        } else if (verb == "landmark" || verb == "title") {
            const Point at = Recipe(text).points("at").at(0);
            for (double side : {-1.0, 1.0})
                m.taken.push_back(verb == "landmark" ? Point{at.x + side * 70, at.y - 20, false} : Point{at.x, at.y + 28 + side * 30, false});
        }
    for (const std::string& text : lines) {
        const std::string verb = verbOf(text);
        const Recipe line(text + lent(verb));
        if (verb == "land") {
            m.land = landOf(line.kind == verb ? map.text("mood", "dusk") : line.kind);
            m.top = line.number("top", 0), m.foot = line.number("foot", 1);
        }
        if (const auto piece = pieces.find(verb); piece != pieces.end()) piece->second(m, line);
        else if (verb != "land") throw std::runtime_error("unknown piece of country: " + text);
    }
}

/// One of the territory's towns; size 1 is a village, 5 the capital.
void drawTown(cairo_t* cr, const Recipe& town, double w, double h)
{
    const std::string shape = "town/" + town.text("size", "2");
    const Dyes dyes = buildingDyes(lit(town.tint("color", "pine"), 0.1));
    const Extent all = extentOf([&](cairo_t* trial) { drawShape(trial, shape, dyes); });
    const double foot = shapeNumber(shape, "foot", 22);  // its name stands before it
    const double scale = std::min({w / 228, (h - foot) / -all.y, w / 2 / std::max(-all.x, all.x + all.width)});
    Scope place(cr, w / 2, h - foot, scale);
    {
        Scope ground(cr);
        cairo_scale(cr, 1, 0.16), glow(cr, 0, 0, 100, fade(ink, 0.4));
    }
    drawShape(cr, shape, dyes);
}

}  // namespace art
