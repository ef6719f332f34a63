/*
 * Lays black over a box of pixels in memory, four at a time: colours and opacity shrink to what
 * alpha leaves, then alpha is added to the opacity. Nothing is clipped, so the box must lie inside
 * the target, whose pixels have 4 bytes.
 */
#include "stage/draw/shade.h"

#include <cstring>

namespace stage {
namespace {

using Halves = std::uint16_t __attribute__((vector_size(16)));  // of four pixels: blue and green, red and opacity

}  // namespace

void shade(SDL_Surface& target, const SDL_Rect& box, Uint8 alpha)
{
    constexpr int together = 4;
    // The shift makes 255 leave exactly 0, while an alpha of 0 leaves 256 and changes nothing. 128
    // leaves 127: white becomes 127, and full opacity 127 + 128 = 255.
    const std::uint16_t left = std::uint16_t(256 - alpha - (alpha >> 7)), own = std::uint16_t(alpha << 8), half = 128;
    const Halves opacity{0, own, 0, own, 0, own, 0, own};
    const auto darker = [&](Halves pixels) {
        const Halves low = ((pixels & 255) * left + half) >> 8, high = ((pixels >> 8) * left + half) & 0xff00;
        return (low | high) + opacity;
    };
    for (int y = box.y; y < box.y + box.h; ++y) {
        char* at = static_cast<char*>(target.pixels) + std::ptrdiff_t(y) * target.pitch + std::ptrdiff_t(box.x) * 4;
        for (int rest = box.w; rest > 0; rest -= together, at += together * 4) {
            const std::size_t bytes = std::size_t(std::min(rest, together)) * 4;
            Halves pixels{};
            if (bytes == sizeof pixels) {
                std::memcpy(&pixels, at, sizeof pixels);
                pixels = darker(pixels);
                std::memcpy(at, &pixels, sizeof pixels);
            } else {
                // Only the bytes of the box, so that pixels to its right stay.
                std::memcpy(&pixels, at, bytes);
                pixels = darker(pixels);
                std::memcpy(at, &pixels, bytes);
            }
        }
    }
}

}  // namespace stage
