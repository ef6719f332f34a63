#include "art/paint.h"

#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace art {
namespace {

void ornate(cairo_t* cr, const Ornament& o)
{
    const std::string& m = o.motif;
    const double s = o.step;
    const bool rows = m == "scale" || m == "wave", solid = m == "dots" || m == "coin" || m == "flower" || m == "flame";
    if (!rows && !solid && m != "cloud" && m != "lattice") throw std::runtime_error("unknown motif " + m);
    double x1, y1, x2, y2;
    cairo_clip_extents(cr, &x1, &y1, &x2, &y2);
    set(cr, o.color);
    cairo_set_line_width(cr, s * 0.11);
    cairo_set_line_cap(cr, CAIRO_LINE_CAP_BUTT);
    int row = int(std::floor(y1 / s)) * 2;
    for (double y = row / 2 * s; y < y2 + s / 2; y += s * (rows ? 0.5 : 0.86), ++row)
        for (double x = std::floor(x1 / s) * s + (row & 1 ? s / 2 : 0); x < x2 + s / 2; x += s) {
            if (m == "dots") disc(cr, x, y, s * 0.13);
            else if (m == "flower")
                for (int k = 0; k < 5; ++k) disc(cr, x + s * 0.17 * std::sin(k * 1.2566), y - s * 0.17 * std::cos(k * 1.2566), s * 0.105);
            else if (m == "coin")
                for (int k = 0; k < 4; ++k) {  // four petals around a hole
                    const double a = k * M_PI / 2 + M_PI / 4, d = s * 0.36;
                    auto px = [&](double t) { return x + d * std::cos(a + t); };
                    auto py = [&](double t) { return y + d * std::sin(a + t); };
                    cairo_move_to(cr, x, y);
                    cairo_curve_to(cr, px(-0.5), py(-0.5), px(-0.17), py(-0.17), px(0), py(0));
                    cairo_curve_to(cr, px(0.17), py(0.17), px(0.5), py(0.5), x, y);
                }
            else if (m == "flame") {
                cairo_move_to(cr, x, y - s * 0.34);
                cairo_curve_to(cr, x + s * 0.3, y, x + s * 0.16, y + s * 0.25, x, y + s * 0.25);
                cairo_curve_to(cr, x - s * 0.3, y + s * 0.2, x - s * 0.05, y, x, y - s * 0.34);
            } else if (m == "cloud") {
                cairo_new_sub_path(cr);
                cairo_arc(cr, x, y, s * 0.2, M_PI * 0.5, M_PI * 1.9);
                cairo_arc(cr, x + s * 0.09, y, s * 0.1, M_PI * 1.9, M_PI * 3.1);
            } else if (m == "lattice") {
                cairo_move_to(cr, x - s / 2, y), cairo_line_to(cr, x, y - s * 0.43), cairo_line_to(cr, x + s / 2, y);
            } else
                for (double r = s * 0.5; r > s * (m == "wave" ? 0.1 : 0.4); r -= s * 0.17) {
                    cairo_new_sub_path(cr);
                    cairo_arc(cr, x, y, r, m == "wave" ? M_PI : 0, m == "wave" ? 0 : M_PI);
                }
            solid ? cairo_fill(cr) : cairo_stroke(cr);  // one at a time: cairo slows down on long paths
        }
}

cairo_surface_t* fibres()
{  // a tile of short hairs that repeats without seams
    constexpr int n = 256;
    cairo_surface_t* tile = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, n, n);
    cairo_t* cr = cairo_create(tile);
    std::uint32_t seed = 7;
    auto random = [&] { return seed = seed * 1664525u + 1013904223u, (seed >> 8) / double(1 << 24); };
    for (int i = 0; i < 800; ++i) {
        const double x = random() * n, y = random() * n, a = random() * 2 * M_PI, length = 1 + random() * 5;
        const double tone = random() < 0.5;
        cairo_set_source_rgba(cr, tone, tone, tone * 0.9, 0.04 + random() * 0.12);
        cairo_set_line_width(cr, 0.5 + random() * 0.6);
        for (int k = 0; k < 9; ++k) {
            cairo_move_to(cr, x + (k % 3 - 1) * n, y + (k / 3 - 1) * n);
            cairo_rel_line_to(cr, length * std::cos(a), length * std::sin(a));
        }
        cairo_stroke(cr);
    }
    cairo_destroy(cr);
    return tile;
}

}  // namespace

