#include "art/map.h"

#include <algorithm>
#include <cmath>

#include "art/landscape.h"
#include "art/scenery.h"

namespace art {
namespace {

double distance(const std::vector<Point>& points, double x, double y)
{
    double least = 1e9;
    for (const Point& p : points) least = std::min(least, std::hypot(x - p.x, (y - p.y) * 1.25));  // seen from above at a slant
    return least;
}

/// Points close to each other along the lines between the given ones.
std::vector<Point> along(const std::vector<Point>& corners)
{
    std::vector<Point> points;
    for (std::size_t i = 0; i + 1 < corners.size(); ++i)
        for (double t = 0; t < 1; t += 0.1)
            points.push_back({corners[i].x + (corners[i + 1].x - corners[i].x) * t, corners[i].y + (corners[i + 1].y - corners[i].y) * t, false});
    if (!corners.empty()) points.push_back(corners.back());
    return points;
}

void hill(cairo_t* cr, int kind, Color c, Color foot)
{
    static const char* outlines[] = {"-52,8! -30,-22 -20,-34 -8,-14 8,-54 20,-62 34,-24 56,8! 0,14",
        "-46,8! -34,-16 -14,-48 -4,-54 8,-40 18,-20 30,-30 46,8! 0,14",
        "-66,8! -50,-12 -36,-20 -24,-8 -10,-38 0,-44 12,-30 24,-14 38,-24 50,-18 66,8! 0,15"};
    static const char* folds[] = {"20,-58 16,-36 24,-22", "-4,-50 -8,-30 2,-16", "0,-40 -4,-24 4,-12"};
    leather(cr, outlines[kind], c, 2);
    spline(cr, parsePoints(outlines[kind]));
    cairo_save(cr), cairo_clip(cr);
    wash(cr, -40, 14, {fade(foot, 0), fade(foot, 0.75)}), cairo_paint(cr);  // mist around its foot
    cairo_restore(cr);
    stroke(cr, folds[kind], fade(ink, 0.35), 2);
}

void tree(cairo_t* cr, Color c)
{
    fill(cr, "-3,6! -2,-16! 2,-16! 3,6!", ink);
    leather(cr, "-16,-10 -20,-22 -10,-34 0,-42 10,-34 20,-22 16,-10 0,-8", c, 2);
    stroke(cr, "-8,-18 -2,-24 4,-18", fade(ink, 0.3), 1.8);
}

void cottage(cairo_t* cr, Color roof)
{
    roundRect(cr, -17, -16, 34, 20, 1), leather(cr, color("paper"), 2);
    roundRect(cr, -4, -9, 8, 13, 1), flat(cr, ink);
    leather(cr, "-28,-12! -30,-17! -12,-30! 12,-30! 30,-17! 28,-12!", roof, 2);
}

void pagoda(cairo_t* cr, Color roof)
{
    for (int floor = 0; floor < 3; ++floor) {
        Scope place(cr, 0, -26 * floor, 1 - 0.18 * floor);
        roundRect(cr, -15, -22, 30, 26, 1), leather(cr, color("paper"), 2);
        roundRect(cr, -4, -14, 8, 14, 1), flat(cr, ink);
        leather(cr, "-32,-16! -14,-32! 14,-32! 32,-16! 0,-20", roof, 2);
    }
}

void acre(cairo_t* cr, Color c)  // a ploughed field
{
    leather(cr, "-44,6! -28,-20! 44,-20! 30,6!", c, 2);
    for (double x : {-26.0, -10.0, 6.0, 22.0}) cairo_move_to(cr, x - 4, 3), cairo_line_to(cr, x + 12, -17);
    outline(cr, fade(ink, 0.3), 2);
}

void lake(cairo_t* cr, Color water)
{
    leather(cr, "-84,-2 -60,-22 -14,-26 20,-16 62,-20 86,-2 66,16 20,12 -16,22 -64,18", water, 2);
    for (const char* ripple : {"-44,-6 -28,-8 -12,-6", "10,0 26,-2 42,0", "-34,8 -22,6 -10,8"}) stroke(cr, ripple, fade(lamp, 0.7), 2);
    for (const char* reed :
        {"-62,-18 -63,-34 -61,-46", "-54,-20 -53,-34 -55,-40", "-70,-14 -72,-26 -70,-34", "58,-18 59,-32 57,-42", "66,-16 67,-28 66,-34"})
        stroke(cr, reed, color("pine"), 3);
}

struct Colors {
    Color far, near, ground, water;
};

/// Things that stand together, around 0,0 and about 100 to each side; those behind come first.
void group(cairo_t* cr, const std::string& kind, const Colors& c, Random& rnd)
{
    const auto at = [&](double x, double y, double size, auto thing) {
        const double aside = rnd(-7, 7);
        Scope place(cr, x + aside, y, size);
        thing();
    };
    const auto woods = [&](std::initializer_list<Point> places) {
        for (const Point& p : places) {
            const double tone = rnd(0, 1), size = rnd(0.95, 1.25);
            at(p.x, p.y, size, [&] { tree(cr, mix(mix(color("jade"), color("pine"), tone), c.near, 0.2)); });
        }
    };
    const auto some = [&](double share) { return rnd(0, 1) < share; };
    if (kind == "hills") {
        const int first = int(rnd(0, 3));
        const double rise = rnd(1, 1.25);
        at(-58, -18, 1.25 * rise, [&] { hill(cr, first, mix(c.far, c.near, 0.1), c.ground); });
        if (some(0.7)) at(52, -22, 1.4 * rise, [&] { hill(cr, (first + 1) % 3, mix(c.far, c.near, 0.2), c.ground); });
        at(0, 14, 1.7 * rise, [&] { hill(cr, (first + 2) % 3, mix(c.far, c.near, 0.42), c.ground); });
        if (some(0.5)) woods({{-72, 26, false}, {-98, 16, false}});
        if (some(0.5)) woods({{84, 22, false}});
    } else if (kind == "wood") {
        woods({{-26, -24, false}, {22, -28, false}});
        if (some(0.6)) woods({{-60, -4, false}});
        woods({{-4, -2, false}, {50, -6, false}});
        if (some(0.6)) woods({{-30, 20, false}, {24, 22, false}});
        if (some(0.3)) woods({{74, 18, false}});
    } else if (kind == "hamlet") {
        if (some(0.6)) at(36, -36, 1.15, [&] { acre(cr, mix(color("moss"), c.ground, 0.3)); });
        if (some(0.25)) at(-44, 0, 1.1, [&] { pagoda(cr, mix(color("maroon"), c.near, 0.15)); });
        else at(-40, -12, 1.35, [&] { cottage(cr, mix(color("night"), c.near, 0.15)); });
        at(36, 6, 1.5, [&] { cottage(cr, mix(color("maroon"), c.near, 0.15)); });
        if (some(0.4)) at(-14, 30, 1.3, [&] { cottage(cr, mix(color("pine"), c.near, 0.15)); });
        else woods({{-78, 10, false}, {-6, 24, false}});
    } else if (kind == "fields") {
        for (const Point& p : {Point{-30, -22, false}, {52, -22, false}, {-52, 12, false}, {32, 12, false}}) {
            const double tone = rnd(0, 1);
            if (some(0.15)) continue;
            Scope place(cr, p.x, p.y, 1.05);
            acre(cr, mix(mix(color("moss"), color("ochre"), tone > 0.5), c.ground, 0.3));
        }
        if (some(0.5)) woods({{-96, 14, false}});
    } else {
        lake(cr, c.water);
    }
}

/// Somebody lives where the road stops: before each stop a house above the road, beside the portraits that the client puts over them.
void dwelling(cairo_t* cr, const std::vector<Point>& stops, std::size_t i, double u, const Colors& c)
{
    const Point &stop = stops[i], before = i ? stops[i - 1] : Point{stop.x - 190 * u, stop.y, false};
    Scope place(cr, (stop.x + before.x) / 2, (stop.y + before.y) / 2 - 24 * u, 1.7 * u);
    i % 3 == 1 ? pagoda(cr, mix(color("maroon"), c.near, 0.15)) : cottage(cr, mix(color(i % 3 ? "night" : "maroon"), c.near, 0.15));
}

/// On a map buildings are things, so the paper landmark gets their dark contour.
void outlinedLandmark(cairo_t* cr, const Recipe& map, const Point& at, double size)
{
    cairo_push_group(cr);
    drawLandmark(cr, map, at.x, at.y, size);
    cairo_pattern_t* picture = cairo_pop_group(cr);
    set(cr, ink);
    for (int i = 0; i < 12; ++i) {
        const double turn = i * M_PI / 6, line = 2.2 * size;
        Scope beside(cr, line * std::cos(turn), line * std::sin(turn));
        cairo_mask(cr, picture);
    }
    cairo_set_source(cr, picture), cairo_paint(cr);
    cairo_pattern_destroy(picture);
}

/// What the country has, the most common first, each twice as often as the next.
const std::map<std::string, std::vector<std::string>, std::less<>> countries = {{"forest", {"wood", "hills", "lake"}}, {"pass", {"hills", "wood"}},
    {"marsh", {"lake", "wood", "hills", "hamlet"}}, {"village", {"hamlet", "fields", "hills", "wood"}},
    {"palace", {"wood", "hamlet", "hills", "fields"}}};

}  // namespace

void drawMap(cairo_t* cr, const Recipe& map, double w, double h)
{
    const Mood& m = moodOf(map);
    Random rnd{std::uint32_t(map.number("seed", 1) * 104729)};
    const std::vector<Point> stops = map.points("stops"), road = along(stops);
    const double u = h / 640, seed = map.number("seed", 1);
    const auto known = countries.find(map.kind);
    const std::vector<std::string>& land = known == countries.end() ? countries.at("pass") : known->second;
    Scope scope(cr);
    cairo_rectangle(cr, 0, 0, w, h), cairo_clip(cr);
    const Color ground = mix(m.ground, hex(0xf1dcae), 0.68);
    wash(cr, 0, h, {lit(ground, 0.3), ground, dim(ground, 0.1)}), cairo_paint(cr);

    std::vector<Point> river;  // from the top to the foot, across the road
    const double source = w * rnd(0.45, 0.85), lean = w * rnd(-0.35, 0.1);
    for (int i = 0; i <= 6; ++i) river.push_back({source + lean * i / 6 + rnd(-70, 70) * u, h * (i - 0.3) / 5.4, false});
    const Color water = mix(color("teal"), m.mist, 0.35);
    for (auto [width, c] : {std::pair{64.0, fade(ink, 0.35)}, {59.0, water}, {38.0, mix(water, m.mist, 0.2)}})
        spline(cr, river, false), outline(cr, c, width * u);
    const std::vector<Point> banks = along(river);
    for (std::size_t i = 3; i < banks.size(); i += 4) {
        Scope place(cr, banks[i].x + rnd(-16, 4) * u, banks[i].y, u);
        stroke(cr, "-12,0 -2,-2 10,0", fade(lamp, 0.7), 2.4);
    }

    if (stops.size() > 1)
        for (auto [width, c] : {std::pair{30.0, fade(ink, 0.12)}, {24.0, lit(ground, 0.55)}})
            spline(cr, stops, false), outline(cr, c, width * u);  // the road, trodden pale

    Point landmark{0, 0, false};  // where there is most room for it
    double room = 0;
    for (int i = 0; i < 300 && !map.text("landmark", "").empty(); ++i) {
        // The client ends the map soon after the last stop.
        const double x = rnd(260 * u, (stops.empty() ? w : stops.back().x) - 140 * u), y = h * rnd(0.48, 0.88);
        const double here = std::min({distance(stops, x, y - 80 * u), distance(road, x, y - 80 * u) * 1.2, distance(banks, x, y - 60 * u)});
        if (here > room) room = here, landmark = {x, y, true};
    }
    std::vector<Point> groups;  // apart from each other, the road and the river: calm paper between them
    for (int i = 0; i < 700; ++i) {
        const double x = w * rnd(-0.01, 1.01), y = h * rnd(0.08, 1.04);
        if (distance(stops, x, y - 12 * u) > 142 * u && distance(road, x, y - 12 * u) > 110 * u && distance(banks, x, y) > 146 * u &&
            distance(groups, x, y) > 168 * u && (!landmark.corner || distance({landmark}, x, y + 60 * u) > 250 * u))
            groups.push_back({x, y, false});
    }
    if (landmark.corner) groups.push_back(landmark);
    std::sort(groups.begin(), groups.end(), [](const Point& a, const Point& b) { return a.y < b.y; });
    const Colors colors{m.far, m.near, ground, water};
    for (const Point& p : groups) {
        if (p.corner) {
            outlinedLandmark(cr, map, p, 1.6 * u);
            continue;
        }
        // Woods, villages and ranges lie together, not scattered evenly.
        const double region = 0.5 + 0.34 * std::sin(p.x / u * 0.009 + seed) + 0.3 * std::sin(p.y / u * 0.012 + p.x / u * 0.005 + seed * 2);
        std::size_t kind = 0;
        for (double left = region + rnd(-0.12, 0.12), share = 0.45; left > share && kind + 1 < land.size(); ++kind) left -= share, share *= 0.62;
        const double size = rnd(0.95, 1.15);
        Scope place(cr, p.x, p.y, u * size);
        if (rnd(0, 1) < 0.5) cairo_scale(cr, -1, 1);
        group(cr, land[kind], colors, rnd);
    }
    for (std::size_t i = 0; i < stops.size(); ++i) dwelling(cr, stops, i, u, colors);
    for (const Point& p : stops) {  // clearings: the client puts flags and portraits there
        Scope place(cr, p.x, p.y, u);
        cairo_scale(cr, 1, 0.5);
        glow(cr, 0, 0, 74, fade(lamp, 0.9));
        disc(cr, 0, 0, 40), set(cr, fade(color("paper"), 0.95)), cairo_fill_preserve(cr), outline(cr, fade(ink, 0.55), 3);
        disc(cr, 0, 0, 31), outline(cr, fade(color("cinnabar"), 0.6), 3);
    }
    for (int i = 0; i < 7; ++i) {  // whole clouds along the edges of the sheet
        const double size = rnd(0.9, 1.5) * u, reach = 132 * size, x = std::clamp(w * (i + rnd(0, 0.6)) / 6.5, reach, w - reach);
        const bool above = i % 2 == 0, hides = std::abs(x - landmark.x) < reach + 200 * u && above == (landmark.y < h * 0.68);
        if (!landmark.corner || !hides) cloud(cr, x, above ? 32 * size : h - 30 * size, size, fade(hex(0xfbf0d4), 0.9));
    }
    grain(cr, 0, 0, w, h, 0.45);
}

}  // namespace art
