#include "art/landscape.h"

#include <cmath>
#include <stdexcept>
#include <vector>

namespace art {
namespace {

struct Mood {
    Color high, middle, low;  // sky
    Color disc, mist;
    Color far, near;  // mountains
    Color ground, lights;
};
const std::map<std::string, Mood, std::less<>> moods = {
    {"dusk", {hex(0x8c3b3c), hex(0xdc7d44), hex(0xfad592), hex(0xfff0c0), hex(0xfbdca0), hex(0xcf8560), hex(0x54262f), hex(0xa8683f), hex(0xffd98a)}},
    {"moon", {hex(0x14203c), hex(0x2d4c6e), hex(0x8fb4b6), hex(0xfbf3d4), hex(0xb4d0cc), hex(0x5f8699), hex(0x16263a), hex(0x3f5f6c), hex(0xffc96b)}},
    {"spring",
        {hex(0x7fb0a6), hex(0xcfdcb4), hex(0xf9ecc8), hex(0xfffbe6), hex(0xf4efcf), hex(0x93b9a0), hex(0x2a5248), hex(0x8a9a5c), hex(0xffe0a0)}},
    {"snow", {hex(0x5e7088), hex(0xaab8c0), hex(0xf0e8da), hex(0xfff6e2), hex(0xf2eee6), hex(0xa4b4be), hex(0x37475a), hex(0xd5d6d2), hex(0xffd080)}},
};

const Mood& moodOf(const Recipe& scene)
{
    const auto it = moods.find(scene.text("mood", "dusk"));
    if (it == moods.end()) throw std::runtime_error("unknown mood " + scene.text("mood", ""));
    return it->second;
}

struct Random {  // call it once per expression: the order of arguments differs between compilers
    std::uint32_t seed;
    double operator()(double low, double high)
    {
        seed = seed * 1664525u + 1013904223u;
        return low + (high - low) * (seed >> 8) / double(1 << 24);
    }
};

// Fills the current path as a sheet of paper: soft shade on the sheet behind, light upper edge.
void sheet(cairo_t* cr, double top, double bottom, Color c, Color foot)
{
    cairo_path_t* path = cairo_copy_path(cr);
    for (double w : {14.0, 7.0}) {
        cairo_set_line_width(cr, w);
        set(cr, fade(ink, 0.07));
        cairo_stroke_preserve(cr);
    }
    wash(cr, top, bottom, {c, foot});
    cairo_fill_preserve(cr);
    cairo_clip(cr);
    cairo_append_path(cr, path);
    outline(cr, fade(lit(c, 0.55), 0.6), 3);
    cairo_path_destroy(path);
}

void mountains(cairo_t* cr, Random& rnd, double w, double base, double height, double bottom, Color c, Color foot)
{
    struct Peak {
        double x, h, w;
    };
    std::vector<Peak> peaks;
    for (double x = rnd(-80, 40); x < w + 80; x += height * rnd(0.45, 1.1)) peaks.push_back({x, height * rnd(0.4, 1), height * rnd(0.5, 0.95)});
    const double p1 = rnd(0, 6), p2 = rnd(0, 6);
    auto ridge = [&](double x) {
        double top = 0;
        for (const Peak& p : peaks) {
            const double t = std::abs(x - p.x) / p.w;
            if (t < 1.6) top = std::max(top, p.h * (std::exp(-2.6 * std::pow(t, 1.35))));
        }
        const double rough = 0.022 * std::sin(x * 0.07 + p1) + 0.014 * std::sin(x * 0.19 + p2) + 0.03 * std::sin(x * 0.023 + p2);
        return base - top - height * rough;
    };
    Scope scope(cr);
    cairo_move_to(cr, -20, bottom);
    for (double x = -20; x <= w + 20; x += 5) cairo_line_to(cr, x, ridge(x));
    cairo_line_to(cr, w + 20, bottom);
    cairo_close_path(cr);
    sheet(cr, base - height, bottom, c, foot);
    for (const Peak& p : peaks) {  // the shaded side of each peak, cut as jagged facets
        const double y = ridge(p.x);
        if (base - y > p.h * 1.12) continue;  // hidden behind a higher peak
        cairo_move_to(cr, p.x, y);
        for (int i = 1; i <= 5; ++i) cairo_line_to(cr, p.x + p.w * ((i % 2 ? -0.03 : 0.1) + i * 0.045), y + p.h * i * 0.13);
        cairo_line_to(cr, p.x + p.w * 0.9, y + p.h * 0.95);
        for (double x = p.x + p.w * 0.9; x > p.x; x -= 6) cairo_line_to(cr, x, ridge(x));
        cairo_close_path(cr);
        wash(cr, y, y + p.h * 0.75, {fade(ink, 0.16), fade(ink, 0)});
        cairo_fill(cr);
    }
}

// A long flat cloud with curled ends.
void cloud(cairo_t* cr, double x, double y, double s, Color c)
{
    Scope scope(cr, x, y, s);
    for (int i = 0; i < 3; ++i) {
        const double dx[] = {0, -46, 38}, dy[] = {0, 15, 15}, len[] = {70, 84, 60};
        roundRect(cr, dx[i] - len[i], dy[i] - 9, len[i] * 2, 18, 9);
    }
    for (double k : {-22.0, 12.0}) disc(cr, k, -8, 15 + k * 0.1);
    flat(cr, c);
    for (double k : {-22.0, 12.0}) {
        cairo_arc(cr, k, -8, 9, 2.4, 7.2), cairo_arc(cr, k + 1, -6, 4, 7.2, 9.6);
        outline(cr, fade(lit(c, 0.7), 0.9), 2);
    }
}

void pine(cairo_t* cr, double x, double y, double s, Color c)
{
    Scope scope(cr, x, y, s);
    fill(cr, "-7,4! -5,-40 -16,-76 -2,-118! 2,-118! -6,-76 6,-40 8,4!", dim(c, 0.35));
    stroke(cr, "-8,-60 -30,-72 -44,-70", dim(c, 0.35), 4), stroke(cr, "-8,-84 16,-94 34,-92", dim(c, 0.35), 4);
    const double pads[][3] = {{-44, -72, 30}, {36, -94, 30}, {-20, -104, 32}, {4, -128, 34}};
    for (const auto& [px, py, r] : pads) {
        cairo_new_sub_path(cr);
        for (int i = 0; i < 4; ++i) cairo_arc(cr, px + r * (i * 0.48 - 0.72), py, r * (i % 3 ? 0.5 : 0.3), M_PI, 0);
        cairo_close_path(cr);
        set(cr, c);
        cairo_fill_preserve(cr);
        outline(cr, fade(lit(c, 0.5), 0.5), 1.6);
    }
}

void tower(cairo_t* cr, double x, double y, double s, int floors, Color c, Color lights)
{
    Scope scope(cr, x, y, s);
    for (int i = 0; i < floors; ++i) {
        Scope f(cr, 0, -i * 44, 1 - i * 0.13);
        cairo_rectangle(cr, -30, -34, 60, 36);
        flat(cr, dim(c, 0.12));
        for (double k : {-18.0, 0.0, 18.0}) roundRect(cr, k - 5, -22, 10, 17, 2);
        flat(cr, lights);
        spline(cr, parsePoints("-58,-36! -62,-42! -36,-46 -20,-62! 20,-62! 36,-46 62,-42! 58,-36! 40,-32! -40,-32!"));
        set(cr, c), cairo_fill_preserve(cr);
        outline(cr, fade(lit(c, 0.55), 0.6), 1.6);
    }
    fill(cr, "-3,-56! 0,-80! 3,-56!", c);
}

void wall(cairo_t* cr, double w, double y, double h, Color c)
{
    Scope scope(cr);
    cairo_move_to(cr, -10, y + h);
    for (double x = -10; x < w + 20; x += 34)
        for (auto [dx, dy] : {std::pair{0, 0}, {20, 0}, {20, 12}, {34, 12}}) cairo_line_to(cr, x + dx, y + dy);
    cairo_line_to(cr, w + 20, y + h);
    cairo_close_path(cr);
    sheet(cr, y, y + h, c, dim(c, 0.2));
    for (int r = 0; r * 16 < h; ++r) {
        cairo_move_to(cr, 0, y + 24 + r * 16), cairo_line_to(cr, w, y + 24 + r * 16);
        for (double x = r % 2 * 22; x < w; x += 44) cairo_move_to(cr, x, y + 24 + r * 16), cairo_rel_line_to(cr, 0, 16);
    }
    outline(cr, fade(ink, 0.22), 1.4);
}

void reeds(cairo_t* cr, Random& rnd, double x, double y, double s, Color c)
{
    for (int i = 0; i < 13; ++i) {
        const double lean = rnd(-16, 16), size = rnd(0.7, 1.2), dx = rnd(-60, 60);
        Scope scope(cr, x + dx * s, y, s * size, lean);
        fill(cr, "-2,0! 2,-60 8,-104! 6,-50 3,0!", c);
        if (i % 2) fill(cr, "4,-84 1,-104 7,-124! 14,-104 10,-86", lit(c, 0.3));
    }
}

}  // namespace

void drawLandscape(cairo_t* cr, const Recipe& scene, double w, double h)
{
    const Mood& m = moodOf(scene);
    Random rnd{std::uint32_t(scene.number("seed", 1) * 7919)};
    const double ground = h * (1 - scene.number("ground", 0.36)), u = h / 640;
    const std::string& place = scene.kind;
    Scope scope(cr);
    cairo_rectangle(cr, 0, 0, w, h);
    cairo_clip(cr);

    wash(cr, 0, ground, {m.high, m.middle, m.low});
    cairo_paint(cr);

    const double sx = w * scene.number("sunx", rnd(0.3, 0.7)), sy = h * scene.number("suny", rnd(0.2, 0.27));
    const double sun = h * scene.number("sun", 0.115);
    glow(cr, sx, sy, sun * 3.4, fade(m.disc, 0.55));
    disc(cr, sx, sy, sun), flat(cr, m.disc);
    const Color veil = fade(mix(m.middle, m.mist, 0.45), 0.92);
    for (int i = 0; i < 3; ++i) {
        const double size = rnd(0.7, 1.15) * u, dy = rnd(-50, 60) * u, dx = rnd(-330, 330) * u;
        cloud(cr, sx + dx, sy + dy, size, veil);
    }

    auto depth = [&](double t) { return mix(m.far, m.near, t); };
    for (int i = 0; i < 3; ++i) {  // three ranges, each drowning in mist at its foot
        const Color c = depth(i * 0.3);
        mountains(cr, rnd, w, ground - (52 - i * 22) * u, (250 - i * 62) * u, ground + 20, c, mix(c, m.mist, 0.85));
        if (i == 1 && place != "forest") tower(cr, w * (sx < w / 2 ? 0.8 : 0.2), ground - 62 * u, 0.72 * u, 3, depth(0.62), m.lights);
        for (int k = 0; k < 2; ++k) {
            const double size = rnd(0.9, 1.5) * u, x = rnd(0, w);
            cloud(cr, x, ground - (66 - i * 20) * u, size, fade(m.mist, 0.75));
        }
    }
    if (place == "pass" || place == "palace") wall(cr, w, ground - 70 * u, 90 * u, depth(0.5));
    if (place == "palace")
        for (double x : {0.18, 0.82}) tower(cr, w * x, ground - 66 * u, 1.05 * u, 2, mix(m.near, color("maroon"), 0.4), m.lights);
    if (place == "village")
        for (auto [x, size] : {std::pair{0.08, 0.95}, {0.24, 0.72}, {0.78, 0.72}, {0.93, 0.95}})
            tower(cr, w * x, ground + 4, size * u, 1, depth(0.78), m.lights);
    if (place == "marsh") {
        const double shore = ground - 62 * u;
        wash(cr, shore, ground + 10, {mix(m.low, m.mist, 0.4), mix(m.middle, m.ground, 0.45)});
        cairo_rectangle(cr, 0, shore, w, 80 * u), cairo_fill(cr);
        for (int i = 0; i < 34; ++i) {
            const double length = rnd(30, 120) * u, y = rnd(4, 60) * u;
            roundRect(cr, rnd(0, w), shore + y, length, 2 * u, u);
        }
        flat(cr, fade(m.disc, 0.5));
        for (auto [x, size] : {std::pair{0.3, 1.0}, {0.68, 0.75}}) {  // skiffs
            Scope boat(cr, w * x, shore + 34 * u, size * u);
            fill(cr, "-56,-10! -30,2 0,4 30,2 58,-14! 38,14! -34,14!", depth(0.85));
            fill(cr, "-20,2! -14,-18 10,-18 16,2!", depth(0.6));
        }
    }
    const Color leaves = mix(depth(0.78), color("pine"), 0.3);
    if (place == "forest" || place == "pass") pine(cr, w * 0.12, ground + 8, 1.2 * u, leaves), pine(cr, w * 0.9, ground + 8, 1.2 * u, leaves);
    pine(cr, w * 0.03, ground + 8, 1.75 * u, leaves), pine(cr, w * 0.98, ground + 8, 1.75 * u, leaves);

    // The stage: one plain, quiet sheet, so that the puppets read.
    {
        Scope stage(cr);
        cairo_move_to(cr, -20, h + 20);
        for (double x = -20; x <= w + 30; x += 20) cairo_line_to(cr, x, ground + 5 * std::sin(x * 0.012 + 1) * u);
        cairo_line_to(cr, w + 30, h + 20), cairo_close_path(cr);
        sheet(cr, ground, h, mix(m.ground, m.mist, 0.25), dim(m.ground, 0.34));
        for (int i = 0; i < 26; ++i) {
            const double y = ground + (h - ground) * std::pow(rnd(0.05, 1), 1.4), s = 0.4 + (y - ground) / (h - ground);
            roundRect(cr, rnd(-60, w), y, 150 * s * u, 5 * s * u, 2.5 * s * u), flat(cr, fade(i % 2 ? ink : m.mist, 0.13));
        }
        {  // a pool of light where the fight is
            Scope pool(cr, w / 2, ground + (h - ground) * 0.45);
            cairo_scale(cr, 1, (h - ground) / w);
            glow(cr, 0, 0, w * 0.52, fade(m.mist, 0.5));
        }
    }
    if (place == "marsh")
        for (auto [x, size] : {std::pair{0.02, 1.2}, {0.14, 0.75}, {0.88, 0.75}, {0.99, 1.2}})
            reeds(cr, rnd, w * x, ground + 12 * u, size * u, mix(depth(0.78), color("moss"), 0.3));
    grain(cr, 0, 0, w, h, 0.5);
}

std::vector<Point> mapStops(const Recipe& map, double w, double h)
{
    Random rnd{std::uint32_t(map.number("seed", 1) * 7919)};
    const int n = int(map.number("stops", 8));
    std::vector<Point> stops;
    for (int i = 0; i < n; ++i) {  // a road that winds from left to right
        const double t = (i + 0.5) / n, bend = std::sin(t * 9 + map.number("seed", 1));
        stops.push_back({w * (0.05 + 0.9 * t + rnd(-0.02, 0.02)), h * (0.52 + 0.27 * bend + rnd(-0.04, 0.04)), false});
    }
    return stops;
}

void drawMap(cairo_t* cr, const Recipe& map, double w, double h)
{
    const Mood& m = moodOf(map);
    Random rnd{std::uint32_t(map.number("seed", 1) * 104729)};
    const std::vector<Point> stops = mapStops(map, w, h);
    const double u = h / 640;
    Scope scope(cr);
    cairo_rectangle(cr, 0, 0, w, h), cairo_clip(cr);
    const Color land = mix(m.ground, hex(0xf1dcae), 0.68);
    wash(cr, 0, h, {lit(land, 0.3), land, dim(land, 0.1)}), cairo_paint(cr);

    std::vector<Point> river;  // from the upper right to the lower left, wide at the mouth
    for (int i = 0; i <= 6; ++i) river.push_back({w * (0.72 - i * 0.1) + rnd(-60, 60) * u, h * (i - 0.3) / 5.4, false});
    const Color water = mix(color("teal"), m.mist, 0.35);
    for (auto [width, c] : {std::pair{64.0, fade(ink, 0.35)}, {59.0, water}, {40.0, mix(water, m.mist, 0.2)}, {3.0, fade(lamp, 0.7)}})
        spline(cr, river, false), outline(cr, c, width * u);

    for (double y = 0.1; y < 1.05; y += 0.085)  // hills and trees row by row, so that near ones cover far ones
        for (double x = rnd(0, 0.08); x < 1.02; x += rnd(0.07, 0.13)) {
            const double px = x * w, py = y * h;
            bool free = true;
            for (const Point& p : stops) free = free && std::hypot(px - p.x, (py - p.y - 10 * u) * 1.2) > 78 * u;
            for (const Point& p : river) free = free && std::hypot(px - p.x, py - p.y) > 88 * u;
            if (!free) continue;
            Scope place(cr, px, py, u * rnd(0.75, 1.1));
            if (rnd(0, 1) < 0.3) pine(cr, 0, 0, 0.42, mix(color("pine"), m.near, 0.3));
            else {
                const Color c = mix(m.far, m.near, rnd(0.05, 0.4));
                leather(cr, "-52,8! -30,-22 -20,-34 -8,-14 8,-54 20,-62 34,-24 56,8! 0,14", c, 2);
                stroke(cr, "20,-58 16,-36 24,-22", fade(ink, 0.35), 2), stroke(cr, "-20,-30 -24,-14", fade(ink, 0.35), 2);
            }
        }
    for (auto [width, c] : {std::pair{11.0, ink}, {6.5, color("cinnabar")}}) {  // the road
        const double dash[] = {16 * u, 15 * u};
        cairo_set_dash(cr, dash, 2, 0);
        spline(cr, stops, false), outline(cr, c, width * u);
    }
    cairo_set_dash(cr, nullptr, 0, 0);
    for (std::size_t i = 0; i < stops.size(); ++i) {
        Scope place(cr, stops[i].x, stops[i].y, u);
        glow(cr, 0, 4, 46, fade(lamp, 0.9));
        cairo_scale(cr, 1, 0.5), disc(cr, 0, 12, 30), leather(cr, color("paper"), 3), cairo_scale(cr, 1, 2);
        if (i + 1 == stops.size()) tower(cr, 0, 6, 0.8, 3, color("maroon"), m.lights);
        else if (i % 3 == 2) tower(cr, 0, 6, 0.72, 1, color("pine"), m.lights);
        else fill(cr, "-2,6! -2,-46! 2,-46! 2,6!", ink), leather(cr, "2,-45! 32,-36! 2,-24!", color("cinnabar"), 2);
    }
    grain(cr, 0, 0, w, h, 0.9);
}

}  // namespace art
