#include <cmath>

#include "art/country.h"

namespace art {
namespace {

/// Dark below, light at the upper left, so that neighbours stand apart without a contour.
void crown(cairo_t* cr, double x, double y, double r, double high, Color c, Color facet)
{
    Scope place(cr, x, y);
    cairo_scale(cr, 1, high);
    disc(cr, 0, 0, r), flat(cr, dim(c, 0.24));
    disc(cr, -r * 0.07, -r * 0.13, r * 0.89), flat(cr, c);
    disc(cr, -r * 0.26, -r * 0.34, r * 0.5), flat(cr, fade(facet, 0.3));
}

void shadow(Country& c, double x, double y, double half, double strength)
{
    Scope ground(c.cr, x, y);
    cairo_scale(c.cr, 1, 0.2), glow(c.cr, 0, 0, half, fade(dim(mix(c.land.ground, c.land.wood, 0.4), 0.45), strength));
}

void house(Country& c, double x, double y, double size, Color roof)
{
    const Color wall = c.seen(c.land.wall, y), tiles = c.seen(roof, y), dark = dim(wall, 0.55);
    Scope place(c.cr, x, y, size);
    fill(c.cr, "-17,0! -17,-15! 8,-15! 8,0!", wall), fill(c.cr, "8,0! 8,-15! 18,-13! 18,-2!", dim(wall, 0.2));
    fill(c.cr, "-8,0! -8,-9! -1,-9! -1,0!", dark);
    const bool lights = c.land.lamp.a > 0;
    fill(c.cr, "1,-5! 1,-10! 6,-10! 6,-5!", lights ? c.land.lamp : mix(wall, dark, 0.6));
    if (lights) glow(c.cr, 3, -7, 15, fade(c.land.lamp, 0.5));
    fill(c.cr, "-23,-12! -18,-17 -13,-28! 7,-28! 11,-18 14,-13!", tiles),
        fill(c.cr, "7,-28! 11,-18 14,-13! 24,-10! 17,-18 13,-26!", dim(tiles, 0.26));
    stroke(c.cr, "-13,-28! 7,-28!", fade(c.shone(tiles, 0.6), 0.8), 1.5);
}

}  // namespace

void paintWood(Country& c, const Wood& wood)
{
    const double size = c.size(wood.y), half = wood.width / 2;
    const Color facet = c.seen(c.land.facet, wood.y);
    shadow(c, wood.x, wood.y + 4 * size, half * 1.12, 0.55);
    for (int row = 0; row < wood.rows; ++row) {
        const double t = wood.rows > 1 ? double(row) / (wood.rows - 1) : 1, back = wood.y - (wood.rows - 1 - row) * 8.5 * size - 9 * size;
        const double bulge = 1 - 0.5 * std::pow(std::abs(t - 0.62) / 0.62, 2), from = c.rnd(0.8, 1) * bulge, to = c.rnd(0.8, 1) * bulge;
        for (double x = -half * from; x < half * to; x += c.rnd(11, 18) * size) {
            const double edge = std::abs(x) / half, dy = (c.rnd(-5, 3) - 7 * (0.5 - edge)) * size, r = c.rnd(9, 15) * (1.08 - 0.25 * edge) * size,
                         high = c.rnd(0.86, 1.3), tone = c.rnd(0, 1);
            const bool blooms = c.rnd(0, 1) < wood.bloom;
            const Color leaf = blooms ? c.land.bloom : mix(c.land.leaf, c.land.wood, std::clamp(tone * 0.75 + t * 0.3, 0.0, 1.0));
            crown(c.cr, wood.x + x, back + dy, r, high, c.seen(leaf, wood.y), facet);
        }
    }
    for (int i = 0; wood.rows > 2 && i < int(wood.width / 110); ++i) {
        const double x = c.rnd(-0.8, 0.8) * half, lower = c.rnd(0, 5);
        paintPine(c, wood.x + x, wood.y + lower * size, size * 0.85);
    }
}

void paintPine(Country& c, double x, double y, double size)
{
    const Color leaf = c.seen(mix(c.land.wood, color("pine"), 0.7), y), bark = c.seen(hex(0x6b3d2c), y), facet = c.seen(c.land.facet, y);
    const double lean = c.rnd(-5, 5), turn = c.rnd(0, 1) < 0.5 ? -1 : 1;
    shadow(c, x, y, 16 * size, 0.5);
    Scope place(c.cr, x, y, size, lean);
    cairo_scale(c.cr, turn, 1);
    fill(c.cr, "-3.4,1! -2.2,-14 -5,-36! -1,-36! 2,-16 3.4,1!", bark);
    for (const auto& [px, py, r] : {std::tuple{-10.0, -20.0, 12.0}, {9, -27, 13}, {-7, -35, 13}, {2, -44, 12}}) {
        cairo_new_sub_path(c.cr);
        for (double k : {-0.72, 0.0, 0.72}) cairo_arc(c.cr, px + r * k, py, r * (k == 0 ? 0.68 : 0.46), M_PI, 0);
        cairo_close_path(c.cr), set(c.cr, leaf), cairo_fill_preserve(c.cr), outline(c.cr, fade(facet, 0.5), 0.9);
    }
}

void paintHamlet(Country& c, double x, double y, int houses)
{
    const double size = c.size(y);
    static constexpr Point places[] = {{-30, -12, false}, {25, -15, false}, {0, 0, false}, {54, 2, false}, {-52, 5, false}};
    const std::size_t count = std::min<std::size_t>(std::size_t(houses), std::size(places));
    const Color roofs[] = {hex(0x5f6580), hex(0x7d4448), hex(0x4f6472)};
    paintWood(c, {x - 4 * size, y - 14 * size, (70 + 22 * houses) * size, 2, 0.12});
    shadow(c, x, y, (40 + 12 * houses) * size, 0.4);
    std::vector<Point> order(places, places + count);
    std::ranges::sort(order, {}, &Point::y);
    for (std::size_t i = 0; i < count; ++i) house(c, x + order[i].x * size, y + order[i].y * size, size * 0.95, roofs[(i + std::size_t(x)) % 3]);
    const Color smoke = fade(c.shone(c.land.ground, 0.7), 0.5);
    Scope hearth(c.cr, x - 26 * size, y - 40 * size, size);
    for (double line : {3.4, 2.0}) stroke(c.cr, "0,0 4,-10 -3,-20 3,-31 -1,-42", fade(smoke, line > 3 ? 0.5 : 0.9), line);
}

void paintFields(Country& c, double x, double y, int plots)
{
    constexpr int columns = 5;
    const int rows = std::max(2, plots / 4);
    const double size = c.size(y);
    const Color crops[] = {mix(c.land.leaf, c.land.ground, 0.42), mix(hex(0xe2a83a), c.land.ground, 0.35), mix(c.land.leaf, hex(0xd8c060), 0.5),
        mix(c.land.wood, c.land.ground, 0.55)};
    std::vector<Point> corners;  // shared by neighbours
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            const double dx = c.rnd(-9, 9), dy = c.rnd(-3.4, 3.4);
            corners.push_back({(column - columns / 2.0) * 38 - (row - rows / 2.0) * 15 + dx, (row - rows) * 15 + dy - column * 1.5, false});
        }
    const auto corner = [&](int row, int column) -> const Point& { return corners[std::size_t(row * (columns + 1) + column)]; };
    Scope place(c.cr, x, y, size);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const double kind = c.rnd(0, 3.99), fallow = c.rnd(0, 1), along = c.rnd(0, 1);
            const bool edge = (row == 0 || row + 1 == rows) && (column == 0 || column + 1 == columns);
            if (edge || fallow < 0.1) continue;
            const Point &a = corner(row, column), &b = corner(row, column + 1), &d = corner(row + 1, column), &e = corner(row + 1, column + 1);
            const Color crop = c.seen(crops[int(kind)], y);
            const auto plot = [&] {
                cairo_move_to(c.cr, a.x, a.y), cairo_line_to(c.cr, b.x, b.y), cairo_line_to(c.cr, e.x, e.y), cairo_line_to(c.cr, d.x, d.y);
                cairo_close_path(c.cr);
            };
            plot(), flat(c.cr, crop);
            const auto between = [](const Point& p, const Point& q, double t) { return std::pair{p.x + (q.x - p.x) * t, p.y + (q.y - p.y) * t}; };
            const int furrows = along < 0.6 ? 4 : 8;
            for (int i = 1; i < furrows; ++i) {
                const double t = double(i) / furrows;
                const auto [x1, y1] = furrows == 4 ? between(a, d, t) : between(a, b, t);
                const auto [x2, y2] = furrows == 4 ? between(b, e, t) : between(d, e, t);
                cairo_move_to(c.cr, x1, y1), cairo_line_to(c.cr, x2, y2);
            }
            outline(c.cr, fade(dim(crop, 0.5), 0.26), 1);
            plot(), outline(c.cr, fade(c.shone(crop, 0.75), 0.9), 1.5);  // the paths between
        }
}

}  // namespace art
