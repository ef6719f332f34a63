/*
 * Draws part of a picture through a transform into a surface of 32-bit pixels, whose colours are
 * already multiplied by the alpha in the top byte. It works backwards: the start of each target
 * row is mapped into the source, the row is cut to the stretch that meets the part, and
 * fixed-point steps walk along it. At each step the sampler blends four neighbours. The result is
 * tinted, weakened by the opacity and then laid over or added to what is there.
 */
#include "stage/draw/turned.h"

#include <algorithm>
#include <cmath>

namespace stage {
namespace {

// Two bytes of a pixel side by side with room above each, so that one multiplication serves both.
constexpr std::uint32_t pair = 0x00ff00ff;

// `of256` may be at most 256, as 255 * 256 still fits into the 16 bits each byte has. The odd
// bytes are moved down first, so that their products land in the right place without a shift back.
// A byte of 200 with 128 gives 100.
constexpr std::uint32_t share(std::uint32_t pixel, std::uint32_t of256)
{
    return ((pixel & pair) * of256 >> 8 & pair) | ((pixel >> 8 & pair) * of256 & ~pair);
}

/// From a to b, `t` 256ths of the way.
constexpr std::uint32_t between(std::uint32_t a, std::uint32_t b, std::uint32_t t)
{
    // The two weights add up to 256, so no byte's sum outgrows its 16 bits.
    const std::uint32_t even = (a & pair) * (256 - t) + (b & pair) * t, odd = (a >> 8 & pair) * (256 - t) + (b >> 8 & pair) * t;
    return (even >> 8 & pair) | (odd & ~pair);
}

constexpr std::uint32_t added(std::uint32_t a, std::uint32_t b)
{
    const auto half = [](std::uint32_t x, std::uint32_t y) {
        // A sum above 255 sets the bit above its byte; taking that bit's 256th part from it leaves
        // 255, which fills the byte. 200 + 100 = 300 thus ends as 255 and does not spill into its
        // neighbour.
        const std::uint32_t sum = x + y, over = sum & 0x01000100;
        return (sum | (over - (over >> 8))) & pair;  // what ran over is full
    };
    return half(a & pair, b & pair) | half(a >> 8 & pair, b >> 8 & pair) << 8;
}

/// The stretch of whole numbers t at which low <= start + step t < high.
void narrow(double start, double step, double low, double high, int& from, int& to)
{
    // Without a step the whole row is inside or outside, and the division below would fail.
    if (std::abs(step) < 1e-9) {
        if (start < low || start >= high) to = from;
        return;
    }
    // From -2 in steps of 0.5 between 0 and 10 this gives 4 and 24, so t runs from 4 to 23. A
    // negative step gives the ends the wrong way round.
    double first = (low - start) / step, last = (high - start) / step;
    if (first > last) std::swap(first, last);
    // The limit of a million keeps the value within what an int can hold.
    from = std::max(from, int(std::ceil(std::max(first, -1e6))));
    to = std::min(to, int(std::ceil(std::min(last, 1e6))));
}

// Refers to the source without owning it, so the pixels must outlive it. `right_` and `bottom_`
// are the last column and row that belong to the part, not the ones after.
class Sampler {
public:
    /// With soft edges the picture fades out over the half pixel around it; without, its edge goes on.
    Sampler(const Pixels& source, const Rect& part, bool soft) : source_(source), soft_(soft)
    {
        left_ = int(part.x), right_ = int(part.right()) - 1;
        top_ = int(part.y), bottom_ = int(part.top()) - 1;
    }

    /// At a point in 65536ths of a pixel, counted from the middle of the first one.
    std::uint32_t at(int u, int v) const
    {
        // The shift rounds down for negative places as well: half a pixel before the first middle
        // is x = -1 with a fraction of 128.
        const int x = u >> 16, y = v >> 16;
        const std::uint32_t across = u >> 8 & 255, down = v >> 8 & 255;
        // Here all four neighbours lie in the part, and no place needs to be clamped.
        if (x >= left_ && x < right_ && y >= top_ && y < bottom_) {
            const std::uint32_t *upper = source_.row(y) + x, *lower = upper + source_.width;
            return between(between(upper[0], upper[1], across), between(lower[0], lower[1], across), down);
        }
        return between(between(one(x, y), one(x + 1, y), across), between(one(x, y + 1), one(x + 1, y + 1), across), down);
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

// The clip must lie within the target, whose size is not looked at here, and the opacity between 0
// and 1.
void drawTurned(SDL_Surface& target, const SDL_Rect& clip, const Pixels& source, const Rect& part, const Transform& place, Color tint, double opacity,
    bool additive)
{
    const Rect box = place.box(part).meet({double(clip.x), double(clip.y), double(clip.w), double(clip.h)});
    // A transform that flattens the picture to a line has no inverse.
    if (box.width <= 0 || box.height <= 0 || std::abs(place.a * place.d - place.b * place.c) < 1e-9) return;
    const Transform back = place.inverse();
    const bool soft = !place.upright();
    const double rim = soft ? 0.5 : 0;
    const Sampler sampler(source, part, soft);
    const std::uint32_t strength = std::uint32_t(std::lround(opacity * 256));
    const bool tinted = tint != Color{};
    const auto coloured = [&](std::uint32_t pixel) {
        const auto channel = [&](int shift, std::uint32_t of255) { return ((pixel >> shift & 255) * of255 + 127) / 255 << shift; };
        return (pixel & 0xff000000) | channel(16, tint.r) | channel(8, tint.g) | channel(0, tint.b);
    };

    // The box is taken a little too large; narrow then finds the exact stretch of each row.
    for (int y = std::max(clip.y, int(box.y) - 1); y < std::min(clip.y + clip.h, int(box.top()) + 2); ++y) {
        int from = std::max(clip.x, int(box.x) - 1), to = std::min(clip.x + clip.w, int(box.right()) + 2);
        const Vec2 start = back.apply({0.5, y + 0.5});  // of the row, in the source
        narrow(start.x, back.a, part.x - rim, part.right() + rim, from, to);
        narrow(start.y, back.b, part.y - rim, part.top() + rim, from, to);
        auto* row = reinterpret_cast<std::uint32_t*>(static_cast<char*>(target.pixels) + std::ptrdiff_t(y) * target.pitch);
        const int stepU = int(std::lround(back.a * 65536)), stepV = int(std::lround(back.b * 65536));
        // The sampler counts from the middle of the first pixel, hence the half taken off.
        int u = int(std::lround((start.x + back.a * from - 0.5) * 65536)), v = int(std::lround((start.y + back.b * from - 0.5) * 65536));
        for (int x = from; x < to; ++x, u += stepU, v += stepV) {
            std::uint32_t pixel = sampler.at(u, v);
            if (pixel == 0) continue;
            if (tinted) pixel = coloured(pixel);
            if (strength != 256) pixel = share(pixel, strength);
            // Subtracting the top bit as well stretches 255 to 256: full alpha leaves 0 of what
            // was there, alpha 128 leaves 127 of 256, and alpha 0 all of it.
            row[x] = added(pixel, additive ? row[x] : share(row[x], 256 - (pixel >> 24) - (pixel >> 31)));
        }
    }
}

}  // namespace stage
