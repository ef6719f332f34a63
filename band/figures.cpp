#include "band/figures.h"

#include <array>
#include <complex>
#include <fmt/format.h>
#include <numeric>

#include "band/hall.h"
#include "band/instruments.h"
#include "band/level.h"
#include "game/rules/Sounds.h"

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

double brightness(const Stereo& sound)
{
    double all = 0, bright = 0;
    for (const Samples* side : {&sound.left, &sound.right})
        all += energy(*side, 0, side->size()), bright += energy(between(*side, 4000, 8000), 0, side->size());
    return 10 * std::log10(bright / all);
}

double agreement(const Stereo& sound)
{
    double both = 0, left = 1e-12, right = 1e-12;
    for (std::size_t i = 0; i < sound.left.size(); ++i)
        both += sound.left[i] * sound.right[i], left += sound.left[i] * sound.left[i], right += sound.right[i] * sound.right[i];
    return both / std::sqrt(left * right);
}

double ornamented(const Score& score)
{
    double all = 1e-9, with = 0;
    for (const Part& part : score.parts)
        for (const Note& note : part.notes)
            if (sings(part.instrument) && note.length > 0.7) {
                ++all;
                with += note.turn || note.fall || note.roll || !note.glides.empty();
            }
    return with / all;
}

/// Decibels of a single pitch.
double levelOf(const Samples& sound, double hertz, std::size_t from, std::size_t to)
{
    const std::complex<double> turn = std::polar(1.0, 2 * M_PI * hertz / rate);
    std::complex<double> sum, wave = 1;
    for (std::size_t i = from; i < to; ++i, wave *= turn) sum += double(sound[i]) * wave;
    return 10 * std::log10(std::norm(sum) + 1e-12);
}

/// How much louder it is just after a moment than just before.
double step(const Stereo& sound, double seconds)
{
    const std::size_t at = std::size_t(seconds * rate), reach = rate / 40;
    const auto around = [&](std::size_t from) { return energy(sound.left, from, from + reach) + energy(sound.right, from, from + reach); };
    return 10 * std::log10(around(at) / around(at - reach));
}

Stereo cut(const Stereo& sound, double from, double seconds)
{
    const auto part = [&](const Samples& side) {
        const std::size_t begin = std::min(side.size(), std::size_t(from * rate)), end = std::min(side.size(), begin + std::size_t(seconds * rate));
        return Samples(side.begin() + std::ptrdiff_t(begin), side.begin() + std::ptrdiff_t(end));
    };
    return {part(sound.left), part(sound.right)};
}

double bodyOf(const Stereo& sound, double seconds)
{
    const std::size_t from = std::size_t(seconds * rate), to = from + rate * 3 / 20;
    double all = 0, low = 0;
    for (const Samples* side : {&sound.left, &sound.right}) all += energy(*side, from, to), low += energy(between(*side, 60, 200), from, to);
    return 10 * std::log10(low / all);
}

/// Seconds from a moment to the middle of the loudest 20 ms after it.
double burstAfter(const Stereo& sound, double seconds)
{
    constexpr std::size_t step = rate / 200, reach = 4 * step;
    const std::size_t from = std::size_t(seconds * rate);
    double loudest = 0, at = 0;
    for (std::size_t i = from; i + reach < sound.left.size(); i += step)
        if (const double now = energy(sound.left, i, i + reach) + energy(sound.right, i, i + reach); now > loudest)
            loudest = now, at = double(i - from + reach / 2) / rate;
    return at;
}

double gapOf(const Stereo& sound)
{
    constexpr std::size_t step = rate / 20;
    const std::size_t size = sound.left.size(), steps = size / step;
    const auto loud = [&](std::size_t from, std::size_t to) {
        return (energy(sound.left, from, to) + energy(sound.right, from, to)) / double(to - from);
    };
    const double soft = loud(0, size) / 100;
    std::size_t before = 0, after = 0;
    while (before < steps && loud(size - (before + 1) * step, size - before * step) < soft) ++before;
    while (after < steps && loud(after * step, (after + 1) * step) < soft) ++after;
    return double(before + after) * step / rate;
}

std::vector<double> loudnessOfSections(const Score& score, const Stereo& sound)
{
    std::vector<double> all;
    for (const Score::Passage& passage : score.passages) all.push_back(loudnessOfAll(cut(sound, passage.start, passage.end - passage.start)));
    return all;
}

Samples struckOnce(const std::string& instrument, std::size_t seconds = 1)
{
    Samples sound(seconds * rate);
    Chance chance(1);
    strike(instrument, {{.start = 0, .length = 1, .pitch = 0, .above = 0, .below = 0, .strength = 0.76}}, sound, chance);
    return sound;
}

constexpr double musicAtBest = -20.5, aboveMusic = 3;

}  // namespace

