#include "band/figures.h"

#include <array>
#include <set>

namespace band {
namespace {

Samples between(const Samples& sound, double low, double high)
{
    std::array filters{Filter::highPass(low), Filter::highPass(low), Filter::lowPass(high), Filter::lowPass(high)};
    Samples heard;
    heard.reserve(sound.size());
    for (const float sample : sound) {
        double kept = sample;
        for (Filter& filter : filters) kept = filter(kept);
        heard.push_back(float(kept));
    }
    return heard;
}

double energy(const Samples& sound, std::size_t from, std::size_t to)
{
    double sum = 1e-12;
    for (std::size_t i = from; i < std::min(to, sound.size()); ++i) sum += sound[i] * sound[i];
    return sum;
}

}  // namespace

double brightness(const Stereo& sound)
{
    double all = 0, bright = 0;
    for (const Samples* side : {&sound.left, &sound.right})
        all += energy(*side, 0, side->size()), bright += energy(between(*side, 4000, 8000), 0, side->size());
    return 10 * std::log10(bright / all);
}

double ornamented(const Score& score)
{
    static const std::set<std::string> singers{"flute", "dizi", "erhu", "flute+", "dizi+", "erhu+"};
    double all = 1e-9, with = 0;
    for (const Part& part : score.parts)
        for (const Note& note : part.notes)
            if (singers.contains(part.instrument) && note.length > 0.7) {
                ++all;
                with += note.turn || note.fall || note.roll || !note.glides.empty();
            }
    return with / all;
}

double drowned(const Samples& drum, const Samples& rest, const std::vector<double>& strokes)
{
    constexpr std::array edges{80.0, 200.0, 500.0, 1200.0, 3000.0, 8000.0};
    std::vector<bool> heard(strokes.size());
    for (std::size_t band = 0; band + 1 < edges.size(); ++band) {
        const Samples own = between(drum, edges[band], edges[band + 1]), others = between(rest, edges[band], edges[band + 1]);
        for (std::size_t i = 0; i < strokes.size(); ++i) {
            const std::size_t from = std::size_t(strokes[i] * rate), to = from + rate / 25;
            if (energy(own, from, to) > energy(others, from, to) * gain(-12)) heard[i] = true;
        }
    }
    return strokes.empty() ? 0 : double(std::count(heard.begin(), heard.end(), false)) / double(strokes.size());
}

Shape shapeOf(const Stereo& sound)
{
    constexpr int bands = 20;
    constexpr std::size_t step = rate / 50;
    Samples mono(sound.left);
    for (std::size_t i = 0; i < mono.size(); ++i) mono[i] += sound.right[i];
    Shape shape(mono.size() / step + 1, std::vector<double>(bands));
    for (int band = 0; band < bands; ++band) {
        const auto edge = [](int number) { return 90 * std::exp2(number * 0.35); };
        const Samples heard = between(mono, edge(band), edge(band + 1));
        for (std::size_t i = 0; i < shape.size(); ++i) shape[i][band] = std::max(-60.0, 10 * std::log10(energy(heard, i * step, (i + 1) * step)));
    }
    return shape;
}

double apart(const Shape& one, const Shape& other)
{
    const auto distance = [](const std::vector<double>& a, const std::vector<double>& b) {
        double sum = 0;
        for (std::size_t i = 0; i < a.size(); ++i) sum += (a[i] - b[i]) * (a[i] - b[i]);
        return std::sqrt(sum / double(a.size()));
    };
    const std::size_t rows = one.size(), columns = other.size();
    std::vector<std::vector<double>> way(rows + 1, std::vector<double>(columns + 1, 1e18));
    way[0][0] = 0;
    for (std::size_t i = 1; i <= rows; ++i)
        for (std::size_t k = 1; k <= columns; ++k)
            way[i][k] = distance(one[i - 1], other[k - 1]) + std::min({way[i - 1][k - 1], way[i - 1][k], way[i][k - 1]});
    return way[rows][columns] / double(rows + columns);
}

}  // namespace band
