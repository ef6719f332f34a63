#include <cmath>
#include <sstream>
#include <stdexcept>

#include "art/country.h"

namespace art {

Land landOf(const std::string& name)
{
    std::map<std::string, std::vector<Color>, std::less<>> dyes;
    for (const std::string& line : shapeList("land/" + name)) {
        std::istringstream words(line);
        std::string what;
        words >> what;
        for (std::string word; words >> word;)
            dyes[what].push_back(word == "none" ? Color{0, 0, 0, 0} : hex(std::uint32_t(std::stoul(word, nullptr, 16))));
    }
    const auto dye = [&](const char* what, std::size_t i = 0) {
        const auto found = dyes.find(what);
        if (found == dyes.end() || i >= found->second.size()) throw std::runtime_error("land " + name + " has no colour " + what);
        return found->second[i];
    };
    return {.high = dye("sky"),
        .low = dye("sky", 1),
        .disc = dye("sky", 2),
        .light = dye("sky", 3),
        .ground = dye("ground"),
        .hill = dye("hill"),
        .crest = dye("crest"),
        .wood = dye("woods"),
        .leaf = dye("woods", 1),
        .bloom = dye("woods", 2),
        .facet = dye("woods", 3),
        .far = dye("water"),
        .near = dye("water", 1),
        .wall = dye("houses"),
        .lamp = dye("houses", 1)};
}

void paintProvinces(Country& c, const std::vector<Point>& towns)
{
    const auto nearest = [&](double x, double y) {
        const double wx = x + 15 * std::sin(y * 0.024 + x * 0.008) + 7 * std::sin(y * 0.07),
                     wy = y + 15 * std::sin(x * 0.021) + 6 * std::sin(x * 0.075);
        return std::ranges::min_element(towns, {}, [&](const Point& p) { return std::hypot(p.x - wx, p.y - wy); });
    };
    const Color dyes[] = {
        hex(0xc3cf8d), hex(0xf0d59a), hex(0xd3d592), hex(0xe9dc9e), hex(0xb9d09a), hex(0xf1dfae), hex(0xcbd89c), hex(0xe6cf8e), hex(0xd9dfa6)};
    for (auto town = towns.begin(); town != towns.end(); ++town) {
        std::vector<Point> border;
        for (int degrees = 0; degrees < 360; degrees += 3) {
            const double dx = std::cos(degrees * M_PI / 180), dy = std::sin(degrees * M_PI / 180);
            double r = 6;
            while (r < 900 && nearest(town->x + dx * r, town->y + dy * r) == town) r += 3;
            border.push_back({town->x + dx * (r + 2), town->y + dy * (r + 2), false});
        }
        const Color dye = mix(c.land.ground, dyes[std::size_t(town - towns.begin()) % std::size(dyes)], 0.8);
        for (double width : {15.0, 8.0}) spline(c.cr, border), outline(c.cr, fade(dim(dye, 0.7), 0.1), width);
        spline(c.cr, border), flat(c.cr, dye);
        Scope inside(c.cr);
        spline(c.cr, border), cairo_clip(c.cr);
        spline(c.cr, border), outline(c.cr, fade(c.shone(dye, 0.8), 0.9), 5);
        glow(c.cr, town->x, town->y, 170, fade(c.shone(dye, 0.7), 0.5));
    }
}

}  // namespace art