Figures measure(const Score& score, const Stereo& sound, std::vector<Shape>* takes)
{
    const auto begin = [&](const char* section) { return score.begins.contains(section) ? score.begins.at(section) : 0; };
    Figures figures{.loudness = score.loops ? loudnessOfAll(sound) : loudnessOfLoudest(sound), .peak = peak(sound), .ornaments = ornamented(score)};
    figures.bright = brightness(sound);
    if (score.loops) {
        figures.theme = begin("theme"), figures.best = begin("peak");
        figures.agree = agreement(sound), figures.sections = loudnessOfSections(score, sound), figures.composition = study(score);
        figures.gap = gapOf(sound);
    }
    if (figures.best > 0) figures.peakLoud = loudnessOfAll(cut(sound, figures.best, 8));
    if (begin("blow") > 0) {
        figures.blow = step(sound, rules::blowAt), figures.hit = loudnessOfLoudest(cut(sound, rules::blowAt, 0.4));
        figures.body = bodyOf(sound, rules::blowAt), figures.burst = burstAfter(sound, rules::blowAt);
    }
    if (takes && !score.loops) {
        takes->push_back(shapeOf(sound));
        for (std::size_t i = 0; i + 1 < takes->size(); ++i) figures.apart = std::min(figures.apart, apart((*takes)[i], takes->back()));
    }
    return figures;
}

std::string objections(const Score& score, const Figures& figures)
{
    std::string all;
    const auto object = [&](bool wrong, const char* what, double value) {
        if (wrong) all += fmt::format("{}{} {:.2f}", all.empty() ? "" : ", ", what, value);
    };
    object(std::abs(figures.loudness - score.loudness) > 0.7, "loudness", figures.loudness);
    object(figures.peak > -3, "peak", figures.peak);
    if (const auto blow = score.begins.find("blow"); blow != score.begins.end()) {
        object(std::abs(blow->second - rules::blowAt) > 0.001, "the blow lands after", blow->second);
        object(figures.blow < 6, "the blow stands out by", figures.blow);
        object(figures.hit < musicAtBest + aboveMusic, "the blow's loudness", figures.hit);
        object(figures.body < -8 || figures.body > -3, "the blow's body", figures.body);
        object(figures.burst > 0.1, "the blow is loudest after", figures.burst);
    }
    const auto returns = [&](const char* section) { return score.begins.contains(section); };  // many times in a few minutes
    if (returns("blow") || returns("call") || returns("fall") || returns("balm")) object(score.takes < 3, "recordings to take turns:", score.takes);
    if (returns("balm")) object(figures.bright < -25, "brightness", figures.bright);
    if (!returns("call")) object(figures.apart < 2.5, "another take is as near as", figures.apart);  // who is announced has his own notes
    if (!score.loops) return all;
    object(figures.bright < -20 || figures.bright > -14, "brightness", figures.bright);
    object(figures.ornaments < 0.5, "long notes with ornaments", figures.ornaments);
    const auto [breath, arch] = breathOf(score);
    object(breath < 0.02, "phrases breathe by", breath);
    object(arch < 0.5, "phrases swell by", arch);
    object(figures.theme > 10, "the theme begins after", figures.theme);
    object(figures.best > 0 && figures.peakLoud > musicAtBest, "loudness of the best", figures.peakLoud);
    object(figures.best > 45, "the best begins after", figures.best);
    object(figures.agree < 0.45 || figures.agree > 0.65, "left and right agree to", figures.agree);
    object(figures.composition.doubled > 0.5, "the ruan has the tune's own notes in", figures.composition.doubled);
    object(figures.composition.patterns > 0.5, "the pipa's two patterns have", figures.composition.patterns);
    if (figures.best > 0) {
        object(figures.composition.tremolo < 0.05, "the pipa trembles in", figures.composition.tremolo);
        object(figures.gap > 0.5, "it is silent at its seam for", figures.gap);
    } else {  // where players stay
        object(figures.theme > 1, "the tune begins after", figures.theme);
        const auto [softest, loudest] = std::ranges::minmax(figures.sections);
        object(loudest - softest > 6, "the sections differ by", loudest - softest);
        object(score.seconds < 170, "it comes back after", score.seconds);
    }
    return all;
}

std::pair<double, double> breathOf(const Score& score)
{
    double length[2]{}, strength[2]{}, beats[2]{}, notes[2]{};
    const auto inner = [](const Score::Beat& beat) { return std::abs(beat.phrase - 0.5) < 0.25; };
    for (std::size_t i = 0; i + 1 < score.beats.size(); ++i)
        length[inner(score.beats[i])] += score.beats[i + 1].start - score.beats[i].start, ++beats[inner(score.beats[i])];
    for (const Part& part : score.parts)
        for (const Note& note : part.notes) {
            const auto next = std::ranges::upper_bound(score.beats, note.start + 1e-6, {}, &Score::Beat::start);
            if (next != score.beats.begin()) strength[inner(*std::prev(next))] += note.strength, ++notes[inner(*std::prev(next))];
        }
    return {1 - length[1] / beats[1] / (length[0] / beats[0]), 20 * std::log10(strength[1] / notes[1] / (strength[0] / notes[0]))};
}

