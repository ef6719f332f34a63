/*
 * Lays pictures and colours over a surface in memory, several pixels to a step where it can. A
 * pixel has the bytes blue, green, red and alpha, with the colours already multiplied by alpha, so
 * one without alpha adds nothing. Bytes are widened to 16 bits, weighted in 256ths and shifted
 * back, which just fits, as 255 * 256 is 65280. Straight copies go row by row, while drawTurned()
 * walks over the target and looks up each of its pixels in the source.
 */
#include "stage/draw/in_memory.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace stage {
namespace {

/// Two pixels side by side, with room above each byte, so that one instruction serves all of them.
using Two = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));

Two wide(std::uint64_t pixels) { return __builtin_convertvector(std::bit_cast<Bytes>(pixels), Two); }

// Cuts off the upper byte of each value, so all must be at most 255 by now.
std::uint64_t packed(Two pixels) { return std::bit_cast<std::uint64_t>(__builtin_convertvector(pixels, Bytes)); }

/// Two pixels above those that are there. Rounded, so that what was opaque stays so.
Two laid(Two above, std::uint64_t below, bool additive)
{
    const Two sum = above + wide(below);
    if (additive) return sum > 255 ? Two{} + 255 : sum;
    const Two alpha = __builtin_shufflevector(above, above, 3, 3, 3, 3, 7, 7, 7, 7);
    // Alpha 255 leaves 256 - 255 - 1 = 0 of what lies below, alpha 0 leaves all 256. With 128 over
    // an opaque 255 it is 128 + (255 * 127 + 128) / 256 = 255; without the added 128 it would be
    // 254.
    return above + ((wide(below) * (256 - alpha - (alpha >> 7)) + 128) >> 8);
}

/// What a tint and an opacity leave of each byte, in 256ths.
Two share(Color tint, double opacity)
{
    // The opacity goes into the colours too, as they are multiplied by alpha. Full is 256, so that
    // the shift by 8 gives back the same byte.
    const auto of = [&](double of255) { return std::uint16_t(std::lround(of255 / 255 * opacity * 256)); };
    const std::uint16_t blue = of(tint.b), green = of(tint.g), red = of(tint.r), alpha = of(255);
    return Two{blue, green, red, alpha, blue, green, red, alpha};
}

std::uint32_t* rowOf(SDL_Surface& target, int y)
{
    return reinterpret_cast<std::uint32_t*>(static_cast<char*>(target.pixels) + std::ptrdiff_t(y) * target.pitch);
}

