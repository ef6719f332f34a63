#include <gtest/gtest.h>

#include "art/light.h"

namespace art {
namespace {

constexpr int size = 120;
constexpr double middle = size / 2.0, radius = 30;

/// Opacity in the highest byte, then red, green and blue.
std::uint32_t pixel(const Canvas& canvas, double x, double y)
{
    cairo_surface_t* surface = cairo_get_target(canvas);
    cairo_surface_flush(surface);
    const unsigned char* row = cairo_image_surface_get_data(surface) + std::ptrdiff_t(y) * cairo_image_surface_get_stride(surface);
    return reinterpret_cast<const std::uint32_t*>(row)[std::size_t(x)];
}
int opacity(std::uint32_t pixel) { return int(pixel >> 24); }
int green(std::uint32_t pixel) { return int(pixel >> 8 & 255); }

void ball(cairo_t* cr) { disc(cr, middle, middle, radius), flat(cr, color("jade")); }

TEST(Light, LiftsAFigureOffItsGround)
{
    const Canvas canvas(size, size);
    drawInLight(canvas, {ball}, {.edge = 4});
    for (const auto& [x, y] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        EXPECT_EQ(pixel(canvas, middle + x * (radius + 2), middle + y * (radius + 2)), 0xfffff4d8) << x << ',' << y;
    const double slant = radius * 0.7;
    EXPECT_EQ(opacity(pixel(canvas, middle - slant - 6, middle - slant - 6)), 0);
    EXPECT_GT(opacity(pixel(canvas, middle + slant + 6, middle + slant + 6)), 20) << "ink lies behind it, away from the light";
    EXPECT_GT(green(pixel(canvas, middle - slant + 4, middle - slant + 4)), green(pixel(canvas, middle + slant - 4, middle + slant - 4)) + 40);
}

TEST(Light, PiecesShadeEachOtherAndGlowsHaveNoEdge)
{
    const Drawing patch = [](cairo_t* cr) { disc(cr, middle - 8, middle - 8, 8), flat(cr, color("gold")); };
    const Drawing smoke = [](cairo_t* cr) { glow(cr, middle, middle, 55, fade(lamp, 0.4)); };
    const Canvas one(size, size), both(size, size);
    drawInLight(one, {smoke, ball}), drawInLight(both, {smoke, ball, patch});
    EXPECT_LT(green(pixel(both, middle, middle + 1)), green(pixel(one, middle, middle + 1)));
    EXPECT_EQ(opacity(pixel(one, middle, middle - 57)), 0);
    EXPECT_LT(opacity(pixel(one, middle, middle - 45)), 128);
}

}  // namespace
}  // namespace art
