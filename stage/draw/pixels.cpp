#include "stage/draw/pixels.h"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace stage {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr std::uint32_t multiplied(std::uint32_t pixel)
{
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255) return pixel;
    const auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
    return alpha << 24 | part(16) | part(8) | part(0);
}

/// Blue, green, red and alpha side by side, so that one instruction serves all four.
using Four = float __attribute__((vector_size(16)));

Four wide(std::uint32_t pixel) { return Four{float(pixel & 255), float(pixel >> 8 & 255), float(pixel >> 16 & 255), float(pixel >> 24)}; }

std::uint32_t narrow(Four sum)
{
    const float alpha = std::clamp(sum[3] + 0.5f, 0.0f, 255.0f);
    const auto part = [&](int i) { return std::uint32_t(std::clamp(sum[i] + 0.5f, 0.0f, alpha)); };  // the filter overshoots at hard edges
    return std::uint32_t(alpha) << 24 | part(2) << 16 | part(1) << 8 | part(0);
}

/// How much each old pixel gives to one new one.
struct Taps {
    int first = 0;
    std::vector<float> weights;
};

/// The cubic of Catmull and Rom: sharp, and it adds up to one everywhere.
double cubic(double x)
{
    x = std::abs(x);
    if (x < 1) return (1.5 * x - 2.5) * x * x + 1;
    return x < 2 ? ((2.5 - 0.5 * x) * x - 4) * x + 2 : 0;
}

std::vector<Taps> tapsFor(const Pieces& pieces)
{
    std::vector<Taps> list(pieces.size());
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const double middle = (pieces[i].from + pieces[i].to) / 2, reach = std::max(1.0, pieces[i].to - pieces[i].from);
        const int first = std::clamp(int(std::ceil(middle - 2 * reach - 0.5)), pieces[i].first, pieces[i].last);
        const int last = std::clamp(int(std::floor(middle + 2 * reach - 0.5)), first, pieces[i].last);
        list[i].first = first;
        double sum = 0;
        for (int at = first; at <= last; ++at) sum += cubic((at + 0.5 - middle) / reach);
        if (std::abs(sum) < 1e-6) sum = 1;
        for (int at = first; at <= last; ++at) list[i].weights.push_back(float(cubic((at + 0.5 - middle) / reach) / sum));
    }
    return list;
}

}  // namespace

bool Pixels::opaque() const
{
    return std::all_of(data.begin(), data.end(), [](std::uint32_t pixel) { return pixel >> 24 == 255; });
}

Pixels decode(std::string_view file)
{
    const bool png = file.starts_with("\x89PNG"), jpeg = file.starts_with("\xff\xd8");
    if (!png && !jpeg) return {};
    SDL_RWops* bytes = SDL_RWFromConstMem(file.data(), int(file.size()));
    const Surface read(IMG_LoadTyped_RW(bytes, 1, png ? "PNG" : "JPG"), SDL_FreeSurface);
    const Surface plain(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr, SDL_FreeSurface);
    if (!plain) return {};
    Pixels pixels(plain->w, plain->h);
    for (int y = 0; y < plain->h; ++y) {
        const auto* from = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(plain->pixels) + std::ptrdiff_t(y) * plain->pitch);
        std::transform(from, from + plain->w, pixels.row(y), multiplied);
    }
    return pixels;
}

void append(Pieces& pieces, double from, double to, int count)
{
    const double step = (to - from) / count;
    const int first = int(std::floor(from + 0.01)), last = std::max(first, int(std::ceil(to - 0.01)) - 1);
    for (int i = 0; i < count; ++i) pieces.push_back({from + step * i, from + step * (i + 1), first, last});
}

Pixels resample(const Pixels& source, const Pieces& columns, const Pieces& rows)
{
    if (source.width == 0 || source.height == 0 || columns.empty() || rows.empty()) return {};
    const std::vector<Taps> across = tapsFor(columns), down = tapsFor(rows);
    Pixels result(int(columns.size()), int(rows.size()));

    // Old rows are narrowed one by one as they are needed; a few of them are kept.
    std::size_t keep = 0;
    for (const Taps& taps : down) keep = std::max(keep, taps.weights.size());
    std::vector<std::vector<Four>> kept(keep, std::vector<Four>(columns.size()));
    std::vector<Four> whole(std::size_t(source.width)), sums(columns.size());
    int next = 0;
    for (int y = 0; y < result.height; ++y) {
        const Taps& taps = down[std::size_t(y)];
        const int end = taps.first + int(taps.weights.size());
        for (next = std::max(next, taps.first); next < end; ++next) {
            std::transform(source.row(next), source.row(next) + source.width, whole.begin(), wide);
            std::vector<Four>& line = kept[std::size_t(next) % keep];
            for (std::size_t x = 0; x < across.size(); ++x) {
                Four sum{};
                const Four* from = whole.data() + across[x].first;
                for (const float weight : across[x].weights) sum += *from++ * weight;
                line[x] = sum;
            }
        }
        std::fill(sums.begin(), sums.end(), Four{});
        for (std::size_t i = 0; i < taps.weights.size(); ++i) {
            const std::vector<Four>& line = kept[(std::size_t(taps.first) + i) % keep];
            for (std::size_t x = 0; x < sums.size(); ++x) sums[x] += line[x] * taps.weights[i];
        }
        std::transform(sums.begin(), sums.end(), result.row(y), narrow);
    }
    return result;
}

Pixels resample(const Pixels& source, int width, int height)
{
    Pieces columns, rows;
    append(columns, 0, source.width, width);
    append(rows, 0, source.height, height);
    return resample(source, columns, rows);
}

Pixels grey(const Pixels& source)
{
    Pixels result = source;
    for (std::uint32_t& pixel : result.data) {
        const std::uint32_t light = ((pixel >> 16 & 255) * 77 + (pixel >> 8 & 255) * 151 + (pixel & 255) * 28) >> 8;
        pixel = (pixel & 0xff000000) | light * 0x10101;
    }
    return result;
}

}  // namespace stage
