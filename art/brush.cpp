#include "art/brush.h"

#include <algorithm>
#include <cmath>

#include "art/label.h"
#include "art/scenery.h"

namespace art {
namespace {

constexpr int hairs = 46;

/// A place on the way of the brush: `along` from 0 to 1, `across` from -1 to 1.
using Way = std::function<Point(double along, double across)>;

/// One hair leaves a band that narrows where it runs dry, so that the ground shows between it and the next.
void leave(cairo_t* cr, const Way& way, double across, double width, double begin, double end, double wet)
{
    constexpr int steps = 40;
    const auto at = [&](int i, double side) {
        const double along = begin + (end - begin) * i / steps, dry = std::max(0.0, (along - wet) / std::max(0.01, end - wet));
        const double half = width / 2 * (1 - 0.8 * dry) * std::min(1.0, 0.4 + i * 0.3) * (i == steps ? 0 : 1);
        const Point p = way(along, across + side * half);
        cairo_line_to(cr, p.x, p.y);
    };
    for (int i = 0; i <= steps; ++i) at(i, -1);
    for (int i = steps; i >= 0; --i) at(i, 1);
    cairo_close_path(cr);
}

/// `round` is how much later its outer hairs touch the paper.
void paintAlong(cairo_t* cr, const Way& way, Color c, Random& rnd, double dry, double round = 0)
{
    constexpr double step = 2.0 / hairs;
    for (int i = 0; i < hairs; ++i) {
        const double across = -1 + (i + 0.5) * step, edge = std::pow(std::abs(across), 6), worn = rnd(0, 1), late = rnd(0, 0.012);
        const double begin = late * (round > 0 ? 4 : 1) + 0.03 * edge + round * (1 - std::sqrt(1 - across * across));
        const double end = 1 - dry * 0.55 * worn * worn - 0.05 * edge;
        leave(cr, way, across, step * 1.6, begin, end, 1 - dry - 0.1 * rnd(0, 1)), flat(cr, c);
    }
    for (int i = 0; i < hairs; ++i) {  // what single hairs leave in the wet colour
        const double across = rnd(-0.96, 0.96), begin = rnd(0.02, 0.7), length = rnd(0.1, 0.4), tone = rnd(0, 1);
        leave(cr, way, across, step * 0.3, begin, std::min(begin + length, 1 - dry), 0), flat(cr, fade(tone < 0.5 ? dim(c, 0.4) : lit(c, 0.4), 0.55));
    }
}

/// The path with an edge that trembles as a hand does: what lies together moves together.
void shake(cairo_t* cr, double by)
{
    cairo_path_t* path = cairo_copy_path_flat(cr);
    cairo_new_path(cr);
    for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
        const cairo_path_data_t& part = path->data[i];
        if (part.header.type == CAIRO_PATH_CLOSE_PATH) {
            cairo_close_path(cr);
            continue;
        }
        const auto [x, y] = (&part)[1].point;
        const double dx = std::sin(y / by * 0.21 + 1) + 0.6 * std::sin((x + y) / by * 0.47),
                     dy = std::sin(x / by * 0.19) + 0.6 * std::sin((x - y) / by * 0.43);
        (part.header.type == CAIRO_PATH_MOVE_TO ? cairo_move_to : cairo_line_to)(cr, x + by * dx * 0.7, y + by * dy * 0.7);
    }
    cairo_path_destroy(path);
}

}  // namespace

void brushDisc(cairo_t* cr, double x, double y, double radius, Color c)
{
    Random rnd{41};
    Scope middle(cr, x, y, radius, -38);
    const Way turn = [](double along, double across) {
        const double a = along * 2.14 * M_PI, reach = 0.5 + 0.5 * across;
        const double round = reach * (1 + 0.014 * std::sin(2 * a + 1) + 0.012 * std::sin(5 * a) + 0.008 * std::sin(11 * a + 2) * across);
        return Point{round * std::cos(a), round * std::sin(a), false};  // no hand draws a circle
    };
    disc(cr, 0, 0, 0.3), flat(cr, c);
    paintAlong(cr, turn, c, rnd, 0.2);
}

void brushStroke(cairo_t* cr, double w, double h, Color c, int seed)
{
    Random rnd{std::uint32_t(seed) * 7919};
    const Way line = [&](double along, double across) {
        const double bow = 0.05 * std::sin(along * 5 + 1) + 0.02 * std::sin(along * 17 + across * 2);
        return Point{w * (0.04 + 0.95 * along), h * (0.5 + 0.42 * across * (1 - 0.06 * along) + bow), false};
    };
    paintAlong(cr, line, c, rnd, 0.42, 0.4 * h / w);
    for (int i = 0; i < 11; ++i) {  // splashes
        const double x = i % 3 ? rnd(0, 0.06) : rnd(0.6, 1), y = rnd(0.05, 0.95), size = rnd(0.05, 0.24);
        disc(cr, w * x, h * y, h * size * size), flat(cr, c);
    }
}

void brushLetter(cairo_t* cr, const std::string& letter, double x, double y, double size, double degrees)
{
    Scope place(cr, x, y, size / 100, degrees);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    const Lettering style{kai, 100, lamp, lamp, ink, 0};
    const auto path = [&] { letterPath(cr, style, letter, 0, 0), shake(cr, 1.2); };
    {
        Scope below(cr, 2, 5);
        path(), outline(cr, fade(ink, 0.5), 15);
    }
    path(), outline(cr, hex(0x7a1a12), 13);
    path(), wash(cr, -46, 46, {hex(0xfffbe2), hex(0xffe9a6), hex(0xf3ad3c)});
    cairo_set_line_width(cr, 4), cairo_stroke_preserve(cr), cairo_fill_preserve(cr);
    cairo_clip(cr);
    Random rnd{std::uint32_t(letter.back()) + 7};
    for (int i = 0; i < 16; ++i) {  // where the brush ran dry
        const double left = rnd(-50, 30), top = rnd(-46, 46), length = rnd(12, 40), slant = rnd(-4, 1);
        cairo_move_to(cr, left, top), cairo_rel_line_to(cr, length, slant), outline(cr, fade(hex(0xa8501a), 0.35), rnd(0.5, 1.3));
    }
}

}  // namespace art
