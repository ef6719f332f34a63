/*
 * Turns the bytes of PNG and JPEG files into pixels and makes new pixels of old ones: other sizes,
 * halves, greys. decode() checks the size from sizeOf() before it calls a decoder, and what comes
 * out has its colours multiplied by alpha, which the mixing counts on. For resample(), append()
 * lists the pieces and tapsFor() turns them into weights, used across each old row first and then
 * down the rows. Failure shows as pixels without a width.
 */
#include "stage/draw/pixels.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <png.h>
#include <turbojpeg.h>

namespace stage {
namespace {

constexpr int largest = 8192;  // a damaged file may claim any size

/// Without a branch, and two colours at a time: the compiler does several pixels at once. Rounded as a division by 255 would.
constexpr std::uint32_t multiplied(std::uint32_t pixel)
{
    // Each colour has 16 bits to itself, and 255 * 255 + 128 with its own upper byte added stays
    // below 65536, so nothing spills over. A colour of 200 under an alpha of 128: 25728 + 100 =
    // 25828, whose upper byte is 100.
    constexpr std::uint32_t two = 0x00ff00ff, half = 0x00800080;
    const std::uint32_t alpha = pixel >> 24, outer = (pixel & two) * alpha + half, green = (pixel >> 8 & 255) * alpha + 128;
    return alpha << 24 | ((outer + (outer >> 8 & two)) >> 8 & two) | ((green + (green >> 8)) & 0xff00);
}

constexpr std::uint32_t mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d)
{
    constexpr std::uint32_t two = 0x00ff00ff, half = 0x00020002;  // two colours at a time, with room above each
    // Four colours and the 2 for rounding make 1022 at most. The odd ones were moved down by 8, so
    // moving them up by 6 divides by 4 and puts them back at once.
    const std::uint32_t even = (a & two) + (b & two) + (c & two) + (d & two) + half;
    const std::uint32_t odd = (a >> 8 & two) + (b >> 8 & two) + (c >> 8 & two) + (d >> 8 & two) + half;
    return (even >> 2 & two) | (odd << 6 & ~two);
}

/// Blue, green, red and alpha side by side, so that one instruction serves all four.
using Four = float __attribute__((vector_size(16)));

Four wide(std::uint32_t pixel) { return Four{float(pixel & 255), float(pixel >> 8 & 255), float(pixel >> 16 & 255), float(pixel >> 24)}; }

std::uint32_t narrow(Four sum)
{
    const float alpha = std::clamp(sum[3] + 0.5f, 0.0f, 255.0f);
    // A colour above its alpha could make over() carry into the next byte.
    const auto part = [&](int i) { return std::uint32_t(std::clamp(sum[i] + 0.5f, 0.0f, alpha)); };  // the filter overshoots at hard edges
    return std::uint32_t(alpha) << 24 | part(2) << 16 | part(1) << 8 | part(0);
}

/// How much the old pixels give to each new one: the same number of them everywhere, some with nothing.
struct Taps {
    int count = 0;
    std::vector<int> first;
    // `count` for each new pixel, one group after another.
    std::vector<float> weights;
};

/// The cubic of Catmull and Rom: sharp, and it adds up to one everywhere.
double cubic(double x)
{
    x = std::abs(x);
    if (x < 1) return (1.5 * x - 2.5) * x * x + 1;
    return x < 2 ? ((2.5 - 0.5 * x) * x - 4) * x + 2 : 0;
}

Taps tapsFor(const Pieces& pieces, int size)
{
    double widest = 1;
    for (const Piece& piece : pieces) widest = std::max(widest, piece.to - piece.from);
    Taps taps;
    // Shrinking widens the filter with the piece, enlarging leaves it at two old pixels to either
    // side. 100 pixels made into 50 have pieces 2 wide, so 9 taps.
    taps.count = std::min(size, int(std::floor(4 * widest)) + 1);
    for (const Piece& piece : pieces) {
        const double middle = (piece.from + piece.to) / 2, reach = std::max(1.0, piece.to - piece.from);
        // The first old pixel whose centre is in reach, moved inward so that the taps stay inside
        // the picture: for the piece from 20 to 22 it is ceil(21 - 4 - 0.5) = 17.
        const int first = std::clamp(int(std::ceil(middle - 2 * reach - 0.5)), 0, size - taps.count);
        std::vector<double> weights(std::size_t(taps.count));
        double sum = 0;
        for (int i = 0; i < taps.count; ++i)
            if (first + i >= piece.first && first + i <= piece.last) sum += weights[std::size_t(i)] = cubic((first + i + 0.5 - middle) / reach);
        taps.first.push_back(first);
        // Pixels beyond the stretch gave nothing to the sum, so dividing by it keeps a plain area
        // as bright at the borders as elsewhere.
        for (const double weight : weights) taps.weights.push_back(float(weight / sum));
    }
    return taps;
}

Pixels decodePng(std::string_view file)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return {};
    Pixels pixels(int(image.width), int(image.height));
    if (!(image.format & PNG_FORMAT_FLAG_COLORMAP)) {
        image.format = PNG_FORMAT_BGRA;
        if (!png_image_finish_read(&image, nullptr, pixels.data.data(), 0, nullptr)) return {};
        std::ranges::transform(pixels.data, pixels.data.begin(), multiplied);
        return pixels;
    }
    // The file's own numbers of colours wait in the last quarter: each is looked up before the pixels reach it.
    image.format = PNG_FORMAT_BGRA_COLORMAP;
    std::uint32_t colors[256] = {};
    // Of 4 pixels the numbers lie in bytes 12 to 15. Pixel 2 writes bytes 8 to 11, and pixel 3
    // reads byte 15 before writing over it: going forward destroys no number still to be read.
    auto* number = reinterpret_cast<std::uint8_t*>(pixels.data.data()) + 3 * pixels.data.size();
    if (!png_image_finish_read(&image, nullptr, number, 0, colors)) return {};
    std::ranges::transform(colors, colors, multiplied);
    for (std::uint32_t& pixel : pixels.data) pixel = colors[*number++];
    return pixels;
}

