// Drums, gongs, wood and bells: every stroke sets off a set of partials that die away each in its own time.
#include <algorithm>
#include <complex>
#include <map>

#include "band/instruments.h"

namespace band {
namespace {

struct Partial {
    double ratio, level, ring;  // of the pitch; decibels; seconds
};

struct Kind {
    double pitch;  // when the score says only x
    std::vector<Partial> partials;
    double stick, tone;           // noise of the stick and its brightness in Hz
    double bend = 0, settle = 1;  // semitones above the pitch at the stroke, seconds until it is reached
    double bloom = 0;             // seconds until high partials have woken up
    double hiss = 0, wash = 0.1;  // of thin metal that shakes all over, and seconds until it has settled
    double rollRate = 12;         // strokes a second
    double stray = 0.1;           // semitones by which strokes differ: a skin is nowhere as tight as elsewhere
};

// A skin's partials lie close together and soon fall silent; the lowest one carries the pitch.
std::vector<Partial> skin(double ring)
{
    std::vector<Partial> partials{{1, -2, 1}, {1.59, 0, 0.6}, {2.14, -1, 0.5}, {2.3, -3, 0.45}, {2.65, -4, 0.4}, {2.92, -5, 0.35}, {3.5, -6, 0.3},
        {4.06, -8, 0.25}, {4.6, -9, 0.22}, {5.13, -11, 0.2}, {6.2, -12, 0.17}, {7.4, -14, 0.14}};
    for (Partial& partial : partials) partial.ring *= ring;
    return partials;
}

// A gong's partials come in slightly untuned pairs that beat against each other.
std::vector<Partial> metal(std::initializer_list<double> ratios, double slope, double ring)
{
    std::vector<Partial> partials;
    double beat = 0.0011;
    for (double ratio : ratios) {
        const double level = -slope * std::log2(ratio), time = ring / std::pow(ratio, 0.8);
        partials.push_back({ratio * (1 - beat), level, time});
        partials.push_back({ratio * (1 + beat), level - 3, time * 0.8});
        beat = 0.0007 + std::fmod(beat * 7.3, 0.0021);
    }
    return partials;
}

// Everything with a pitch is tuned to A or D, which fit every piece.
const Kind& kindOf(const std::string& name)
{
    static const std::map<std::string, Kind> kinds{
        {"drum", {.pitch = 38, .partials = skin(0.7), .stick = 5, .tone = 1200, .bend = 1.5, .settle = 0.03, .stray = 0.3}},
        // What is struck gives way: the low part of every blow.
        {"thud", {.pitch = 38, .partials = {{1, 4, 0.5}, {1.59, -6, 0.25}, {2.14, -12, 0.15}}, .stick = 1, .tone = 700, .bend = 9, .settle = 0.025}},
        {"tabor", {.pitch = 57, .partials = skin(0.25), .stick = 3, .tone = 2200, .bend = 1, .settle = 0.02, .rollRate = 16, .stray = 0.3}},
        {"wood", {.pitch = 81, .partials = {{1, 0, 0.09}, {1.48, -5, 0.06}, {2.6, -12, 0.03}}, .stick = 0.5, .tone = 2500}},
        {"bell", {.pitch = 86, .partials = metal({1, 2.01, 2.76, 5.4}, 9, 2.2), .stick = 0.05, .tone = 4000}},
        {"blade",
            {.pitch = 93,
                .partials = metal({1, 1.62, 2.41, 2.76, 3.58, 4.72, 5.4, 6.9}, 1.5, 0.9),
                .stick = 1.5,
                .tone = 6000,
                .hiss = 0.2,
                .wash = 0.03}},
        {"luo",  // the small gong of the opera: its note rises
            {.pitch = 74,
                .partials = metal({1, 1.37, 1.68, 2.13, 2.59, 3.04, 3.66, 4.45, 5.31}, 5, 1),
                .stick = 0.2,
                .tone = 1800,
                .bend = -1.5,
                .settle = 0.12,
                .bloom = 0.01,
                .hiss = 0.1}},
        {"daluo",  // the great one: its note falls
            {.pitch = 57,
                .partials = metal(
                    {1, 1.21, 1.53, 1.84, 2.08, 2.41, 2.66, 3.03, 3.38, 3.91, 4.27, 4.83, 5.46, 6.17, 7.03, 8.1, 9.3, 10.9, 12.7, 14.9, 17.3}, 3, 6),
                .stick = 0.8,
                .tone = 1400,
                .bend = 2,
                .settle = 0.22,
                .bloom = 0.015,
                .hiss = 0.25,
                .wash = 0.15}},
        {"bo",  // cymbals
            {.pitch = 81,
                .partials = metal({1, 1.31, 1.73, 2.09, 2.42, 2.89, 3.27, 3.81, 4.36, 4.93, 5.71, 6.43, 7.39, 8.53, 9.97}, -1.5, 4),
                .stick = 2,
                .tone = 6000,
                .bloom = 0.004,
                .hiss = 1.6,
                .wash = 0.11}},
        {"gong",
            {.pitch = 50,
                .partials = metal({1, 1.24, 1.56, 1.83, 2.17, 2.51, 2.94, 3.37, 3.81, 4.46, 5.03, 5.78, 6.6, 7.4, 8.7, 10.1, 11.9, 14.1, 16.4, 19.3,
                                      22.7, 26.5, 31},
                    1.3, 14),
                .stick = 0.5,
                .tone = 900,
                .bend = 0.7,
                .settle = 0.25,
                .bloom = 0.05,
                .rollRate = 9}},
    };
    return kinds.at(name);
}

// What still rings when the next stroke comes is over soon.
void stroke(const Kind& kind, double pitch, double strength, double start, double free, Samples& out, Chance& chance)
{
    constexpr double over = 0.12;
    const double base = hertz(pitch + kind.stray * chance.around()), loud = 0.4 * std::pow(strength, 1.5);
    const std::size_t first = std::size_t(start * rate);
    for (const Partial& partial : kind.partials) {
        const double softness = std::pow(0.55 + 0.5 * strength, 1.5 * std::log2(partial.ratio));  // wakes fewer partials
        const double wake = follow(0.0008 + kind.bloom * std::log2(1 + partial.ratio) * 0.4);
        const double fade = std::exp(-6.9 / (partial.ring * rate)), damp = std::exp(-6.9 / (over * rate));
        const std::size_t next = first + std::size_t(std::min(free, 9.0) * rate);
        const std::size_t end = std::min({out.size(), first + std::size_t(partial.ring * rate * 1.3), next + std::size_t(over * rate)});
        std::complex<double> wave = std::polar(1.0, 2 * M_PI * chance.even()), turn;
        double height = loud * softness * gain(partial.level + 3 * chance.around()), awake = 0;
        for (std::size_t i = first; i < end; ++i) {
            if ((i - first) % 32 == 0) {
                const double bend = kind.bend * strength * std::exp(-double(i - first) / (kind.settle * rate));
                turn = std::polar(1.0, 2 * M_PI * std::min(0.45, base * partial.ratio * std::exp2(bend / 12) / rate));
            }
            wave *= turn, height *= i < next ? fade : damp, awake += (1 - awake) * wake;
            out[i] += wave.imag() * height * awake;
        }
    }
    Filter low = Filter::highPass(kind.tone * 0.6), high = Filter::lowPass(kind.tone * (0.7 + 1.1 * strength));
    const double fade = std::exp(-1 / (0.01 * rate));
    double height = kind.stick * loud;
    for (std::size_t i = first; i < std::min(out.size(), first + rate / 20); ++i, height *= fade) out[i] += high(low(chance.noise())) * height;

    Filter thin = Filter::highPass(kind.tone * 0.5), air = Filter::lowPass(11000);
    const double settles = std::exp(-1 / (kind.wash * rate));
    height = kind.hiss * loud;
    for (std::size_t i = first; height > 1e-4 && i < out.size(); ++i, height *= settles) out[i] += air(thin(chance.noise())) * height;
}

}  // namespace

void strike(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance)
{
    const Kind& kind = kindOf(name);
    for (std::size_t i = 0; i < notes.size(); ++i) {
        const Note& note = notes[i];
        const double pitch = note.pitch ? note.pitch : kind.pitch + note.off, free = i + 1 < notes.size() ? notes[i + 1].start - note.start : 1e9;
        if (!note.roll) stroke(kind, pitch, note.strength, note.start, free, out, chance);
        for (double t = 0; note.roll && t < note.length - 0.02; t += (1 + 0.1 * chance.around()) / kind.rollRate)
            stroke(kind, pitch, note.strength * (0.45 + 0.5 * t / note.length), note.start + t, free - t, out, chance);
    }
}

}  // namespace band