Canvas::Canvas(int width, int height, cairo_format_t format)
    : surface_(cairo_image_surface_create(format, width, height)), cr_(cairo_create(surface_))
{
    cairo_set_line_join(cr_, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(cr_, CAIRO_LINE_CAP_ROUND);
    cairo_set_tolerance(cr_, 0.2);
}
Canvas::~Canvas()
{
    cairo_destroy(cr_);
    cairo_surface_destroy(surface_);
}
Extent extentOf(const std::function<void(cairo_t*)>& draw)
{
    cairo_surface_t* trial = cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr);
    cairo_t* cr = cairo_create(trial);
    draw(cr);
    cairo_destroy(cr);
    Extent extent;
    cairo_recording_surface_ink_extents(trial, &extent.x, &extent.y, &extent.width, &extent.height);
    cairo_surface_destroy(trial);
    return extent;
}

Scope::Scope(cairo_t* cr, double x, double y, double scale, double degrees) : cr_(cr)
{
    cairo_save(cr);
    cairo_translate(cr, x, y);
    cairo_rotate(cr, degrees * M_PI / 180);
    cairo_scale(cr, scale, scale);
}

std::vector<Point> parsePoints(const std::string& text)
{
    std::vector<Point> points;
    for (const char* s = text.c_str(); *s;) {
        char* end;
        Point p{std::strtod(s, &end), 0, false};
        if (end == s || *end != ',') throw std::runtime_error("bad points: " + text);
        p.y = std::strtod(end + 1, &end);
        if ((p.corner = *end == '!')) ++end;
        while (*end == ' ') ++end;
        s = end;
        points.push_back(p);
    }
    return points;
}

void set(cairo_t* cr, Color c) { cairo_set_source_rgba(cr, c.r, c.g, c.b, c.a); }

void flat(cairo_t* cr, Color c)
{
    set(cr, c);
    cairo_fill(cr);
}
void outline(cairo_t* cr, Color c, double width)
{
    set(cr, c);
    cairo_set_line_width(cr, width);
    cairo_stroke(cr);
}

void wash(cairo_t* cr, double top, double bottom, std::initializer_list<Color> colors)
{
    cairo_pattern_t* g = cairo_pattern_create_linear(0, top, 0, bottom);
    double at = 0;
    for (const Color& c : colors) {
        cairo_pattern_add_color_stop_rgba(g, at, c.r, c.g, c.b, c.a);
        at += 1.0 / double(colors.size() - 1);
    }
    cairo_set_source(cr, g);
    cairo_pattern_destroy(g);
}

void spline(cairo_t* cr, const std::vector<Point>& p, bool closed)
{
    const int n = int(p.size());
    auto at = [&](int i) -> const Point& { return closed ? p[(i + n) % n] : p[std::clamp(i, 0, n - 1)]; };
    cairo_move_to(cr, p.at(0).x, p[0].y);
    for (int i = 0; i + !closed < n; ++i) {
        const Point &a = at(i - 1), &b = at(i), &c = at(i + 1), &d = at(i + 2);
        const double length = std::hypot(c.x - b.x, c.y - b.y);
        auto tangent = [&](const Point& from, const Point& to) {  // direction of the chord, length tied to this segment
            const double chord = std::hypot(to.x - from.x, to.y - from.y), k = chord > 0 ? length * 0.36 / chord : 0;
            return Point{(to.x - from.x) * k, (to.y - from.y) * k, false};
        };
        const Point t1 = b.corner ? tangent(b, c) : tangent(a, c), t2 = c.corner ? tangent(b, c) : tangent(b, d);
        cairo_curve_to(cr, b.x + t1.x, b.y + t1.y, c.x - t2.x, c.y - t2.y, c.x, c.y);
    }
    if (closed) cairo_close_path(cr);
}

void roundRect(cairo_t* cr, double x, double y, double w, double h, double r)
{
    cairo_new_sub_path(cr);
    cairo_arc(cr, x + w - r, y + r, r, -M_PI / 2, 0);
    cairo_arc(cr, x + w - r, y + h - r, r, 0, M_PI / 2);
    cairo_arc(cr, x + r, y + h - r, r, M_PI / 2, M_PI);
    cairo_arc(cr, x + r, y + r, r, M_PI, M_PI * 1.5);
    cairo_close_path(cr);
}
void disc(cairo_t* cr, double x, double y, double r)
{
    cairo_new_sub_path(cr);
    cairo_arc(cr, x, y, r, 0, 2 * M_PI);
    cairo_close_path(cr);
}