Pixels decodeJpeg(std::string_view file)
{
    const std::unique_ptr<void, decltype(&tjDestroy)> decoder(tjInitDecompress(), tjDestroy);
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(file.data());
    int width = 0, height = 0, sampling = 0, colors = 0;
    if (tjDecompressHeader3(decoder.get(), bytes, file.size(), &width, &height, &sampling, &colors) != 0) return {};
    Pixels pixels(width, height);
    const int done =
        tjDecompress2(decoder.get(), bytes, file.size(), reinterpret_cast<std::uint8_t*>(pixels.data.data()), width, 0, height, TJPF_BGRA, 0);
    // A warning means damaged data that still gave a picture, which is kept. The decoder sets
    // alpha to 255, so no colours need multiplying.
    if (done != 0 && tjGetErrorCode(decoder.get()) != TJERR_WARNING) return {};
    return pixels;
}

}  // namespace

bool Pixels::opaque() const
{
    return std::all_of(data.begin(), data.end(), [](std::uint32_t pixel) { return pixel >> 24 == 255; });
}

std::pair<int, int> sizeOf(std::string_view start)
{
    const auto number = [&](std::size_t at, std::size_t count) {
        int sum = 0;
        for (const char byte : start.substr(at, count)) sum = sum << 8 | std::uint8_t(byte);
        return sum;
    };
    if (start.size() >= 24 && start.starts_with("\x89PNG")) return {number(16, 4), number(20, 4)};
    // The chain begins right after these two bytes. A segment's length counts itself but not the
    // marker before it, so one at 2 with a length of 16 leads to the next at 20.
    if (!start.starts_with("\xff\xd8")) return {};
    // A chain of segments; one of those that begin a frame has the size.
    for (std::size_t at = 2; at + 9 <= start.size() && number(at, 1) == 0xff; at += 2 + std::size_t(number(at + 2, 2)))
        if (const int kind = number(at + 1, 1); kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc)
            return {number(at + 7, 2), number(at + 5, 2)};
    return {};
}

Pixels decode(std::string_view file)
{
    if (const auto [width, height] = sizeOf(file); std::max(width, height) > largest) return {};
    if (file.starts_with("\x89PNG")) return decodePng(file);
    return file.starts_with("\xff\xd8") ? decodeJpeg(file) : Pixels();
}