/// What lies among four pixels, `across` and `down` 256ths of the way.
Two among(std::uint64_t upper, std::uint64_t lower, unsigned across, unsigned down)
{
    const auto right = std::uint16_t(across), left = std::uint16_t(256 - across);
    // First the two rows are mixed, then left and right: 100 and 200 at 64 across give (100 * 192
    // + 200 * 64) / 256 = 125. The result stands in both halves.
    Two mix = (wide(upper) * std::uint16_t(256 - down) + wide(lower) * std::uint16_t(down)) >> 8;
    mix *= Two{left, left, left, left, right, right, right, right};
    return (mix + __builtin_shufflevector(mix, mix, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
}

/// The stretch of whole numbers t at which low <= start + step t < high.
void narrow(double start, double step, double low, double high, int& from, int& to)
{
    if (std::abs(step) < 1e-9) {
        if (start < low || start >= high) to = from;
        return;
    }
    double first = (low - start) / step, last = (high - start) / step;
    if (first > last) std::swap(first, last);
    // Rounded up at both ends, as `to` is exclusive: start 2.5 and step 0.5 between 4 and 6 give 3
    // to 7, so the last t is 6, at 5.5. The limit of a million keeps the conversion to int in
    // range.
    from = std::max(from, int(std::ceil(std::max(first, -1e6))));
    to = std::min(to, int(std::ceil(std::min(last, 1e6))));
}

constexpr std::uint64_t alphas = 0xff000000ff000000;  // of two pixels

class Sampler {
public:
    /// With soft edges the picture fades out over the half pixel around it; without, its edge goes on. A part of something very small may be less
    /// than a pixel.
    Sampler(const Pixels& source, const Rect& part, bool soft) : source_(source), soft_(soft)
    {
        // Both ends are inclusive, and at least one pixel remains: from 10 with a width of 0.4
        // both are 10.
        left_ = int(part.x), right_ = std::max(left_, int(part.right()) - 1);
        top_ = int(part.y), bottom_ = std::max(top_, int(part.top()) - 1);
    }

    /// At a point in 65536ths of a pixel, counted from the middle of the first one.
    Two at(int u, int v) const
    {
        const int x = u >> 16, y = v >> 16;
        const std::uint32_t across = u >> 8 & 255, down = v >> 8 & 255;
        // The right and lower neighbours have to lie within the part as well, since two pixels are
        // read at once from each of two rows.
        if (x >= left_ && x < right_ && y >= top_ && y < bottom_) {
            std::uint64_t upper, lower;
            std::memcpy(&upper, source_.row(y) + x, sizeof upper);
            std::memcpy(&lower, source_.row(y + 1) + x, sizeof lower);
            if (((upper | lower) & alphas) == 0) return Two{};  // much of a turned piece's box is empty
            return among(upper, lower, across, down);
        }
        const auto pair = [&](int row) { return std::uint64_t(one(x + 1, row)) << 32 | one(x, row); };
        return among(pair(y), pair(y + 1), across, down);
    }

private:
    std::uint32_t one(int x, int y) const
    {
        const int nearX = std::clamp(x, left_, right_), nearY = std::clamp(y, top_, bottom_);
        return soft_ && (x != nearX || y != nearY) ? 0 : source_.row(nearY)[nearX];
    }

    const Pixels& source_;
    bool soft_;
    int left_, right_, top_, bottom_;
};

}  // namespace

// Nothing is clipped here: the source too must have area.w by area.h pixels from x, y on.
void drawPlain(SDL_Surface& target, const SDL_Rect& area, const Pixels& source, int x, int y, Color tint, double opacity, bool additive)
{
    const bool asItIs = opacity >= 1 && tint == Color{}, covers = asItIs && !additive;
    const Two colour = share(tint, opacity);
    const auto mix = [&](std::uint64_t upper, std::uint64_t lower) {
        return packed(laid(asItIs ? wide(upper) : wide(upper) * colour >> 8, lower, additive));
    };
    for (int row = 0; row < area.h; ++row) {
        const std::uint32_t* from = source.row(y + row) + x;
        std::uint32_t* to = rowOf(target, area.y + row) + area.x;
        int i = 0;
        for (; i + 4 <= area.w; i += 4) {  // most are empty, or cover what lies below
            std::uint64_t upper[2], lower[2];
            std::memcpy(upper, from + i, sizeof upper);
            if (((upper[0] | upper[1]) & alphas) == 0) continue;
            if (covers && (upper[0] & upper[1] & alphas) == alphas) {
                std::memcpy(to + i, upper, sizeof upper);
                continue;
            }
            std::memcpy(lower, to + i, sizeof lower);
            lower[0] = mix(upper[0], lower[0]), lower[1] = mix(upper[1], lower[1]);
            std::memcpy(to + i, lower, sizeof lower);
        }
        // The last one to three pixels go singly; the upper half of the 64 bits is zero and is
        // dropped.
        for (; i < area.w; ++i) to[i] = std::uint32_t(mix(from[i], to[i]));
    }
}

void drawOver(SDL_Surface& target, const SDL_Rect& area, const Pixels& source, int x, int y)
{
    for (int row = 0; row < area.h; ++row) std::copy_n(source.row(y + row) + x, area.w, rowOf(target, area.y + row) + area.x);
}

void drawTurned(SDL_Surface& target, const SDL_Rect& clip, const Pixels& source, const Rect& part, const Transform& place, Color tint, double opacity,
    bool additive)
{
    const Rect box = place.box(part).meet({double(clip.x), double(clip.y), double(clip.w), double(clip.h)});
    // A place pressed flat has no inverse.
    if (box.width <= 0 || box.height <= 0 || std::abs(place.a * place.d - place.b * place.c) < 1e-9) return;
    const Transform back = place.inverse();
    const bool soft = !place.upright();
    const double rim = soft ? 0.5 : 0;
    const Sampler sampler(source, part, soft);
    const Two colour = share(tint, opacity);

    // These bounds are generous by a pixel or two; narrow() then finds the stretch of the row that
    // meets the part.
    for (int y = std::max(clip.y, int(box.y) - 1); y < std::min(clip.y + clip.h, int(box.top()) + 2); ++y) {
        int from = std::max(clip.x, int(box.x) - 1), to = std::min(clip.x + clip.w, int(box.right()) + 2);
        const Vec2 start = back.apply({0.5, y + 0.5});  // of the row, in the source
        narrow(start.x, back.a, part.x - rim, part.right() + rim, from, to);
        narrow(start.y, back.b, part.y - rim, part.top() + rim, from, to);
        std::uint32_t* row = rowOf(target, y);
        const int stepU = int(std::lround(back.a * 65536)), stepV = int(std::lround(back.b * 65536));
        // Less 0.5, as the sampler counts from the middle of a pixel: a source point at 3.5
        // becomes 3 * 65536, pixel 3 unmixed. With 16 bits for the fraction, coordinates must stay
        // below 32768.
        int u = int(std::lround((start.x + back.a * from - 0.5) * 65536)), v = int(std::lround((start.y + back.b * from - 0.5) * 65536));
        for (int x = from; x < to; ++x, u += stepU, v += stepV) {
            const Two pixel = sampler.at(u, v) * colour >> 8;
            if (pixel[3] != 0) row[x] = std::uint32_t(packed(laid(pixel, row[x], additive)));
        }
    }
}

void drawVeil(SDL_Surface& target, const SDL_Rect& area, Color color, double opacity)
{
    using Four = std::uint16_t __attribute__((vector_size(32)));
    using FourBytes = std::uint8_t __attribute__((vector_size(16)));
    // The two shares add up to 256, so an opaque target stays opaque: at an opacity of 0.25, (255
    // * 192 + 255 * 64) / 256 = 255.
    const auto alpha = std::uint16_t(std::lround(std::clamp(opacity, 0.0, 1.0) * 256)), rest = std::uint16_t(256 - alpha);
    const std::uint8_t one[] = {color.b, color.g, color.r, 255};
    Four added;
    for (int i = 0; i < 16; ++i) added[i] = std::uint16_t(one[i % 4] * alpha);
    const auto cover = [&](std::uint32_t* pixels, std::size_t bytes) {
        // With a single pixel the other twelve bytes start as zero and are not written back.
        FourBytes below{};
        std::memcpy(&below, pixels, bytes);
        below = __builtin_convertvector((__builtin_convertvector(below, Four) * rest + added) >> 8, FourBytes);
        std::memcpy(pixels, &below, bytes);
    };
    for (int y = area.y; y < area.y + area.h; ++y) {
        std::uint32_t* row = rowOf(target, y) + area.x;
        int x = 0;
        for (; x + 4 <= area.w; x += 4) cover(row + x, 16);
        for (; x < area.w; ++x) cover(row + x, 4);
    }
}

}  // namespace stage
