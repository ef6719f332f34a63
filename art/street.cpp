#include "art/street.h"

#include <cmath>

#include "art/scenery.h"

namespace art {
namespace {

constexpr Color wood = hex(0x5a3436), stone = hex(0xa9a2ad);
constexpr double storey = 104;  // from the stones to the eaves

void panel(cairo_t* cr, double x, double y, double w, double h, Color c) { cairo_rectangle(cr, x, y, w, h), flat(cr, c); }

/// Paper windows over a low panel.
void lattice(cairo_t* cr, double x, double w, double foot)
{
    const double top = foot - storey + 12, low = foot - 34;
    wash(cr, top, low, {lit(warm, 0.3), hex(0xf0a850)}), cairo_rectangle(cr, x, top, w, low - top), cairo_fill(cr);
    for (int i = 0; i <= 4; ++i) cairo_move_to(cr, x + w * i / 4, top), cairo_rel_line_to(cr, 0, low - top);
    for (int i = 0; i <= 3; ++i) cairo_move_to(cr, x, top + (low - top) * i / 3), cairo_rel_line_to(cr, w, 0);
    outline(cr, wood, 2.6);
    panel(cr, x, low, w, foot - low, lit(wood, 0.08));
    roundRect(cr, x + 5, low + 6, w - 10, foot - low - 12, 2), outline(cr, fade(lamp, 0.3), 1.4);
}

void wares(cairo_t* cr, const std::string& name, double left, double right, double y, Random& rnd)
{
    static constexpr Color dyes[] = {hex(0xc9573f), hex(0x4f8a84), hex(0xe2a545), hex(0x6f7fae), hex(0xb5677c), hex(0x8a9a55)};
    const double wide = shapeNumber("ware/" + name, "wide", 20);
    for (double x = left + wide * 0.6; x < right - wide * 0.4; x += wide) {
        const double tone = rnd(0, 5.99), size = rnd(0.9, 1.06);
        Scope place(cr, x, y, size);
        drawShape(cr, "ware/" + name, Dyes{.slots = {{"main", dyes[int(tone)]}, {"accent", warm}}});
    }
}

/// Open to the street: shelves in lamplight, a counter, a short curtain.
void openBay(cairo_t* cr, const Shop& shop, double x, double w, Random& rnd)
{
    const double top = shop.foot - storey + 6;
    wash(cr, top, shop.foot, {hex(0xffe6a6), hex(0xf3b25c), hex(0xc87840)}), cairo_rectangle(cr, x, top, w, shop.foot - top), cairo_fill(cr);
    Scope inside(cr);
    cairo_rectangle(cr, x, top, w, shop.foot - top), cairo_clip(cr);
    if (shop.sells == "forge") {
        panel(cr, x, top, w, shop.foot - top, hex(0x8f4a33));
        for (int row = 0; row < 7; ++row)
            for (double k = x - row % 2 * 11.0; k < x + w; k += 22)
                roundRect(cr, k + 1, top + row * 15 + 1, 20, 13, 2), flat(cr, fade(row % 3 ? ink : lamp, 0.1));
        Scope hearth(cr, x + w / 2, shop.foot);
        drawShape(cr, "ware/forge", {});
        return;
    }
    for (double shelf : {top + 48, top + 74}) {
        panel(cr, x, shelf, w, 3.4, hex(0x8a4f35)), panel(cr, x, shelf + 3.4, w, 3, fade(ink, 0.14));
        wares(cr, shop.sells, x, x + w, shelf, rnd);
    }
    wash(cr, top, shop.foot - 20, {fade(hex(0xffd894), 0.1), fade(hex(0xd98a4c), 0.4)});  // all in the same lamplight
    cairo_rectangle(cr, x, top, w, storey - 26), cairo_fill(cr);
    const int strips = std::max(3, int(w / 24));
    for (int i = 0; i < strips; ++i) {  // of the curtain
        const double left = x + w * i / strips, wide = w / strips;
        cairo_move_to(cr, left + 0.6, top), cairo_rel_line_to(cr, wide - 1.2, 0), cairo_rel_line_to(cr, 0, 21),
            cairo_rel_curve_to(cr, -wide * 0.3, 4, -wide * 0.7, 4, -wide + 1.2, 0);
        cairo_close_path(cr), flat(cr, i % 2 ? shop.curtain : lit(shop.curtain, 0.12));
    }
    panel(cr, x, shop.foot - 19, w, 19, hex(0x7a4236)), panel(cr, x, shop.foot - 21, w, 3.4, hex(0xb8744a));
}

}  // namespace

void paintRoof(cairo_t* cr, double left, double right, double y, double high, Color tiles)
{
    const double lift = 13, in = high * 0.5;
    const auto trace = [&] {
        cairo_move_to(cr, left - 22, y - lift);
        cairo_curve_to(cr, left + in * 0.3, y - high * 0.22, left + in * 0.8, y - high * 0.6, left + in, y - high);
        cairo_line_to(cr, right - in, y - high);
        cairo_curve_to(cr, right - in * 0.8, y - high * 0.6, right - in * 0.3, y - high * 0.22, right + 22, y - lift);
        cairo_curve_to(cr, right + 4, y - 1, right - 12, y + 3, right - 34, y + 4), cairo_line_to(cr, left + 34, y + 4);
        cairo_curve_to(cr, left + 12, y + 3, left - 4, y - 1, left - 22, y - lift), cairo_close_path(cr);
    };
    {
        Scope below(cr, 0, 5);
        trace(), flat(cr, fade(evening, 0.32));
    }
    wash(cr, y - high, y, {lit(tiles, 0.16), tiles, dim(tiles, 0.24)}), trace(), cairo_fill(cr);
    {
        Scope ribs(cr);
        trace(), cairo_clip(cr);
        const double middle = (left + right) / 2, spread = (right - left) / (right - left - 2 * in);
        for (double k = -(right - left) / 2 - 30; k < (right - left) / 2 + 30; k += 10) {
            const double top = middle + k / spread;
            cairo_move_to(cr, top, y - high),
                cairo_curve_to(cr, top + (k - k / spread) * 0.2, y - high * 0.6, middle + k * 0.98, y - high * 0.3, middle + k, y + 5);
        }
        cairo_path_t* lines = cairo_copy_path(cr);
        outline(cr, fade(ink, 0.24), 2.6);
        cairo_translate(cr, -2, 0), cairo_append_path(cr, lines), outline(cr, fade(hex(0xffe3c0), 0.16), 1.4);
        cairo_path_destroy(lines);
    }
    trace(), outline(cr, fade(hex(0xffdcb0), 0.5), 1.5);
    const Color ridge = dim(tiles, 0.34);
    cairo_move_to(cr, left + in - 15, y - high - 13),
        cairo_curve_to(cr, left + in - 4, y - high - 8, left + in, y - high - 7, left + in + 10, y - high - 7);
    cairo_line_to(cr, right - in - 10, y - high - 7),
        cairo_curve_to(cr, right - in, y - high - 7, right - in + 4, y - high - 8, right - in + 15, y - high - 13);
    cairo_line_to(cr, right - in + 7, y - high + 4), cairo_line_to(cr, left + in - 7, y - high + 4), cairo_close_path(cr);
    set(cr, ridge), cairo_fill_preserve(cr), outline(cr, fade(hex(0xffdcb0), 0.34), 1.3);
}

void paintShop(cairo_t* cr, const Shop& shop)
{
    Random rnd{std::uint32_t(shop.left + 999)};
    const double w = shop.right - shop.left, top = shop.foot - storey;
    panel(cr, shop.left, top, w, storey, wood);
    const int bays = std::max(2, int(std::lround(w / 92)));
    const double bay = w / bays;
    for (int i = 0; i < bays; ++i) {
        const double x = shop.left + i * bay + 5;
        i == (bays > 2 ? 0 : 1) ? lattice(cr, x, bay - 10, shop.foot) : openBay(cr, shop, x, bay - 10, rnd);
    }
    for (int i = 0; i <= bays; ++i) {
        panel(cr, shop.left + i * bay - 5, top, 10, storey, lit(wood, 0.06)), panel(cr, shop.left + i * bay - 5, top, 2, storey, fade(lamp, 0.32));
        panel(cr, shop.left + i * bay - 7, shop.foot - 7, 14, 8, stone);
    }
    panel(cr, shop.left - 12, shop.foot, w + 24, 13, stone), panel(cr, shop.left - 12, shop.foot, w + 24, 2.4, lit(stone, 0.6));
    wash(cr, top, top + 22, {fade(ink, 0.5), fade(ink, 0)}), cairo_rectangle(cr, shop.left, top, w, 22), cairo_fill(cr);  // below the eaves
    paintRoof(cr, shop.left - 16, shop.right + 16, top + 8, 88, shop.roof);
}

void paintStall(cairo_t* cr, double x, double foot, const std::string& sells, Color awning)
{
    Random rnd{std::uint32_t(x)};
    const double half = 68, counter = foot - 42;
    Scope place(cr, x, 0);
    {
        Scope ground(cr, 0, foot + 2);
        cairo_scale(cr, 1, 0.16), glow(cr, 0, 0, half * 1.5, fade(evening, 0.75));
    }
    for (double k : {-half + 6, half - 12}) panel(cr, k, foot - 116, 6, 116, wood);
    wash(cr, counter, foot, {hex(0x9a5140), hex(0x6b3836)}), cairo_rectangle(cr, -half, counter, 2 * half, 38), cairo_fill(cr);
    for (int i = 1; i < 6; ++i) cairo_move_to(cr, -half + i * half / 3, counter + 5), cairo_rel_line_to(cr, 0, 32);
    outline(cr, fade(ink, 0.22), 1.5);
    panel(cr, -half - 6, counter - 5, 2 * half + 12, 7, hex(0xc98a58)), panel(cr, -half - 6, counter - 5, 2 * half + 12, 2, fade(lamp, 0.8));
    wares(cr, sells, -half, half, counter - 5, rnd);
    constexpr int strips = 9;
    for (int i = 0; i < strips; ++i) {
        const double top = 2 * (half - 8) / strips, low = 2 * (half + 20) / strips, l = -half + 8 + i * top, k = -half - 20 + i * low;
        cairo_move_to(cr, l, foot - 146), cairo_line_to(cr, l + top, foot - 146), cairo_line_to(cr, k + low, foot - 106);
        cairo_arc(cr, k + low / 2, foot - 106, low / 2, 0, M_PI), cairo_close_path(cr);
        flat(cr, i % 2 ? hex(0xf2e2cc) : awning);
    }
    wash(cr, foot - 146, foot - 98, {fade(lamp, 0.3), fade(evening, 0), fade(evening, 0.34)});
    cairo_move_to(cr, -half + 8, foot - 146), cairo_line_to(cr, half - 8, foot - 146), cairo_line_to(cr, half + 20, foot - 106);
    cairo_line_to(cr, -half - 20, foot - 106), cairo_close_path(cr), cairo_fill(cr);
    cairo_move_to(cr, -half + 6, foot - 146), cairo_line_to(cr, half - 6, foot - 146), outline(cr, dim(awning, 0.35), 4);
}

void paintGate(cairo_t* cr, double left, double right, double foot)
{
    const Color brick = hex(0x8d8398);
    const double top = foot - 176, middle = (left + right) / 2;
    panel(cr, middle - 74, top - 60, 148, 62, wood);
    for (int i = 0; i < 4; ++i) {
        const double x = middle - 66 + i * 34;
        wash(cr, top - 52, top - 16, {warm, glowing}), cairo_rectangle(cr, x, top - 50, 28, 32), cairo_fill(cr);
        for (int k = 1; k < 3; ++k)
            cairo_move_to(cr, x + k * 28 / 3.0, top - 50), cairo_rel_line_to(cr, 0, 32), cairo_move_to(cr, x, top - 50 + k * 32 / 3.0),
                cairo_rel_line_to(cr, 28, 0);
        outline(cr, wood, 2);
    }
    paintRoof(cr, middle - 92, middle + 92, top - 58, 56, hex(0x4f5f74));
    wash(cr, top, foot, {lit(brick, 0.14), dim(brick, 0.12)});
    cairo_move_to(cr, left, foot + 12), cairo_line_to(cr, left, top);
    for (double x = left; x < right - 1; x += 26)
        for (const auto& [dx, dy] : {std::pair{0, -13}, {15, -13}, {15, 0}, {26, 0}}) cairo_line_to(cr, std::min(right, x + dx), top + dy);
    cairo_line_to(cr, right, foot + 12), cairo_close_path(cr), cairo_fill_preserve(cr), outline(cr, fade(hex(0xffdcb0), 0.45), 1.6);
    int row = 0;
    for (double y = top + 14; y < foot + 10; y += 15, ++row) {
        cairo_move_to(cr, left, y), cairo_line_to(cr, right, y);
        for (double x = left + (row % 2 ? 15 : 30); x < right; x += 30)
            cairo_move_to(cr, x, y), cairo_rel_line_to(cr, 0, std::min(15.0, foot + 12 - y));
    }
    outline(cr, fade(evening, 0.34), 1.3);
    const auto arch = [&](double more) {
        cairo_move_to(cr, middle - 46 - more, foot + 13), cairo_line_to(cr, middle - 46 - more, foot - 58);
        cairo_arc(cr, middle, foot - 58, 46 + more, M_PI, 0), cairo_line_to(cr, middle + 46 + more, foot + 13), cairo_close_path(cr);
    };
    arch(9), flat(cr, lit(brick, 0.3)), wash(cr, foot - 104, foot + 13, {hex(0x6b3f3c), hex(0xd9803f), hex(0xffc46c)}), arch(0), cairo_fill(cr);
    glow(cr, middle, foot, 90, fade(glowing, 0.5));
}

void paintPaper(cairo_t* cr, const std::string& shape, double x, double foot, double size, bool turned, const Dyes& dyes)
{
    Scope place(cr, x, foot, size);
    cairo_rectangle(cr, -110, -150, 260, 260), cairo_clip(cr);
    cairo_push_group(cr);
    {
        Scope side(cr);
        cairo_scale(cr, turned ? -1 : 1, 1), drawShape(cr, shape, dyes);
    }
    cairo_pattern_t* cut = cairo_pop_group(cr);
    {
        Scope shadow(cr);
        const cairo_matrix_t down{1, 0, -0.42, -0.62, 0, 0};
        cairo_transform(cr, &down), set(cr, fade(evening, 0.26)), cairo_mask(cr, cut);
    }
    {
        Scope edge(cr, -1.2, -1);
        set(cr, hex(0xffe2b0)), cairo_mask(cr, cut);
    }
    cairo_set_source(cr, cut), cairo_paint(cr);
    cairo_pattern_destroy(cut);
}

}  // namespace art
