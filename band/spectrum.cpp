#include "band/spectrum.h"

#include <array>
#include <complex>
#include <png.h>
#include <stdexcept>

namespace band {
namespace {

constexpr std::size_t window = 2048;
constexpr int height = 256, octave = height / 8;

/// In place; the size is a power of two.
void transform(std::vector<std::complex<float>>& wave)
{
    for (std::size_t i = 1, k = 0; i < wave.size(); ++i) {  // first the order of the mirrored numbers
        std::size_t bit = wave.size() / 2;
        for (; k & bit; bit /= 2) k ^= bit;
        if (i < (k ^= bit)) std::swap(wave[i], wave[k]);
    }
    for (std::size_t half = 1; half < wave.size(); half *= 2) {
        const std::complex<float> turn = std::polar(1.0f, float(-M_PI / double(half)));
        for (std::size_t start = 0; start < wave.size(); start += 2 * half) {
            std::complex<float> angle = 1;
            for (std::size_t i = start; i < start + half; ++i, angle *= turn) {
                const std::complex<float> other = angle * wave[i + half];
                wave[i + half] = wave[i] - other, wave[i] += other;
            }
        }
    }
}

/// Loudness of each row around one moment, in decibels.
std::array<float, height> column(const Stereo& sound, std::size_t middle)
{
    std::vector<std::complex<float>> wave(window);
    for (std::size_t i = 0; i < window; ++i)
        if (const std::size_t at = middle + i - window / 2; at < sound.left.size())
            wave[i] = (sound.left[at] + sound.right[at]) * float(0.5 - 0.5 * std::cos(2 * M_PI * double(i) / window));
    transform(wave);
    std::array<float, height> rows;
    for (int row = 0; row < height; ++row) {
        const auto binOf = [](double edge) { return 55 * std::exp2(edge / octave) * window / rate; };
        const auto first = std::size_t(binOf(row)), last = std::max(first, std::size_t(binOf(row + 1)));
        float loudest = 1e-12f;
        for (std::size_t bin = first; bin <= last; ++bin) loudest = std::max(loudest, std::norm(wave[bin]));
        rows[std::size_t(row)] = 10 * std::log10(loudest);
    }
    return rows;
}

}  // namespace

void drawSpectrum(const Stereo& sound, const std::string& file)
{
    const double seconds = double(sound.left.size()) / rate;
    const int width = std::max(1, int(seconds * (seconds > 10 ? 10 : 200)));
    std::vector<png_byte> dots(std::size_t(width * height * 3));
    for (int x = 0; x < width; ++x) {
        const std::array<float, height> rows = column(sound, std::size_t((x + 0.5) / width * double(sound.left.size())));
        for (int y = 0; y < height; ++y) {
            const double light = std::clamp((rows[std::size_t(y)] + 30) / 80, 0.0f, 1.0f) + (y % octave == 0 ? 0.08 : 0);
            png_byte* dot = &dots[std::size_t(((height - 1 - y) * width + x) * 3)];
            for (const double from : {0.25, 0.0, -0.5}) *dot++ = png_byte(255 * std::clamp((light - 0.25 + from) * 1.6, 0.0, 1.0));
        }
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION, image.width = png_uint_32(width), image.height = height, image.format = PNG_FORMAT_RGB;
    if (!png_image_write_to_file(&image, file.c_str(), 0, dots.data(), 0, nullptr)) throw std::runtime_error(file + ": cannot write");
}

}  // namespace band
