#include <cmath>

#include "art/country.h"

namespace art {
namespace {

/// The client's arrows go straight from stop to stop, so the road bends at the stops alone.
void traceRoad(cairo_t* cr, const std::vector<Point>& stops)
{
    cairo_move_to(cr, stops.front().x, stops.front().y);
    for (std::size_t i = 0; i + 1 < stops.size(); ++i) {
        const auto slope = [&](std::size_t at) {
            const Point &a = stops[at ? at - 1 : 0], &b = stops[std::min(at + 1, stops.size() - 1)];
            return (b.y - a.y) / (b.x - a.x);
        };
        const Point &a = stops[i], &b = stops[i + 1];
        const double reach = (b.x - a.x) * 0.24;
        cairo_curve_to(cr, a.x + reach, a.y + slope(i) * reach, b.x - reach, b.y - slope(i + 1) * reach, b.x, b.y);
    }
}

void paintStop(cairo_t* cr, const Point& p)  // a drum that one stands on
{
    Scope place(cr, p.x, p.y);
    cairo_scale(cr, 1, 0.5);
    const auto plate = [&](double y, double r) {
        Scope at(cr, 0, y);
        disc(cr, 0, 0, r);
    };
    plate(20, 47), flat(cr, fade(ink, 0.2));
    plate(12, 42), set(cr, hex(0xa8743c)), cairo_fill_preserve(cr), outline(cr, ink, 4);
    plate(0, 42), set(cr, hex(0xfff3d6)), cairo_fill_preserve(cr), outline(cr, ink, 4);
    plate(0, 32), set(cr, hex(0xf3d3bd)), cairo_fill_preserve(cr), outline(cr, color("cinnabar"), 4.4);
}

void paintBridge(cairo_t* cr, double slope)
{
    const cairo_matrix_t slanted{1, slope, 0, 1, 0, 0};  // its posts stay upright
    cairo_transform(cr, &slanted);
    const Color stone = hex(0xd9cdb8), rail = color("cinnabar");
    fill(cr, "-24,26 0,20 24,26 0,36", fade(ink, 0.28));
    const auto post = [&](double x, double y) { roundRect(cr, x - 2.6, y - 13, 5.2, 15, 2), leather(cr, rail, 1.8); };
    const auto rails = [&](double y) {
        for (double line : {5.4, 2.6}) {
            cairo_move_to(cr, -39, y - 4), cairo_curve_to(cr, -18, y - 14, 18, y - 14, 39, y - 4);
            outline(cr, line > 4 ? ink : rail, line);
        }
        for (double x : {-38.0, -19.0, 0.0, 19.0, 38.0}) post(x, y + 2 - 7 * std::cos(x / 38 * M_PI / 2));
    };
    rails(-12);
    leather(cr, "-42,-13! -18,-21 18,-21 42,-13! 42,17! -42,17!", lit(stone, 0.35), 2.4);
    leather(cr, "-42,13! -18,6 18,6 42,13! 42,29! 20,29! 14,20 0,16 -14,20 -20,29! -42,29!", stone, 2.4);
    rails(15);
}

/// The current path as straight pieces; it is used up.
std::vector<Point> takePath(cairo_t* cr)
{
    cairo_path_t* path = cairo_copy_path_flat(cr);
    std::vector<Point> points;
    for (int i = 0; i < path->num_data; i += path->data[i].header.length)
        if (path->data[i].header.type != CAIRO_PATH_CLOSE_PATH) points.push_back({path->data[i + 1].point.x, path->data[i + 1].point.y, false});
    cairo_path_destroy(path), cairo_new_path(cr);
    return points;
}

/// Where a road passes a river.
void paintBridges(cairo_t* cr, const Waters& waters, const std::vector<Point>& way, double size = 1)
{
    for (const Waters::River& river : waters.rivers())
        for (std::size_t i = 0; i + 1 < way.size(); ++i)
            for (std::size_t k = 0; k + 1 < river.way.size(); ++k) {
                const Point &a = way[i], &b = way[i + 1], &c = river.way[k], &d = river.way[k + 1];
                const double turn = (b.x - a.x) * (d.y - c.y) - (b.y - a.y) * (d.x - c.x);
                const double t = ((c.x - a.x) * (d.y - c.y) - (c.y - a.y) * (d.x - c.x)) / turn;
                const double u = ((c.x - a.x) * (b.y - a.y) - (c.y - a.y) * (b.x - a.x)) / turn;
                if (!(t >= 0 && t < 1 && u >= 0 && u < 1)) continue;
                Scope place(cr, a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, size);
                paintBridge(cr, (b.y - a.y) / (b.x - a.x));
            }
}

}  // namespace

void paintRoad(cairo_t* cr, const std::vector<Point>& way, const Waters& waters)
{
    if (way.size() < 2) return;
    const auto line = [&](Color c, double width) { traceRoad(cr, way), outline(cr, c, width); };
    {
        Scope below(cr, 0, 5);
        line(fade(ink, 0.2), 33);
    }
    line(ink, 32), line(hex(0xfbeccb), 27), line(fade(color("ochre"), 0.16), 19);
    traceRoad(cr, way), paintBridges(cr, waters, takePath(cr));
    for (std::size_t i = 1; i < way.size(); ++i) paintStop(cr, way[i]);
}

void paintPostRoad(cairo_t* cr, const std::vector<Point>& way, const Waters& waters)
{
    const auto trace = [&] { spline(cr, way, false); };
    {
        Scope below(cr, 0, 3);
        trace(), outline(cr, fade(ink, 0.16), 15);
    }
    trace(), outline(cr, mix(ink, color("brown"), 0.4), 14), trace(), outline(cr, hex(0xfdf0d2), 10.5);
    Scope dotted(cr);
    const double dots[] = {0, 13};
    cairo_set_dash(cr, dots, 2, 0), trace(), outline(cr, color("cinnabar"), 3.6);
    cairo_set_dash(cr, nullptr, 0, 0), trace(), paintBridges(cr, waters, takePath(cr), 0.72);
}

void paintMarch(cairo_t* cr, const std::vector<Point>& camps, const Waters& waters)
{
    const auto trace = [&] { spline(cr, camps, false); };
    const auto cover = [&](double width, Color c) { trace(), outline(cr, c, width); };
    for (double width = 84; width > 30; width -= 6) cover(width, fade(hex(0xffc46a), 0.035));
    cover(27, ink), cover(21.5, hex(0xf7e2b4)), cover(13, fade(color("ochre"), 0.22));
    trace();
    const std::vector<Point> way = takePath(cr);
    double left = 17;  // to the next step
    for (std::size_t i = 0; i + 1 < way.size(); ++i) {
        const Point &from = way[i], &to = way[i + 1];
        const double length = std::hypot(to.x - from.x, to.y - from.y);
        for (; left < length; left += 30) {
            const double t = left / length, turn = std::atan2(to.y - from.y, to.x - from.x) * 180 / M_PI;
            Scope step(cr, from.x + (to.x - from.x) * t, from.y + (to.y - from.y) * t, 1, turn);
            stroke(cr, "-3.5,-6! 3,0! -3.5,6!", color("cinnabar"), 3.4);
        }
        left -= length;
    }
    paintBridges(cr, waters, way, 0.86);
    for (std::size_t i = 1; i + 1 < camps.size(); ++i) {  // it comes from home and ends at the enemy's gate
        Scope place(cr, camps[i].x, camps[i].y);
        cairo_scale(cr, 1, 0.42), glow(cr, 0, 0, 110, fade(hex(0xffc46a), 0.5));
        disc(cr, 0, 12, 52), set(cr, hex(0xa8743c)), cairo_fill_preserve(cr), outline(cr, ink, 5);
        disc(cr, 0, 0, 52), set(cr, hex(0xfff0cc)), cairo_fill_preserve(cr), outline(cr, ink, 5);
        disc(cr, 0, 0, 42), outline(cr, color("cinnabar"), 4);
    }
}

}  // namespace art
