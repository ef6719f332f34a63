// The main city: three layers that move at different speeds, and what stands along the street.
#include <cmath>

#include "art/landscape.h"
#include "art/places.h"
#include "art/street.h"

namespace art {
namespace {

Color tilesOf(const std::string& name) { return name == "teal" ? hex(0x3f6468) : name == "plum" ? hex(0x5d5670) : hex(0x4f5f74); }

/// Rows of the same stones fit together sideways, so that the tile repeats without a seam.
void paving(cairo_t* cr, double w, double top, double bottom)
{
    static constexpr Color tints[] = {hex(0xcfc8c6), hex(0xc2bbc0), hex(0xd6cdc6), hex(0xb9b1ba)};
    static constexpr double shifts[] = {0.1, 0.6, 0.32, 0.85, 0.44, 0.93, 0.2, 0.7, 0.5};  // no joint runs on from row to row
    const Color joints = hex(0x9c93a8), far = hex(0x9d97a6);
    cairo_rectangle(cr, 0, top, w, bottom - top), flat(cr, joints);
    double y = top + 2;
    for (int row = 0; y < bottom; ++row) {
        const double high = 13 + row * 5.4, depth = (y - top) / (bottom - top);
        const int stones = 12 - row;
        const double step = w / stones;
        for (int i = -1; i <= stones; ++i) {
            const int same = (i + stones) % stones;  // the one that is cut by both edges
            const double x = (i + shifts[row % 9]) * step;
            const Color c = mix(tints[(same * 7 + row * 3 + same * same) % 4], far, 0.42 * depth);
            roundRect(cr, x + 0.9, y + 0.9, step - 1.8, high - 1.8, 3.4), flat(cr, c);
            cairo_move_to(cr, x + 5, y + 2.4), cairo_line_to(cr, x + step - 5, y + 2.4), outline(cr, fade(hex(0xfff4e4), 0.6), 1.5);
            if ((same + row) % 4 == 1) {  // worn by feet
                cairo_move_to(cr, x + step * 0.3, y + high * 0.62), cairo_rel_line_to(cr, step * 0.16, 1.5), cairo_rel_line_to(cr, step * 0.1, -1);
                outline(cr, fade(joints, 0.6), 1.3);
            }
        }
        y += high;
    }
    wash(cr, top, top + 46, {fade(evening, 0.42), fade(evening, 0)}), cairo_rectangle(cr, 0, top, w, 46), cairo_fill(cr);
    wash(cr, bottom - 76, bottom, {fade(evening, 0), fade(evening, 0.34)}), cairo_rectangle(cr, 0, bottom - 76, w, 76), cairo_fill(cr);
}

void blossoms(cairo_t* cr, double x, double foot, double size)
{
    Random rnd{std::uint32_t(x + 5000)};
    Scope place(cr, x, foot, size);
    {
        Scope ground(cr);
        cairo_scale(cr, 1, 0.18), glow(cr, 20, 8, 74, fade(evening, 0.7));
    }
    const Color bark = hex(0x54394a);
    fill(cr, "-11,3! -6,-34 -15,-68 -4,-100! 4,-100! -2,-70 10,-36 12,3!", bark),
        fill(cr, "2,3! 3,-34 -2,-66 2,-100! 4,-100! -2,-70 10,-36 12,3!", dim(bark, 0.3));
    for (const auto& [branch, width] :
        {std::pair{"-8,-60 -34,-88 -58,-96", 7.0}, {"0,-62 26,-90 54,-102", 7}, {"-2,-92 -14,-120 -20,-136", 6}, {"2,-92 16,-118 26,-134", 5}})
        stroke(cr, branch, bark, width);
    static constexpr double pads[][3] = {
        {-60, -98, 27}, {58, -106, 29}, {-30, -112, 32}, {26, -118, 34}, {-4, -132, 33}, {-38, -138, 25}, {40, -142, 26}, {2, -158, 27}};
    const Color far = hex(0xb27488), near = hex(0xdb9a9e), bright = hex(0xf6c6b4);
    for (int layer = 0; layer < 3; ++layer)
        for (const auto& [px, py, r] : pads) {
            const double out = layer ? 1 - layer * 0.2 : 1.06;
            for (int k = 0; k < 11; ++k) {
                const double turn = k * 0.571 + px, reach = rnd(0.34, 0.86) * r * out, dot = rnd(0.24, 0.44) * r * out;
                disc(cr, px + reach * std::cos(turn) - layer * 3, py + reach * 0.74 * std::sin(turn) - layer * 4.4, dot);
            }
            flat(cr, layer == 0 ? far : fade(layer == 1 ? near : bright, layer == 1 ? 0.9 : 0.36));
        }
    for (int i = 0; i < 60; ++i) {
        const double a = rnd(0, 6.28), out = rnd(0, 1), r = rnd(1.2, 2.6);
        disc(cr, 92 * out * std::cos(a), -122 + 48 * out * std::sin(a), r), flat(cr, fade(hex(0xfff0d8), 0.85));
    }
    for (int i = 0; i < 16; ++i) {  // fallen ones
        const double dx = rnd(-90, 100), dy = rnd(2, 40);
        Scope petal(cr, dx, dy);
        cairo_scale(cr, 1, 0.5), disc(cr, 0, 0, 2.6), flat(cr, fade(near, 0.85));
    }
}

/// Warm light falls out of the open shops.
void pools(cairo_t* cr, double left, double right, double foot)
{
    const auto pool = [&](double wide, double high, Color c) {
        Scope place(cr, (left + right) / 2, foot + 10);
        cairo_rectangle(cr, -wide, 0, 2 * wide, 200), cairo_clip(cr);
        cairo_scale(cr, 1, high / wide), glow(cr, 0, 0, wide, c);
    };
    pool((right - left) * 0.74, 118, fade(glowing, 0.8)), pool((right - left) * 0.52, 62, fade(hex(0xffdc98), 0.9));
}

}  // namespace

void drawCityRoofs(cairo_t* cr, const Recipe& scene, double w, double h)
{
    Random rnd{std::uint32_t(scene.number("seed", 1) * 7919)};
    const auto pagoda = [&](double x, double foot, double size, int floors) {
        const Color c = hex(0x7d6a86);
        for (int i = 0; i < floors; ++i) {
            const double y = foot - i * 52 * size, half = (44 - i * 6) * size;
            cairo_rectangle(cr, x - half, y - 50 * size, half * 2, 52 * size), flat(cr, dim(c, 0.08));
            for (double k : {-0.55, 0.0, 0.55})
                roundRect(cr, x + k * half - 5 * size, y - 28 * size, 10 * size, 17 * size, 2), flat(cr, fade(warm, 0.9));
            paintRoof(cr, x - half - 10 * size, x + half + 10 * size, y - 38 * size, 24 * size, c);
        }
        cairo_move_to(cr, x - 3, foot - floors * 52 * size - 8), cairo_line_to(cr, x, foot - floors * 52 * size - 38),
            cairo_line_to(cr, x + 3, foot - floors * 52 * size - 8);
        flat(cr, dim(c, 0.1));
    };
    for (const auto& [x, size, floors] : {std::tuple{300.0, 0.9, 3}, {760, 1.25, 3}, {1240, 0.85, 4}, {1700, 1.3, 3}, {2130, 0.95, 3}})
        pagoda(x, h * 0.62, size, floors);
    for (int row = 0; row < 2; ++row)  // the sea of roofs, nearer ones darker
        for (double x = -60 - row * 90; x < w + 60;) {
            const double wide = rnd(150, 230), y = h * (0.53 + row * 0.13) + rnd(-12, 12), high = rnd(50, 66);
            const Color tiles = row ? mix(hex(0x5f5a78), hex(0x56647c), rnd(0, 1)) : mix(hex(0x82708c), hex(0x76708e), rnd(0, 1));
            cairo_rectangle(cr, x + 6, y, wide - 12, h), flat(cr, mix(tiles, hex(0x6b2f26), 0.3));
            for (double k = x + 24; k < x + wide - 30; k += 27)
                if (rnd(0, 1) < 0.7) cairo_rectangle(cr, k, y + 13, 13, 15), flat(cr, fade(warm, 0.75));
            paintRoof(cr, x, x + wide, y + 6, high, tiles);
            x += wide * rnd(0.82, 1.0);
        }
    wash(cr, h * 0.5, h, {fade(hex(0xf0b088), 0), fade(hex(0xd99a90), 0.45)});
    cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);  // haze between the roofs, none over the clear sky
    cairo_rectangle(cr, 0, h * 0.5, w, h), cairo_fill(cr);
    cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
}

