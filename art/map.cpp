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
    std::istringstream words(map.text("stops", "200,300;600,400;1000,260;1500,360"));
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

void hill(cairo_t* cr, Color c)
{
    leather(cr, "-52,8! -30,-22 -20,-34 -8,-14 8,-54 20,-62 34,-24 56,8! 0,14", c, 2);
    stroke(cr, "20,-58 16,-36 24,-22", fade(ink, 0.35), 2), stroke(cr, "-20,-30 -24,-14", fade(ink, 0.35), 2);
}

}  // namespace

void drawMap(cairo_t* cr, const Recipe& map, double w, double h)
{
    const Mood& m = moodOf(map);
    Random rnd{std::uint32_t(map.number("seed", 1) * 104729)};
    const std::vector<Point> stops = stopsOf(map), road = along(stops);
    const double u = h / 640;
    Scope scope(cr);
    cairo_rectangle(cr, 0, 0, w, h), cairo_clip(cr);
    const Color land = mix(m.ground, hex(0xf1dcae), 0.68);
    wash(cr, 0, h, {lit(land, 0.3), land, dim(land, 0.1)}), cairo_paint(cr);

    std::vector<Point> river;  // from the top to the foot, across the road
    const double source = w * rnd(0.45, 0.85), lean = w * rnd(-0.35, 0.1);
    for (int i = 0; i <= 6; ++i) river.push_back({source + lean * i / 6 + rnd(-70, 70) * u, h * (i - 0.3) / 5.4, false});
    const Color water = mix(color("teal"), m.mist, 0.35);
    for (auto [width, c] : {std::pair{64.0, fade(ink, 0.35)}, {59.0, water}, {40.0, mix(water, m.mist, 0.2)}, {3.0, fade(lamp, 0.7)}})
        spline(cr, river, false), outline(cr, c, width * u);
    const std::vector<Point> banks = along(river);

    for (auto [width, c] : {std::pair{30.0, fade(ink, 0.12)}, {24.0, lit(land, 0.55)}})
        spline(cr, stops, false), outline(cr, c, width * u);  // the road, trodden pale

    for (double y = 0.1; y < 1.05; y += 0.085)  // hills and trees row by row, so that near ones cover far ones
        for (double x = rnd(0, 0.05); x < 1.02; x += rnd(0.035, 0.07)) {
            const double px = x * w, py = y * h;
            if (distance(stops, px, py - 16 * u, 1.1) < 92 * u || distance(road, px, py - 14 * u) < 50 * u || distance(banks, px, py) < 84 * u)
                continue;
            Scope place(cr, px, py, u * rnd(0.75, 1.1));
            const double kind = rnd(0, 1);
            if (kind < 0.34) pine(cr, 0, 0, 0.42, mix(color("pine"), m.near, 0.3));
            else if (kind < 0.41) tower(cr, 0, 6, 0.6, 1, mix(color("maroon"), m.near, 0.3), m.lights);
            else hill(cr, mix(m.far, m.near, rnd(0.05, 0.4)));
        }
    for (const Point& p : stops) {  // clearings: the client puts flags and portraits there
        Scope place(cr, p.x, p.y, u);
        cairo_scale(cr, 1, 0.5);
        glow(cr, 0, 0, 74, fade(lamp, 0.9));
        disc(cr, 0, 0, 40), set(cr, fade(color("paper"), 0.95)), cairo_fill_preserve(cr), outline(cr, fade(ink, 0.55), 3);
        disc(cr, 0, 0, 31), outline(cr, fade(color("cinnabar"), 0.6), 3);
    }
    grain(cr, 0, 0, w, h, 0.9);
}

}  // namespace art
