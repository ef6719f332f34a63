// Words, seals, digits and the game's name.
#include <cmath>

#include "art/brush.h"
#include "art/interface.h"
#include "art/lacquer.h"
#include "art/skin.h"
#include "art/words.h"

namespace art {
namespace {

struct WordStyle {
    Lettering letters;
    double lean = 0;
    bool overFight = false;
};

/// A coloured edge inside a nearly black one: such letters can be read on anything, be it as bright as fire.
void labelOverFight(cairo_t* cr, Lettering s, const std::string& text, double x, double y, Color c)
{
    s.edge = dim(c, 0.82), s.line = 3.8;
    label(cr, s, text, x, y, Align::Center);
    s.edge = c, s.line = 2.3;
    label(cr, s, text, x, y, Align::Center);
}

/// The colours of a shout, light above and strong below; its edge is a deep shade of the same.
Lettering dyed(Lettering s, const Recipe& r)
{
    if (r.text("color", "").empty()) return s;
    const Color c = r.tint("color", "gold");
    s.fill = lit(c, 0.85), s.lower = c, s.edge = dim(c, 0.85);
    return s;
}

WordStyle styleOf(const Recipe& r)
{
    static const std::map<std::string, WordStyle> styles = {
        {"title", {titleText}},
        {"button", {redButtonText}},
        {"inline", {{kai, 22, hex(0xffedb0), hex(0xf0b64a), hex(0x4a140e), 2.2, 0.6}}},
        {"small", {{kai, 20, hex(0xfff6dc), hex(0xffdf9a), hex(0x3c130c), 2, 0.5}}},
        {"plain", {{kai, 24, hex(0xfff6dc), hex(0xffdf9a), hex(0x3c130c), 0, 0.8}}},
        {"dark", {{kai, 22, hex(0x5a1f14), hex(0x5a1f14), hex(0xfff3d6), 0, 0.7}}},
        {"shout", {{kai, 50, hex(0xfff0a0), hex(0xff8a3a), hex(0x4a140e), 4.5, 2.4}, 0.18}},
        {"cry", {{kai, 25, lamp, color("gold"), ink, 3.8, 1}, 0, true}},
        {"name", {{kai, 58, hex(0xfff3c4), hex(0xf0a63a), hex(0x4a140e), 5, 2}}},
    };
    const auto it = styles.find(r.text("style", "inline"));
    if (it == styles.end()) throw std::runtime_error("unknown style " + r.text("style", ""));
    WordStyle style = it->second;
    style.letters = dyed(style.letters, r);
    style.letters.size = r.number("size", style.letters.size);
    return style;
}

void word(cairo_t* cr, const Recipe& r, double w, double h)
{
    const WordStyle style = styleOf(r);
    Scope s(cr, w / 2, h / 2);
    if (r.text("down", "") == "yes") {
        const double step = style.letters.size * 1.08, count = double(letters(r.kind).size());
        return labelDown(cr, style.letters, r.kind, 0, -step * count / 2);
    }
    const cairo_matrix_t lean{1, 0, -style.lean, 1, 0, 0};
    cairo_transform(cr, &lean);
    if (style.overFight) {
        const Color c = r.tint("color", "gold");
        Lettering letters = style.letters;
        letters.fill = hex(0xfffbea), letters.lower = lit(c, 0.4);
        labelOverFight(cr, letters, r.kind, 0, -r.number("up", 0), dim(c, 0.5));
    } else label(cr, style.letters, r.kind, 0, 0, Align::Center);
}

/// One character to a cell, as the numbers of the fight are put together.
void digits(cairo_t* cr, const Recipe& r, double w, double h)
{
    const std::vector<std::string> all = letters(r.kind);
    const double cell = w / double(all.size());
    Lettering s = dyed({kai, h * 0.96, hex(0xffffff), hex(0xffe9b0), hex(0x2a1410), h * 0.09, h * 0.05}, r);
    s.size = std::min(s.size, cell * 1.42);
    const auto middle = [cell](std::size_t i) { return (double(i) + 0.5) * cell; };
    if (r.text("over", "") != "fight") {
        for (std::size_t i = 0; i < all.size(); ++i) label(cr, s, all[i], middle(i), h / 2, Align::Center);
        return;
    }
    const Color c = r.tint("color", "cinnabar");
    const Lettering bright{kai, h * 0.86, hex(0xffffff), lit(c, 0.7), c, 0, 1};
    for (std::size_t i = 0; i < all.size(); ++i) labelOverFight(cr, bright, all[i], middle(i), h / 2, c);
}

/// The letters of a picture font, in rows of square cells.
void fontLetters(cairo_t* cr, const Recipe& r, double w, double)
{
    const WordStyle style = styleOf(r);
    const int columns = int(r.number("columns", 24));
    const double cell = w / columns;
    int i = 0;
    for (const std::string& letter : letters(r.kind)) {
        Scope s(cr, (i % columns + 0.5) * cell, (i / columns + 0.5) * cell);
        const cairo_matrix_t lean{1, 0, -style.lean, 1, 0, 0};
        cairo_transform(cr, &lean);
        label(cr, style.letters, letter, 0, 0, Align::Center), ++i;
    }
}

void seal(cairo_t* cr, const Recipe& r, double w, double h)
{
    if (letters(r.kind).size() < 2) return drawSeal(cr, w / 2, h / 2, std::min(w, h) - 3.4, r.kind, r.tint("color", "cinnabar"));
    roundRect(cr, 1.2, 1.2, w - 2.4, h - 2.4, h * 0.14), piece(cr, 0, h, {hex(0xd8432b), hex(0xb52a1c)}, 2.2);
    roundRect(cr, h * 0.11, h * 0.11, w - h * 0.22, h * 0.78, h * 0.08), outline(cr, lamp, 1.4);
    label(cr, {kai, h * 0.62, lamp, lamp, ink, 0, 0.4}, r.kind, w / 2, h / 2, Align::Center);
}

void vip(cairo_t* cr, const Recipe& r, double w, double h)  // on a small ribbon
{
    polygon(cr, {{1, 4}, {w - 1, 4}, {w - 8, h / 2}, {w - 1, h - 4}, {1, h - 4}, {8, h / 2}});
    piece(cr, 0, h, {hex(0xe25a3c), hex(0x8a1c15)}, 2);
    label(cr, {kai, h * 0.62, hex(0xfff3c4), hex(0xf0b64a), hex(0x4a140e), 2, 0.8}, r.kind, w / 2, h / 2, Align::Center);
}

void wave(cairo_t* cr, const Recipe& r, double w, double h)  // announces a wave of enemies
{
    wash(cr, 0, h, {fade(ink, 0.2), fade(ink, 0.85), fade(ink, 0.2)});
    polygon(cr, {{0, h / 2}, {34, 8}, {w - 34, 8}, {w, h / 2}, {w - 34, h - 8}, {34, h - 8}}), cairo_fill(cr);
    for (double y : {11.0, h - 11}) cairo_move_to(cr, 40, y), cairo_line_to(cr, w - 40, y), outline(cr, color("gold"), 2);
    label(cr, {kai, 46, hex(0xfff3c4), hex(0xf0a63a), hex(0x4a140e), 4, 2}, r.kind, w / 2, h / 2, Align::Center);
}

void total(cairo_t* cr, const Recipe& r, double w, double h)  // words at the left, room for a number at the right
{
    wash(cr, 0, h, {fade(ink, 0.72), fade(ink, 0.5)});
    plaque(cr, 4, 12, w - 8, h - 24, 10), cairo_fill(cr);
    plaque(cr, 4, 12, w - 8, h - 24, 10), outline(cr, fade(brassLight, 0.8), 2);
    label(cr, {kai, 24, hex(0xfff3c4), hex(0xf0a63a), hex(0x4a140e), 3, 1}, r.kind, 16, h / 2);
}

void fightButton(cairo_t* cr, const Recipe& r, double w, double h)
{
    const bool pressed = r.number("pressed", 0) > 0;
    Scope s(cr, w / 2, h / 2, pressed ? 0.95 : 1);
    drawButton(cr, -w / 2 + 8, -h / 2 + 6, w - 16, h - 16, Button::Gold, "");
    Lettering letters = goldButtonText;
    letters.size = 32;
    label(cr, letters, r.kind, 0, -2, Align::Center);
}

/// The game's name in four strokes of courage, and its motto as the seal below them.
void logo(cairo_t* cr, const Recipe&, double w, double h)
{
    Scope middle(cr, w / 2, h / 2, w / 610);
    {
        Scope slant(cr, 0, 0, 1, -2.5);
        cairo_translate(cr, -290, -68), brushStroke(cr, 560, 136, hex(0x431012), 3);
    }
    brushLetter(cr, "山", -176, 2, 108, -3), brushLetter(cr, "水", -60, 4, 104, 2);
    brushLetter(cr, "聚", 58, -10, 118, -1), brushLetter(cr, "义", 178, -8, 126, 2);
    Scope seal(cr, 262, 38, 1, 3);
    roundRect(cr, -26, -47, 52, 94, 5), set(cr, hex(0xd0301c)), cairo_fill_preserve(cr), outline(cr, fade(ink, 0.5), 1.4);
    for (int i = 0; i < 26; ++i) {  // stone chips off
        const double along = i * 11.2, side = i % 3 * 0.7;
        along < 94        ? disc(cr, -26 - side, along - 47, 1.6)
            : along < 188 ? disc(cr, 26 + side, along - 141, 1.6)
                          : disc(cr, along - 214, i % 2 ? 47 : -47, 1.5);
    }
    flat(cr, hex(0x5c1512));
    roundRect(cr, -21, -42, 42, 84, 3), outline(cr, hex(0xffe6c0), 1.6);
    const Lettering small{kai, 19, hex(0xffeccc), hex(0xffeccc), ink, 0, 0.6};
    labelDown(cr, small, "四海之内", 10, -39), labelDown(cr, small, "皆兄弟", -10, -29);
}

}  // namespace

std::pair<double, double> wordSize(const Recipe& r)
{
    const WordStyle style = styleOf(r);
    const Lettering& s = style.letters;
    const double edge = 2 * s.line + s.weight + 2, h = std::ceil(s.size * 1.04 + edge);
    return {std::ceil(labelWidth(s, r.kind) + edge + style.lean * h), h};
}

double wordStep(const Recipe& r)
{
    const Lettering letters = styleOf(r).letters;
    return labelWidth(letters, r.kind) + letters.line * 1.2;
}

const Skins wordSkins = {{"word", word}, {"digits", digits}, {"letters", fontLetters}, {"seal", seal}, {"logo", logo}, {"vip", vip}, {"wave", wave},
    {"total", total}, {"fightbutton", fightButton}};

}  // namespace art
