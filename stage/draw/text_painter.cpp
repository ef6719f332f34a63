/*
 * Paints a line of text into pixels in memory. The painter that is returned finds the scale from
 * the pixel size it is asked for and passes it on to the painting. There the letters are first
 * stamped into maps of coverage, one for the fill and one for the wider edge. Then each pixel is
 * put together from front to back: letters, edge, shadow, ground.
 */
#include "stage/draw/text_painter.h"

#include <algorithm>
#include <cmath>

namespace stage {
namespace {

/// How much of each pixel of the picture a kind of strokes covers.
class Cover {
public:
    Cover(int width, int height) : width_(width), height_(height), data_(std::size_t(width) * std::size_t(height)) {}

    // Clips the shape to the picture: with its top at -3, the loop begins at the shape's row 3.
    void stamp(const Shape& shape, int x, int y)
    {
        const int left = x + shape.left, top = y + shape.top;
        for (int row = std::max(0, -top); row < std::min(shape.height, height_ - top); ++row)
            for (int column = std::max(0, -left); column < std::min(shape.width, width_ - left); ++column) {
                std::uint8_t& there = data_[std::size_t(top + row) * std::size_t(width_) + std::size_t(left + column)];
                const unsigned more = shape.cover[std::size_t(row) * std::size_t(shape.width) + std::size_t(column)];
                // Takes its share of what is still uncovered, so overlapping letters cannot run
                // past 255: 128 on 128 gives 128 + 128 * 127 / 255 = 191.
                there = std::uint8_t(there + more * (255 - there) / 255);
            }
    }
    // Outside the picture nothing is covered; the shadow relies on this, since it looks up shifted
    // places that may lie beyond the border.
    unsigned at(int x, int y) const
    {
        return x < 0 || y < 0 || x >= width_ || y >= height_ ? 0 : data_[std::size_t(y) * std::size_t(width_) + std::size_t(x)];
    }

private:
    int width_, height_;
    std::vector<std::uint8_t> data_;
};

/// The letters are washed from one colour to the other over their height.
Color washed(const TextStyle& style, double share)
{
    if (!style.lower) return style.fill;
    const double t = std::clamp(share, 0.0, 1.0);
    const auto part = [&](std::uint8_t a, std::uint8_t b) { return std::uint8_t(std::lround(a + (b - a) * t)); };
    return {part(style.fill.r, style.lower->r), part(style.fill.g, style.lower->g), part(style.fill.b, style.lower->b)};
}

/// A rounded ground behind the line, as wide as the picture.
class Tab {
public:
    Tab(double size, double scale, int width, int height)
        : middle_{width / 2.0, height / 2.0}, half_{width / 2.0 - scale, 0.62 * size * scale}, radius_(std::min(half_.y, 5 * scale))
    {
    }
    unsigned at(int x, int y) const
    {
        // Measured from the middle of the corner's circle: both are positive only in the corner
        // regions, where the hypotenuse makes the outline round.
        const double dx = std::abs(x + 0.5 - middle_.x) - half_.x + radius_, dy = std::abs(y + 0.5 - middle_.y) - half_.y + radius_;
        const double outside = std::hypot(std::max(dx, 0.0), std::max(dy, 0.0)) - radius_;
        // Fades over one pixel across the outline: on it `outside` is 0, which gives half of the
        // opacity, 104.
        return unsigned(std::clamp(0.5 - outside, 0.0, 1.0) * opacity);
    }

private:
    static constexpr double opacity = 0.82 * 255;
    Vec2 middle_, half_;
    double radius_;
};

Pixels paint(const std::vector<PlacedLetter>& letters, const TextStyle& style, double size, double scale, int width, int height)
{
    const double middle = height / 2.0, pixels = size * scale, weight = style.weight * scale / 2, edgeWidth = style.edgeWidth * scale;
    // The letters stand 0.36 of their size below the middle: 40 pixels in a picture 60 high give
    // 30 + 14.4, so row 44.
    const int baseLine = int(std::lround(middle + 0.36 * pixels));
    // Offsets in points count upward and rows downward, hence the minus.
    const int shadowX = int(std::lround(style.shadowOffset.x * scale)), shadowY = int(std::lround(-style.shadowOffset.y * scale));
    Cover fill(width, height), edge(width, height);
    for (const PlacedLetter& letter : letters) {
        // Letters are placed to a quarter of a pixel: 10.3 becomes 41 quarters, pixel 10 with
        // shift 1. The bit operations round down for negative places too: -1 quarter is pixel -1
        // with shift 3.
        const int quarters = int(std::lround(letter.x * scale * 4)), x = quarters >> 2, shift = quarters & 3;
        fill.stamp(*letter.font->shape(letter.character, pixels, weight, shift), x, baseLine);
        if (edgeWidth > 0) edge.stamp(*letter.font->shape(letter.character, pixels, weight + edgeWidth, shift), x, baseLine);
    }

    const Tab tab(size, scale, width, height);
    Pixels picture(width, height);
    for (int y = 0; y < height; ++y) {
        // The wash runs over 0.9 of the letter size around the middle; rows above and below keep
        // the end colours.
        const Color color = washed(style, (y + 0.5 - middle) / (0.9 * pixels) + 0.5);
        for (int x = 0; x < width; ++x) {
            std::uint32_t pixel = mixed(color, fill.at(x, y));
            if (edgeWidth > 0) pixel = over(pixel, mixed(style.edge, edge.at(x, y) * unsigned(style.edgeAlpha) / 255));
            if (shadowX != 0 || shadowY != 0) {
                // With an edge the shadow is cast by the edge's wider shape, otherwise by the
                // letters alone.
                const unsigned shadow = (edgeWidth > 0 ? edge : fill).at(x - shadowX, y - shadowY);
                pixel = over(pixel, mixed(style.shadow, shadow * unsigned(style.shadowAlpha) / 255));
            }
            if (style.tab) pixel = over(pixel, mixed(*style.tab, tab.at(x, y)));
            picture.row(y)[x] = pixel;
        }
    }
    return picture;
}

}  // namespace

Picture::Painter textPainter(std::vector<PlacedLetter> letters, const TextStyle& style, double fontSize, Size picture)
{
    // Holds its own copies of letters and style, and through the letters their fonts, so it can
    // run after the caller's are gone.
    return [letters = std::move(letters), style, fontSize, picture](int width, int height) {
        // The longer side tells the scale best: both were rounded to whole pixels.
        const double scale = picture.width > picture.height ? width / picture.width : height / picture.height;
        return paint(letters, style, fontSize, scale, width, height);
    };
}

}  // namespace stage
