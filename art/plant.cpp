#include "art/plant.h"

#include <cmath>

namespace art {
namespace {

struct Spot {
    double x, y, size;  // or turn
};
using Spots = std::initializer_list<Spot>;
constexpr Color green = hex(0x3f9a6b), deep = hex(0x2c6350);

void stem(cairo_t* cr, const char* points, double width = 4.5) { stroke(cr, points, ink, width + 2.6), stroke(cr, points, green, width); }

/// A leaf from its foot at x, y; 0 degrees points up.
void leaf(cairo_t* cr, double x, double y, double length, double degrees, Color c = green, double fat = 0.34)
{
    Scope s(cr, x, y, length / 40, degrees);
    cairo_scale(cr, fat / 0.34, 1);
    leather(cr, "0,0! -13,-16 0,-40! 13,-16", c, 2.2);
    stroke(cr, "0,-6 0,-28", fade(ink, 0.4), 1.6);
}

/// Petals round a middle; thin ones look like a daisy, fat ones like a plum blossom.
void blossom(cairo_t* cr, double x, double y, double radius, int petals, double fat, Color petal, Color middle, double share = 0.3)
{
    Scope s(cr, x, y, radius / 30);
    for (int i = 0; i < petals; ++i) {
        Scope one(cr, 0, 0, 1, i * 360.0 / petals);
        cairo_scale(cr, fat, 1);
        leather(cr, "0,0! -10,-14 -8,-27 0,-30 8,-27 10,-14", petal, 2);
    }
    disc(cr, 0, 0, 30 * share), leather(cr, middle, 2);
}

void lily(cairo_t* cr, Color a, Color b, int petals)
{
    stem(cr, "0,-8 2,20 0,46"), leaf(cr, 1, 34, 34, 56), leaf(cr, 0, 40, 34, -56);
    Scope s(cr, 0, -14);
    for (int i = 0; i < petals; ++i) {
        Scope one(cr, 0, 0, 1, i * 360.0 / petals);
        leather(cr, "0,0! -10,-16 0,-36! 10,-16", a, 2.2);
        stroke(cr, "0,-6 0,-24", fade(b, 0.8), 2);
    }
    for (int i = 0; i < 5; ++i) {
        Scope one(cr, 0, 0, 1, 36 + i * 72);
        stroke(cr, "0,0 0,-13", b, 1.8), disc(cr, 0, -14, 2.6), leather(cr, b, 1.4);
    }
}

void bell(cairo_t* cr, Color a, Color b)
{
    stem(cr, "0,46 -2,10 6,-24 22,-26"), leaf(cr, -1, 34, 30, -60), leaf(cr, 0, 38, 32, 54), leaf(cr, -1, 20, 24, -40);
    Scope s(cr, 20, -22);
    for (int i = 0; i < 3; ++i) disc(cr, (i - 1) * 6, 24, 3.4), leather(cr, b, 1.6);
    leather(cr, "-4,-6! -18,6 -20,24! -10,18! 0,28! 10,18! 20,24! 18,6 4,-6!", a, 2.4);
    stroke(cr, "0,2 0,18", fade(ink, 0.35), 1.8);
}

void ball(cairo_t* cr, Color a, Color b, int count)  // many small blossoms on one head
{
    stem(cr, "0,-6 0,46", 5), leaf(cr, 0, 46, 44, -34, deep, 0.22), leaf(cr, 0, 46, 44, 34, deep, 0.22);
    for (int i = 0; i < count; ++i) {
        const double t = i * 2.4, r = 25 * std::sqrt((count - i - 0.5) / count);
        blossom(cr, r * std::cos(t), -18 + r * std::sin(t) * 0.9, 12, 5, 0.9, a, b, 0.34);
    }
}

void ivy(cairo_t* cr, Color a, Color b, int count)
{
    stem(cr, "-18,46 14,26 -14,2 14,-18 -6,-42", 4);
    for (int i = 0; i < count; ++i) {
        const double t = double(i) / (count - 1), side = i % 2 ? 1 : -1;
        Scope s(cr, side * 17 + (t - 0.5) * 6, 38 - t * 78, 0.62, side * 38);
        leather(cr, "0,16! -10,10! -24,12! -18,-2! -22,-14! -8,-12! 0,-28! 8,-12! 22,-14! 18,-2! 24,12! 10,10!", mix(a, b, i % 3 * 0.25), 2.8);
        stroke(cr, "0,10 0,-14", fade(lamp, 0.6), 2);
    }
}

void cluster(cairo_t* cr, Color a, Color b, int petals)
{
    stem(cr, "0,46 0,10 -14,-8"), stem(cr, "0,30 12,10 18,-4"), leaf(cr, 0, 40, 32, 62), leaf(cr, 0, 42, 34, -60), leaf(cr, 6, 20, 24, 70, deep);
    for (const auto& [x, y, r] : Spots{{-18, -2, 17}, {20, -2, 17}, {0, -24, 20}}) blossom(cr, x, y, r, petals, petals < 5 ? 1.5 : 1.15, a, b, 0.24);
}

void berry(cairo_t* cr, Color a, Color b)
{
    stem(cr, "0,46 -2,8 0,-24"), leaf(cr, -1, 20, 34, -64), leaf(cr, 0, 12, 34, 60), leaf(cr, -1, -8, 26, -44, deep), leaf(cr, 0, -20, 24, 8);
    for (const auto& [x, y, size] : Spots{{-22, 24, 0.9}, {22, 26, 0.9}, {2, 4, 1.05}}) {
        Scope s(cr, x, y, size);
        for (int row = 3; row >= 0; --row)
            for (int i = 0; i <= 3 - std::abs(row - 1); ++i)
                disc(cr, (i - (3 - std::abs(row - 1)) / 2.0) * 7.6, row * 6.6 - 8, 5), leather(cr, row % 2 ? a : mix(a, b, 0.25), 1.5);
        leather(cr, "0,-12! -12,-16! -6,-20! 0,-24! 6,-20! 12,-16!", green, 1.8);
    }
}

void spike(cairo_t* cr, Color a, Color b)  // hanging tails
{
    stem(cr, "0,46 2,0 -4,-30"), leaf(cr, 0, 40, 34, 58), leaf(cr, 0, 34, 32, -62), leaf(cr, 0, 10, 26, 56, deep);
    for (const auto& [x, y, turn] : Spots{{-8, -30, 26}, {0, -34, -24}, {4, -14, -50}}) {
        Scope s(cr, x, y, 1, turn);
        leather(cr, "0,-4 -8,6 -8,34 0,46! 8,34 8,6", a, 2.2);
        for (int i = 0; i < 5; ++i) disc(cr, i % 2 ? 3 : -3, 5 + i * 7, 2), flat(cr, lit(b, 0.3));
    }
}

void bigLeaf(cairo_t* cr, Color a, Color b, int count)  // broad leaves with holes
{
    for (int i = 0; i < count; ++i) {
        const double turn = (i - (count - 1) / 2.0) * 38, size = 1.02 - std::abs(i - (count - 1) / 2.0) * 0.1;
        Scope s(cr, 0, 46, size, turn);
        stroke(cr, "0,0 0,-40", ink, 6), stroke(cr, "0,0 0,-40", b, 3.6);
        leather(cr, "0,-34! -14,-30! -22,-42! -15,-48! -24,-56! -16,-62! -18,-74! 0,-86! 18,-74! 16,-62! 24,-56! 15,-48! 22,-42! 14,-30!",
            i % 2 ? a : mix(a, b, 0.35), 2.2);
        stroke(cr, "0,-38 0,-76", fade(lamp, 0.6), 2);
    }
}

void iris(cairo_t* cr, Color a, Color b)  // two moths on a stalk
{
    stem(cr, "-8,46 -6,4 12,-30"), leaf(cr, -8, 46, 52, -24, deep, 0.2), leaf(cr, -8, 46, 46, 30, deep, 0.2);
    for (const auto& [x, y, size] : Spots{{-10, 6, 0.85}, {12, -20, 1.05}}) {
        Scope s(cr, x, y, size);
        leather(cr, "0,0! -22,-22 -32,-6 -22,8!", a, 2.2), leather(cr, "0,0! 22,-22 32,-6 22,8!", a, 2.2);
        leather(cr, "0,0! -8,-18 0,-26 8,-18", lit(a, 0.3), 2), leather(cr, "0,0! -9,12 0,22 9,12", lit(a, 0.3), 2);
        disc(cr, 0, 1, 5.4), leather(cr, b, 1.8);
    }
}

void rose(cairo_t* cr, Color a, Color b, int petals)
{
    stem(cr, "0,0 2,24 0,46"), leaf(cr, 1, 36, 32, 60), leaf(cr, 0, 30, 32, -60);
    blossom(cr, 0, -14, 33, petals, 1.4, a, a, 0.2);
    blossom(cr, 0, -14, 23, std::max(4, petals - 2), 1.5, lit(a, 0.14), b, 0.2);
    Scope s(cr, 0, -14);
    disc(cr, 0, 0, 10), leather(cr, b, 2);
    stroke(cr, "-5,1 0,-5 6,0 1,5 -2,1", fade(ink, 0.7), 2);
}

void orchid(cairo_t* cr, Color a, Color b)
{
    for (const double turn : {-58.0, -34.0, 40.0, 62.0}) leaf(cr, 0, 46, 58, turn, turn < 0 ? green : deep, 0.16);
    stem(cr, "0,46 -4,0 18,-34", 3.4);
    for (const auto& [x, y, r] : Spots{{-8, 8, 15}, {4, -14, 17}, {20, -32, 15}}) blossom(cr, x, y, r, 5, 0.85, a, b, 0.26);
}

void agave(cairo_t* cr, Color a, Color b, int count)
{
    for (int i = 0; i < count; ++i) {  // the outer leaves lie behind
        const int place = i % 2 ? count - 1 - i / 2 : i / 2;
        const double turn = (place - (count - 1) / 2.0) * 21;
        Scope s(cr, 0, 40, 1, turn);
        leather(cr, "-7,0! -11,-30 0,-84! 11,-30 7,0!", mix(a, green, std::abs(turn) / 180), 2.2);
        stroke(cr, "-4,-8 -5,-32 0,-66", fade(b, 0.9), 2.2);
    }
}

void globe(cairo_t* cr, Color a, Color b, int count)
{
    stem(cr, "0,46 -4,10 -18,-10", 3.6), stem(cr, "0,46 4,0 4,-26", 3.6), stem(cr, "0,36 14,14 24,2", 3.6);
    leaf(cr, 0, 42, 30, 64), leaf(cr, 0, 40, 30, -64);
    for (const auto& [x, y, r] : Spots{{-20, -12, 14}, {24, 0, 13}, {4, -30, 17}}) {
        disc(cr, x, y, r), leather(cr, a, 2.4);
        for (int i = 0; i < count * 2; ++i)
            disc(cr, x + r * 0.6 * std::cos(i * 2.4) * (i % 2 ? 1 : 0.45), y + r * 0.6 * std::sin(i * 2.4) * (i % 2 ? 1 : 0.45), 1.9),
                flat(cr, lit(b, 0.4));
    }
}

}  // namespace

void drawPlant(cairo_t* cr, const Recipe& r)
{
    const Color a = r.tint("main", "cinnabar"), b = r.tint("accent", "gold");
    const int n = int(r.number("petals", 5));
    const std::string form = r.text("form", "daisy");
    if (form == "lily") lily(cr, a, b, n);
    else if (form == "bell") bell(cr, a, b);
    else if (form == "daisy") stem(cr, "0,0 -2,24 0,46"), leaf(cr, -1, 36, 32, 58), leaf(cr, -1, 28, 30, -58), blossom(cr, 0, -14, 34, n, 0.62, a, b);
    else if (form == "ball") ball(cr, a, b, n);
    else if (form == "ivy") ivy(cr, a, b, n);
    else if (form == "cluster") cluster(cr, a, b, n);
    else if (form == "berry") berry(cr, a, b);
    else if (form == "spike") spike(cr, a, b);
    else if (form == "leaf") bigLeaf(cr, a, b, n);
    else if (form == "iris") iris(cr, a, b);
    else if (form == "rose") rose(cr, a, b, n);
    else if (form == "orchid") orchid(cr, a, b);
    else if (form == "agave") agave(cr, a, b, n);
    else if (form == "globe") globe(cr, a, b, n);
    else throw std::runtime_error("unknown form of plant " + form);
}

}  // namespace art
