#include "art/scenery.h"

#include <cmath>
#include <stdexcept>
#include <vector>

namespace art {
namespace {

const std::map<std::string, Mood, std::less<>> moods = {
    {"dusk", {hex(0x8c3b3c), hex(0xdc7d44), hex(0xfad592), hex(0xfff0c0), hex(0xfbdca0), hex(0xcf8560), hex(0x54262f), hex(0xa8683f), hex(0xffd98a)}},
    {"moon", {hex(0x14203c), hex(0x2d4c6e), hex(0x8fb4b6), hex(0xfbf3d4), hex(0xb4d0cc), hex(0x5f8699), hex(0x16263a), hex(0x3f5f6c), hex(0xffc96b)}},
    {"stars",
        {hex(0x0f1c40), hex(0x1c3564), hex(0x8a5f80), hex(0xfbf3d4), hex(0x62558e), hex(0x463c74), hex(0x17142e), hex(0x2a2450), hex(0xffc96b)}},
    {"spring",
        {hex(0x7fb0a6), hex(0xcfdcb4), hex(0xf9ecc8), hex(0xfffbe6), hex(0xf4efcf), hex(0x93b9a0), hex(0x2a5248), hex(0x8a9a5c), hex(0xffe0a0)}},
    {"snow", {hex(0x5e7088), hex(0xaab8c0), hex(0xf0e8da), hex(0xfff6e2), hex(0xf2eee6), hex(0xa4b4be), hex(0x37475a), hex(0xd5d6d2), hex(0xffd080)}},
};

/// A flat piece of paper with a light edge.
void paper(cairo_t* cr, const char* points, Color c, double edge = 0.5)
{
    spline(cr, parsePoints(points));
    set(cr, c), cairo_fill_preserve(cr);
    outline(cr, fade(lit(c, 0.5), edge), 1.6);
}

}  // namespace

const Mood& moodOf(const Recipe& scene)
{
    const auto it = moods.find(scene.text("mood", "dusk"));
    if (it == moods.end()) throw std::runtime_error("unknown mood " + scene.text("mood", ""));
    return it->second;
}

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
    Scope top(cr, 0, -(floors - 1) * 44, 1 - (floors - 1) * 0.13);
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

void blossomTree(cairo_t* cr, double x, double y, double s, Color c)
{
    Scope scope(cr, x, y, s);
    const Color bark = hex(0x5a3328);
    fill(cr, "-8,4! -4,-36 -14,-70 0,-112! 4,-112! -2,-74 10,-36 10,4!", bark);
    stroke(cr, "-6,-58 -34,-78 -48,-80", bark, 5), stroke(cr, "0,-66 26,-84 44,-86", bark, 5);
    const double pads[][3] = {{-48, -88, 27}, {44, -96, 28}, {-24, -114, 32}, {18, -124, 34}, {-4, -146, 28}};
    for (const auto& [px, py, r] : pads) {
        for (int k = 0; k < 6; ++k) disc(cr, px + r * 0.55 * std::cos(k * 1.047), py + r * 0.42 * std::sin(k * 1.047), r * 0.5);
        flat(cr, mix(c, lamp, py < -120 ? 0.28 : 0.1));
        for (int k = 0; k < 5; ++k) disc(cr, px + r * 0.7 * std::cos(k * 1.9 + r), py + r * 0.45 * std::sin(k * 2.3 + r), 2.6);
        flat(cr, fade(lamp, 0.85));
    }
}

void tent(cairo_t* cr, double x, double y, double s, Color c)
{
    Scope scope(cr, x, y, s);
    fill(cr, "-2,-84! -2,-116! 2,-116! 2,-84!", dim(c, 0.4));
    paper(cr, "2,-114! 34,-106! 2,-96!", mix(c, color("cinnabar"), 0.5));
    paper(cr, "-74,4! -40,-46 0,-90! 40,-46 74,4!", c);
    fill(cr, "-16,4! 0,-62! 16,4!", dim(c, 0.42));
    for (const char* fold : {"0,-88 -28,-40 -46,4", "0,-88 28,-40 46,4"}) stroke(cr, fold, fade(ink, 0.2), 2);
}

void rock(cairo_t* cr, double x, double y, double s, Color c)
{
    Scope scope(cr, x, y, s);
    paper(cr, "-60,4! -52,-26! -30,-50! 0,-58! 22,-44! 34,-50! 56,-20! 64,4!", c);
    fill(cr, "22,-44! 34,-50! 56,-20! 64,4! 30,4! 12,-16!", fade(ink, 0.16));
    fill(cr, "-30,-50! 0,-58! -8,-34! -34,-24!", fade(lamp, 0.16));
}

void tuft(cairo_t* cr, Random& rnd, double x, double y, double s, Color c)
{
    for (int i = 0; i < 9; ++i) {
        const double lean = rnd(-34, 34), size = rnd(0.6, 1.15), dx = rnd(-30, 30);
        Scope scope(cr, x + dx * s, y, s * size, lean);
        fill(cr, "-4,4! -2,-26 5,-58! 4,-24 4,4!", i % 3 ? c : lit(c, 0.22));
    }
}

void lantern(cairo_t* cr, double x, double y, double s, Color c)
{
    Scope scope(cr, x, y, s);
    glow(cr, 0, 26, 46, fade(lamp, 0.55));
    stroke(cr, "0,0 0,10", dim(c, 0.6), 2);
    paper(cr, "0,8 16,14 20,26 16,38 0,44 -16,38 -20,26 -16,14", c, 0.9);
    for (const char* rib : {"-1,9 -10,26 -1,43", "1,9 10,26 1,43"}) stroke(cr, rib, fade(lamp, 0.6), 1.4);
    fill(cr, "-8,6! 8,6! 8,11! -8,11!", color("gold")), fill(cr, "-8,41! 8,41! 8,46! -8,46!", color("gold"));
    stroke(cr, "0,46 0,60", color("gold"), 3);
}

void house(cairo_t* cr, double x, double y, double s, double w, Color wood, Color roof, Color lights)
{
    Scope scope(cr, x, y, s);
    const double half = w / 2;
    cairo_rectangle(cr, -half, -124, w, 124), flat(cr, dim(wood, 0.1));
    cairo_rectangle(cr, -half - 8, -12, w + 16, 14), flat(cr, mix(wood, color("ash"), 0.55));
    const int bays = std::max(3, int(w / 66));
    for (int i = 0; i < bays; ++i) {  // lit lattice between the posts
        const double step = w / bays, left = -half + i * step + 8, wide = step - 16;
        wash(cr, -100, -12, {lights, mix(lights, color("orange"), 0.45)});
        cairo_rectangle(cr, left, -100, wide, 88), cairo_fill(cr);
        for (double k = 0; k <= wide + 0.1; k += wide / 3) cairo_move_to(cr, left + k, -100), cairo_line_to(cr, left + k, -12);
        for (double k = -100; k < -40; k += 15) cairo_move_to(cr, left, k), cairo_line_to(cr, left + wide, k);
        outline(cr, dim(wood, 0.35), 2.4);
        cairo_rectangle(cr, left, -42, wide, 30), flat(cr, dim(wood, 0.22));
    }
    cairo_move_to(cr, -half - 34, -112);  // roof with lifted corners
    cairo_curve_to(cr, -half, -118, -half + 12, -150, -half + 30, -176);
    cairo_line_to(cr, half - 30, -176);
    cairo_curve_to(cr, half - 12, -150, half, -118, half + 34, -112);
    cairo_curve_to(cr, half, -106, -half, -106, -half - 34, -112);
    cairo_path_t* edge = cairo_copy_path(cr);
    wash(cr, -176, -106, {lit(roof, 0.12), roof, dim(roof, 0.2)}), cairo_fill(cr);
    {
        Scope tiles(cr);
        cairo_append_path(cr, edge), cairo_clip(cr);
        for (double k = -half - 30; k < half + 40; k += 12) cairo_move_to(cr, k, -106), cairo_line_to(cr, k * 0.86, -178);
        outline(cr, fade(ink, 0.22), 2);
    }
    cairo_append_path(cr, edge), cairo_path_destroy(edge), outline(cr, fade(lit(roof, 0.6), 0.7), 2);
    roundRect(cr, -half + 22, -184, w - 44, 10, 4), flat(cr, dim(roof, 0.25));
}

}  // namespace art
