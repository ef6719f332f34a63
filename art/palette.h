// Palette: every colour of the game, and the small sums that derive tints and shades from them.
#pragma once
#include <algorithm>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace art {

struct Color {
    double r = 0, g = 0, b = 0, a = 1;
};

constexpr Color hex(std::uint32_t rgb, double a = 1) { return {((rgb >> 16) & 255) / 255.0, ((rgb >> 8) & 255) / 255.0, (rgb & 255) / 255.0, a}; }
constexpr Color mix(Color a, Color b, double t)
{
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}
constexpr Color fade(Color c, double a) { return {c.r, c.g, c.b, c.a * a}; }

// Contour and light: the two ends of every tint.
inline constexpr Color ink = hex(0x2a1410), lamp = hex(0xffe9b0);
constexpr Color lit(Color c, double t) { return mix(c, Color{lamp.r, lamp.g, lamp.b, c.a}, t); }
constexpr Color dim(Color c, double t) { return mix(c, Color{ink.r, ink.g, ink.b, c.a}, t); }

// Named colours that recipes may use.
struct Named {
    std::string_view name;
    Color color;
};
inline constexpr Named named[] = {
    {"ink", ink},
    {"lamp", lamp},
    {"cinnabar", hex(0xc9321f)},
    {"rouge", hex(0xe0705c)},
    {"maroon", hex(0x7a1f1b)},
    {"orange", hex(0xe07b2a)},
    {"gold", hex(0xe2a93b)},
    {"brass", hex(0xb9832f)},
    {"ochre", hex(0xc08a45)},
    {"brown", hex(0x7a4a2a)},
    {"jade", hex(0x3f9a6b)},
    {"pine", hex(0x2c6350)},
    {"moss", hex(0x8a9a3f)},
    {"teal", hex(0x2f8a8f)},
    {"indigo", hex(0x2f5fa0)},
    {"night", hex(0x263a5e)},
    {"sky", hex(0x7db4cf)},
    {"violet", hex(0x7b4aa5)},
    {"plum", hex(0x8f3a64)},
    {"pink", hex(0xeda3a0)},
    {"white", hex(0xf3ead6)},
    {"ash", hex(0xa79f94)},
    {"steel", hex(0xb9c6cc)},
    {"iron", hex(0x6d7880)},
    {"black", hex(0x3a3236)},
    {"paper", hex(0xf4e5c4)},
    {"skin", hex(0xf2c79b)},
    {"tan", hex(0xd99a66)},
    {"fair", hex(0xfbe0c4)},
};
constexpr Color color(std::string_view name)
{
    for (const Named& n : named)
        if (n.name == name) return n.color;
    throw std::runtime_error("unknown colour " + std::string(name));
}

// Rarity: white, green, blue, purple.
inline constexpr Color rarity[] = {hex(0xd8cbb2), hex(0x4fa85f), hex(0x3c86cf), hex(0xa050c8)};

}  // namespace art