void drawStreet(cairo_t* cr, const Recipe&, double w, double h)
{
    const double street = h - 192, top = street - 76;
    wash(cr, top, street, {hex(0xcdbfc4), hex(0xa99bb0)}), cairo_rectangle(cr, 0, top, w, 80), cairo_fill(cr);  // garden wall with a coping of tiles
    for (int i = 0; i < 3; ++i) {
        const double x = w / 6 + i * w / 3;
        roundRect(cr, x - 34, top + 20, 68, 38, 12), flat(cr, hex(0x7f6f8c));
        for (int k = -3; k <= 3; ++k) cairo_move_to(cr, x + k * 9, top + 20), cairo_rel_line_to(cr, 0, 38);
        outline(cr, hex(0xcdbfc4), 2.4);
    }
    const Color tiles = tilesOf("teal");
    wash(cr, top - 20, top + 4, {lit(tiles, 0.16), dim(tiles, 0.25)}), cairo_rectangle(cr, 0, top - 20, w, 22), cairo_fill(cr);
    for (int i = 0; i < 50; ++i) disc(cr, (i + 0.5) * w / 50, top + 2, w / 104);
    flat(cr, dim(tiles, 0.16));
    for (int i = 0; i < 50; ++i) cairo_move_to(cr, i * w / 50, top - 20), cairo_rel_line_to(cr, 0, 20);
    outline(cr, fade(ink, 0.26), 2);
    cairo_move_to(cr, 0, top - 20), cairo_rel_line_to(cr, w, 0), outline(cr, fade(hex(0xffdcb0), 0.5), 1.6);
    paving(cr, w, street, h);
}

