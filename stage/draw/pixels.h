// Pixels in memory, and what is done to them before they are drawn.
#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "stage/geometry.h"

namespace stage {

/// Leaves what is new as it is: whoever makes pixels writes all of them at once.
template <class Number> struct Uncleared : std::allocator<Number> {
    static void construct(Number*) {}
};

/// Rows from the top. A pixel is 0xAARRGGBB, its colours multiplied by its alpha.
struct Pixels {
    Pixels() = default;
    Pixels(int wide, int high) : width(wide), height(high), data(std::size_t(wide) * std::size_t(high)) {}
    std::uint32_t* row(int y) { return data.data() + std::ptrdiff_t(y) * width; }
    const std::uint32_t* row(int y) const { return data.data() + std::ptrdiff_t(y) * width; }
    bool opaque() const;

    int width = 0, height = 0;
    std::vector<std::uint32_t, Uncleared<std::uint32_t>> data;
};

/// Width and height, from so many bytes of the start of a PNG or JPEG file. None where they don't tell.
constexpr std::size_t bytesForSize = 1024;
std::pair<int, int> sizeOf(std::string_view start);

/// From the bytes of a PNG or JPEG file; without a width if they are neither. From any thread.
Pixels decode(std::string_view file);

/// For each column or row of a new picture, the piece of the old one that it shows, from left to right or from top to bottom.
struct Piece {
    double from, to;
    int first, last;  // the old pixels that may mix into it
};
using Pieces = std::vector<Piece>;
/// Appends `count` equal pieces of a stretch, into which nothing from beyond it mixes.
void append(Pieces& pieces, double from, double to, int count);

/// The picture in another size, or with some parts stretched more than others.
Pixels resample(const Pixels& source, const Pieces& columns, const Pieces& rows);
Pixels resample(const Pixels& source, int width, int height);

/// Every four pixels become one: on a sheet, what lies a few pixels apart stays apart.
Pixels halved(const Pixels& source);

std::uint32_t grey(std::uint32_t pixel);
Pixels grey(const Pixels& source);

/// The pixel with its colours as they are without the alpha.
std::uint32_t divided(std::uint32_t pixel);

/// A pixel of this colour.
inline std::uint32_t mixed(Color color, unsigned alpha)
{
    const auto part = [&](unsigned value) { return (value * alpha + 127) / 255; };
    return alpha << 24 | part(color.r) << 16 | part(color.g) << 8 | part(color.b);
}

/// What is seen of a pixel through another one.
inline std::uint32_t over(std::uint32_t upper, std::uint32_t lower)
{
    const unsigned rest = 255 - (upper >> 24);
    if (rest == 0 || lower == 0) return upper;
    const auto part = [&](int shift) { return ((lower >> shift & 255) * rest + 127) / 255 << shift; };
    return upper + (part(24) | part(16) | part(8) | part(0));
}

}  // namespace stage