void append(Pieces& pieces, double from, double to, int count)
{
    const double step = (to - from) / count;
    // The slack of 0.01 keeps rounding errors from pulling in a neighbour: 9.995 to 20.005 still
    // means pixels 10 to 19. A stretch thinner than a pixel keeps one.
    const int first = int(std::floor(from + 0.01)), last = std::max(first, int(std::ceil(to - 0.01)) - 1);
    for (int i = 0; i < count; ++i) pieces.push_back({from + step * i, from + step * (i + 1), first, last});
}

Pixels resample(const Pixels& source, const Pieces& columns, const Pieces& rows)
{
    if (source.width == 0 || source.height == 0 || columns.empty() || rows.empty()) return {};
    const Taps across = tapsFor(columns, source.width), down = tapsFor(rows, source.height);
    Pixels result;
    result.width = int(columns.size()), result.height = int(rows.size());
    result.data.reserve(columns.size() * rows.size());

    // Old rows are narrowed one by one as they are needed, and kept for as long as new ones ask for them.
    std::vector<std::vector<Four>> kept(std::size_t(down.count), std::vector<Four>(columns.size()));
    std::vector<Four> whole(std::size_t(source.width)), sums(columns.size());
    int next = 0;
    for (int y = 0; y < result.height; ++y) {
        const int first = down.first[std::size_t(y)];
        // Old row r lives in slot r % count. With 9 taps, going from a first row of 17 to 19
        // narrows rows 26 and 27 into slots 8 and 0, where 17 and 18 were. This needs a `first`
        // that never goes back, so rows must be listed from top to bottom.
        for (next = std::max(next, first); next < first + down.count; ++next) {
            std::transform(source.row(next), source.row(next) + source.width, whole.begin(), wide);
            const float* weight = across.weights.data();
            for (std::size_t x = 0; x < columns.size(); ++x) {
                const Four* from = whole.data() + across.first[x];
                Four sum = *from++ * *weight++;
                for (int i = 1; i < across.count; ++i) sum += *from++ * *weight++;
                kept[std::size_t(next % down.count)][x] = sum;
            }
        }
        std::fill(sums.begin(), sums.end(), Four{});
        for (int i = 0; i < down.count; ++i) {
            const float weight = down.weights[std::size_t(y * down.count + i)];
            if (weight == 0) continue;
            const Four* line = kept[std::size_t((first + i) % down.count)].data();
            for (Four& sum : sums) sum += *line++ * weight;
        }
        for (const Four sum : sums) result.data.push_back(narrow(sum));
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

Pixels halved(const Pixels& source)
{
    // Rounded up: 5 columns become 3, and a single one stays.
    Pixels result((source.width + 1) / 2, (source.height + 1) / 2);
    for (int y = 0; y < result.height; ++y) {
        const std::uint32_t *upper = source.row(2 * y), *lower = source.row(std::min(2 * y + 1, source.height - 1));
        std::uint32_t* to = result.row(y);
        // The odd one out stands for its pair. Outside the loop, so that the compiler does several pixels at once.
        const int pairs = source.width / 2;
        for (int x = 0; x < pairs; ++x) to[x] = mean(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
        if (pairs < result.width) to[pairs] = mean(upper[2 * pairs], upper[2 * pairs], lower[2 * pairs], lower[2 * pairs]);
    }
    return result;
}

std::uint32_t grey(std::uint32_t pixel)
{
    // The shares add up to 256, so white stays 255, and pure red gives 19635 >> 8 = 76. From
    // multiplied colours the light comes out no larger than alpha, as a pixel needs it.
    const std::uint32_t light = ((pixel >> 16 & 255) * 77 + (pixel >> 8 & 255) * 151 + (pixel & 255) * 28) >> 8;
    return (pixel & 0xff000000) | light * 0x10101;
}

Pixels grey(const Pixels& source)
{
    Pixels result = source;
    for (std::uint32_t& pixel : result.data) pixel = grey(pixel);
    return result;
}

std::uint32_t divided(std::uint32_t pixel)
{
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255 || alpha == 0) return pixel;
    // What rounding took in multiplied() does not come back: 200 under an alpha of 128 became 100,
    // and that gives 25564 / 128 = 199.
    const auto part = [&](int shift) { return std::min(255u, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift; };
    return alpha << 24 | part(16) | part(8) | part(0);
}

}  // namespace stage