void drawStalls(cairo_t* cr, const Recipe& scene, double w, double h)
{
    const double aside = scene.number("begins", 300), foot = h - 200;
    Scope street(cr, aside);
    const std::vector<std::string> lines = shapeList("street/main");
    for (const std::string& text : lines)
        if (const Recipe line(text); line.kind == "shop") pools(cr, line.number("from", 0), line.number("to", w), foot);
    for (const std::string& text : lines) {
        const Recipe line(text);
        const double from = line.number("from", 0), to = line.number("to", 0);
        if (line.kind == "gate") paintGate(cr, from, to, foot);
        else if (line.kind == "shop")
            paintShop(cr, {from, to, foot, line.text("sells", "cloth"), tilesOf(line.text("roof", "slate")), line.tint("curtain", "maroon")});
        for (const Point& at : line.points("at")) {
            const double size = line.number("size", 1);
            if (line.kind == "light") glow(cr, at.x, h - at.y, 58, fade(hex(0xffb468), 0.62));
            else if (line.kind == "tree") blossoms(cr, at.x, h - at.y, size);
            else if (line.kind == "stall") paintStall(cr, at.x, h - at.y, line.text("sells", "bun"), line.tint("awning", "cinnabar"));
            else if (line.kind == "paper") {
                const std::string is = line.text("is", "man");
                const Dyes dyes{.slots = {{"robe", mix(mix(line.tint("robe", "ash"), hex(0xb9a2a4), 0.3), evening, 0.28)},
                                    {"trim", mix(line.tint("trim", "white"), evening, 0.3)}, {"hair", hex(0x3d2f42)}}};
                paintPaper(cr, (hasShape("person/" + is) ? "person/" : "thing/") + is, at.x, h - at.y, size, line.number("flip", 0) > 0, dyes);
            }
        }
    }
}

}  // namespace art
