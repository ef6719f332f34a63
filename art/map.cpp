#include "art/map.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "art/scenery.h"

namespace art {
namespace {

std::vector<Point> stopsOf(const Recipe& map)
{
    std::vector<Point> stops;
    std::istringstream words(map.text("stops", ""));
    for (std::string word; std::getline(words, word, ';');) stops.push_back(parsePoints(word).at(0));
    return stops;
}

double distance(const std::vector<Point>& points, double x, double y, double flat = 1)
{
    double least = 1e9;
    for (const Point& p : points) least = std::min(least, std::hypot(x - p.x, (y - p.y) * flat));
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

void hill(cairo_t* cr, int kind, Color c)
{
    static const char* outlines[] = {"-52,8! -30,-22 -20,-34 -8,-14 8,-54 20,-62 34,-24 56,8! 0,14",
        "-46,8! -34,-16 -14,-48 -4,-54 8,-40 18,-20 30,-30 46,8! 0,14",
        "-66,8! -50,-12 -36,-20 -24,-8 -10,-38 0,-44 12,-30 24,-14 38,-24 50,-18 66,8! 0,15"};
    static const char* folds[] = {"20,-58 16,-36 24,-22", "-4,-50 -8,-30 2,-16", "0,-40 -4,-24 4,-12"};
    leather(cr, outlines[kind], c, 2);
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

void acre(cairo_t* cr, Color c)  // a ploughed field
{
    leather(cr, "-44,6! -28,-20! 44,-20! 30,6!", c, 2);
    for (double x : {-26.0, -10.0, 6.0, 22.0}) cairo_move_to(cr, x - 4, 3), cairo_line_to(cr, x + 12, -17);
    outline(cr, fade(ink, 0.3), 2);
}

void pond(cairo_t* cr, Color water)
{
    leather(cr, "-40,-2 -20,-14 14,-12 40,-4 30,8 -6,12 -32,8", water, 2);
    stroke(cr, "-16,-2 -4,-4 8,-2", fade(lamp, 0.7), 2), stroke(cr, "4,5 14,4 22,5", fade(lamp, 0.7), 2);
    for (const char* reed : {"-24,-6 -25,-18 -24,-28", "-18,-4 -17,-16 -18,-24", "24,-4 25,-14 24,-24"}) stroke(cr, reed, color("pine"), 3);
}

/// What grows and stands in a country, in percent; what is left are hills.
struct Country {
    int trees, cottages, acres, ponds;
};
const std::map<std::string, Country, std::less<>> countries = {
    {"forest", {66, 4, 0, 4}}, {"pass", {22, 2, 0, 0}}, {"marsh", {30, 6, 4, 26}}, {"village", {34, 14, 24, 2}}, {"palace", {30, 20, 14, 0}}};

}  // namespace

void drawMap(cairo_t* cr, const Recipe& map, double w, double h)
{
    const Mood& m = moodOf(map);
    Random rnd{std::uint32_t(map.number("seed", 1) * 104729)};
    const std::vector<Point> stops = stopsOf(map), road = along(stops);
    const double u = h / 640, seed = map.number("seed", 1);
    const auto known = countries.find(map.kind);
    const Country& land = known == countries.end() ? countries.at("pass") : known->second;
    Scope scope(cr);
    cairo_rectangle(cr, 0, 0, w, h), cairo_clip(cr);
    const Color ground = mix(m.ground, hex(0xf1dcae), 0.68);
    wash(cr, 0, h, {lit(ground, 0.3), ground, dim(ground, 0.1)}), cairo_paint(cr);

    std::vector<Point> river;  // from the top to the foot, across the road
    const double source = w * rnd(0.45, 0.85), lean = w * rnd(-0.35, 0.1);
    for (int i = 0; i <= 6; ++i) river.push_back({source + lean * i / 6 + rnd(-70, 70) * u, h * (i - 0.3) / 5.4, false});
    const Color water = mix(color("teal"), m.mist, 0.35);
    for (auto [width, c] : {std::pair{64.0, fade(ink, 0.35)}, {59.0, water}, {40.0, mix(water, m.mist, 0.2)}, {3.0, fade(lamp, 0.7)}})
        spline(cr, river, false), outline(cr, c, width * u);
    const std::vector<Point> banks = along(river);

    if (stops.size() > 1)
        for (auto [width, c] : {std::pair{30.0, fade(ink, 0.12)}, {24.0, lit(ground, 0.55)}})
            spline(cr, stops, false), outline(cr, c, width * u);  // the road, trodden pale

    for (double y = 0.1; y < 1.05; y += 0.085)  // hills and trees row by row, so that near ones cover far ones
        for (double x = rnd(0, 0.05); x < 1.02; x += rnd(0.035, 0.07)) {
            const double px = x * w, py = y * h;
            if (distance(stops, px, py - 16 * u, 1.1) < 92 * u || distance(road, px, py - 14 * u) < 50 * u || distance(banks, px, py) < 84 * u)
                continue;
            const double size = rnd(0.78, 1.12), tone = rnd(0.05, 0.4);
            // Woods, villages and ranges lie together, not scattered evenly.
            double kind = 50 + 34 * std::sin(px / u * 0.011 + seed) + 26 * std::sin(py / u * 0.017 + px / u * 0.006 + seed * 2) + rnd(-14, 14);
            Scope place(cr, px, py, u * size);
            if ((kind -= land.trees) < 0) tree(cr, mix(color(tone > 0.2 ? "pine" : "jade"), m.near, 0.2));
            else if ((kind -= land.cottages) < 0) cottage(cr, mix(color(tone > 0.2 ? "maroon" : "night"), m.near, 0.15));
            else if ((kind -= land.acres) < 0) acre(cr, mix(color(tone > 0.2 ? "moss" : "ochre"), ground, 0.3));
            else if ((kind -= land.ponds) < 0) pond(cr, water);
            else hill(cr, int(tone * 100) % 3, mix(m.far, m.near, tone));
        }
    for (const Point& p : stops) {  // clearings: the client puts flags and portraits there
        Scope place(cr, p.x, p.y, u);
        cairo_scale(cr, 1, 0.5);
        glow(cr, 0, 0, 74, fade(lamp, 0.9));
        disc(cr, 0, 0, 40), set(cr, fade(color("paper"), 0.95)), cairo_fill_preserve(cr), outline(cr, fade(ink, 0.55), 3);
        disc(cr, 0, 0, 31), outline(cr, fade(color("cinnabar"), 0.6), 3);
    }
    for (int i = 0; i < 7; ++i) {  // clouds over the edges of the sheet
        const double x = w * (i + rnd(0, 0.6)) / 6.5, size = rnd(0.9, 1.5) * u;
        cloud(cr, x, i % 2 ? h - 6 * u : 14 * u, size, fade(hex(0xfbf0d4), 0.9));
    }
    grain(cr, 0, 0, w, h, 0.45);
}

}  // namespace art