double heightOf(const std::string& instrument)
{
    constexpr int partials = 4;
    const auto slope = [&](int pitch) {  // decibels for each octave above the lowest partial
        Samples sound(rate);
        Chance chance(1);
        sing(instrument,
            {{.start = 0.01, .length = 0.9, .pitch = double(pitch), .above = 0, .below = 0, .strength = 0.76, .roll = instrument == "erhu"}}, sound,
            chance);
        std::array<double, partials> levels{};
        for (int k = 0; k < partials; ++k) {
            double all = 0;
            for (std::size_t from = rate / 10; from < rate * 3 / 10; from += 1024)
                all += std::pow(10, levelOf(sound, hertz(pitch) * (k + 1), from, from + 1024) / 10);
            levels[k] = 10 * std::log10(all);
        }
        return (levels[partials - 1] - levels[0]) / 2;
    };
    double change = 0;
    for (const int pitch : {62, 64, 65, 67, 69, 72, 74}) change += (slope(pitch) - slope(pitch + 12)) / 7;
    return change;
}

Wood woodOf(const std::string& instrument)
{
    constexpr int partials = 12;
    Wood wood{};
    std::array<double, partials> before{};
    const std::array pitches{57, 60, 62, 65, 67, 69, 72, 74, 77, 79};
    for (const int pitch : pitches) {
        Samples sound(rate / 2);
        Chance chance(1);
        pluck(instrument, {{.start = 0.01, .length = 0.5, .pitch = double(pitch), .above = 0, .below = 0, .strength = 0.76}}, sound, chance);
        const auto reaches = [&, highest = std::abs(*std::ranges::max_element(sound, {}, [](float s) { return std::abs(s); }))](
                                 double share) { return std::ranges::find_if(sound, [&](float s) { return std::abs(s) >= share * highest; }); };
        wood.rise += double(reaches(0.9) - reaches(0.1)) / rate / pitches.size();
        std::array<double, partials> levels{};
        const double base = hertz(pitch - (instrument == "guqin" || instrument == "ruan" ? 12 : 0));
        double sharp = 0;
        for (int k = 0; k < partials; ++k) {
            levels[k] = -120;
            for (double cents = 0; cents < 60; cents += 3)
                if (const double level = levelOf(sound, base * (k + 1) * std::exp2(cents / 1200), rate / 50, rate / 4); level > levels[k])
                    levels[k] = level, sharp = cents;
        }
        wood.sharp += sharp / pitches.size();
        const double mean = std::accumulate(levels.begin(), levels.end(), 0.0) / partials;
        for (int k = 0; k < partials; ++k) {
            levels[k] -= mean;
            if (pitch != pitches.front()) wood.colour += std::abs(levels[k] - before[k]) / partials / (pitches.size() - 1);
        }
        before = levels;
    }
    return wood;
}

double depthOf(const std::string& drum)
{
    const Samples sound = struckOnce(drum);
    double loudest = -120, depth = 0;
    for (double hertz = 40; hertz < 300; ++hertz)
        if (const double level = levelOf(sound, hertz, rate / 20, sound.size()); level > loudest) loudest = level, depth = hertz;
    return depth;
}

double glitterOf(const std::string& gong)
{
    const Samples sound = struckOnce(gong);
    return 10 * std::log10(energy(between(sound, 1750, 15000), 0, sound.size()) / energy(sound, 0, sound.size()));
}

double ringOf(const std::string& gong)
{
    constexpr std::size_t step = rate / 20;
    const Samples sound = struckOnce(gong, 8);
    double loudest = 0;
    std::size_t last = 0;
    for (std::size_t i = 0; i < sound.size(); i += step) {
        const double now = energy(sound, i, i + step);
        loudest = std::max(loudest, now);
        if (now > loudest / 100) last = i + step;
    }
    return double(last) / rate;
}

double drownedShare(const Struck& player, const Samples& all)
{
    constexpr std::array edges{80.0, 200.0, 500.0, 1200.0, 3000.0, 8000.0};
    const std::vector<double>& strokes = player.strokes;
    Samples rest = all;
    for (std::size_t i = 0; i < rest.size(); ++i) rest[i] -= player.sound[i];
    std::vector<bool> heard(strokes.size());
    for (std::size_t band = 0; band + 1 < edges.size() && !strokes.empty(); ++band) {
        const Samples own = between(player.sound, edges[band], edges[band + 1]), others = between(rest, edges[band], edges[band + 1]);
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

std::vector<std::string> alike(const std::vector<std::pair<std::string, Shape>>& sounds)
{
    std::vector<std::tuple<double, std::string, std::string>> pairs;
    for (std::size_t i = 0; i < sounds.size(); ++i)
        for (std::size_t k = 0; k < i; ++k) pairs.emplace_back(apart(sounds[i].second, sounds[k].second), sounds[k].first, sounds[i].first);
    std::ranges::sort(pairs);
    std::vector<std::string> close;
    for (const auto& [apart, one, other] : pairs)
        if (const double least = std::get<0>(pairs[pairs.size() / 2]) / 2; apart < least)
            close.push_back(fmt::format("{} and {} sound alike: {:.2f}, wanted {:.2f}", one, other, apart, least));
    return close;
}

}  // namespace band