void leather(cairo_t* cr, Color c, double line, const Ornament& ornament)
{
    double x1, y1, x2, y2, cx1, cy1, cx2, cy2;
    cairo_path_extents(cr, &x1, &y1, &x2, &y2);
    cairo_clip_extents(cr, &cx1, &cy1, &cx2, &cy2);
    if (x1 > cx2 + line || x2 < cx1 - line || y1 > cy2 + line || y2 < cy1 - line) return cairo_new_path(cr);  // out of sight
    const double r = std::max(x2 - x1, y2 - y1) * 0.62, cx = (x1 + x2) / 2, cy = y1 + (y2 - y1) * 0.42;
    cairo_pattern_t* g = cairo_pattern_create_radial(cx, cy, 0, cx, cy, r);
    const Color in = lit(c, 0.22), out = dim(c, 0.16);
    cairo_pattern_add_color_stop_rgba(g, 0, in.r, in.g, in.b, in.a);
    cairo_pattern_add_color_stop_rgba(g, 0.55, c.r, c.g, c.b, c.a);
    cairo_pattern_add_color_stop_rgba(g, 1, out.r, out.g, out.b, out.a);
    cairo_set_source(cr, g);
    cairo_fill_preserve(cr);
    cairo_pattern_destroy(g);
    cairo_path_t* path = cairo_copy_path(cr);
    cairo_save(cr);
    cairo_clip(cr);
    if (!ornament.motif.empty() && ornament.motif != "none") ornate(cr, ornament);
    cairo_append_path(cr, path);
    outline(cr, fade(lit(c, 0.6), 0.75), line * 2.1);
    cairo_restore(cr);
    cairo_append_path(cr, path);
    cairo_path_destroy(path);
    outline(cr, ink, line);
}

void strap(cairo_t* cr, Color c, double breadth, double line)
{
    cairo_path_t* path = cairo_copy_path(cr);
    for (const auto& [color, width] : {std::pair{ink, breadth + line}, {lit(c, 0.45), breadth - line}, {c, breadth - 2.1 * line}})
        cairo_new_path(cr), cairo_append_path(cr, path), outline(cr, color, std::max(0.0, width));
    cairo_path_destroy(path);
}

void rivet(cairo_t* cr, double x, double y, double r)
{
    disc(cr, x, y, r), set(cr, color("gold")), cairo_fill_preserve(cr);
    outline(cr, ink, r * 0.5);
    disc(cr, x - r * 0.25, y - r * 0.25, r * 0.35), flat(cr, lamp);
}

void glow(cairo_t* cr, double x, double y, double r, Color c)
{
    cairo_pattern_t* g = cairo_pattern_create_radial(x, y, 0, x, y, r);
    for (int i = 0; i <= 4; ++i) cairo_pattern_add_color_stop_rgba(g, i / 4.0, c.r, c.g, c.b, c.a * std::pow(1 - i / 4.0, 1.8));
    cairo_set_source(cr, g);
    disc(cr, x, y, r);
    cairo_fill(cr);
    cairo_pattern_destroy(g);
}

void grain(cairo_t* cr, double x, double y, double w, double h, double strength)
{
    thread_local cairo_surface_t* tile = fibres();  // pictures are drawn side by side
    Scope scope(cr);
    cairo_rectangle(cr, x, y, w, h);
    cairo_clip(cr);
    cairo_set_source_surface(cr, tile, x, y);
    cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_REPEAT);
    cairo_pattern_set_filter(cairo_get_source(cr), CAIRO_FILTER_NEAREST);
    cairo_paint_with_alpha(cr, strength);
}

void leather(cairo_t* cr, const char* points, Color c, double line)
{
    spline(cr, parsePoints(points));
    leather(cr, c, line);
}
void stroke(cairo_t* cr, const char* points, Color c, double line)
{
    spline(cr, parsePoints(points), false);
    outline(cr, c, line);
}
void fill(cairo_t* cr, const char* points, Color c)
{
    spline(cr, parsePoints(points));
    flat(cr, c);
}

}  // namespace art
