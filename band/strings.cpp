// Plucked strings: a pulse runs round a delay line as the wave runs along a string (extended Karplus-Strong).
#include <algorithm>
#include <array>
#include <map>
#include <utility>

#include "band/instruments.h"

namespace band {
namespace {

struct Kind {
    int octave;          // semitones added to the written note
    double ring, shine;  // seconds until the fundamental and the partials at 3 kHz have died away
    double point;        // where it is plucked, as a part of its length
    double nail, click;  // brightness of a strong stroke in Hz, noise of the nail
    double damp;         // seconds in which a note loses 20 dB after its end
    double sway;         // vibrato in semitones
    double stiff;        // how much sharper its high partials are: the coefficient of inharmonicity
    std::vector<Filter> body;
};

/// The wood of an instrument: narrow resonances that no two of its notes wake alike.
std::vector<Filter> wood(std::vector<Filter> body, std::uint32_t tree, double lowest)
{
    Chance chance(tree);
    for (double hertz = lowest; hertz < 6500; hertz *= 1.05 + 0.04 * chance.even()) {
        const double gain = chance.even() < 0.5 ? -7 : 7;  // first: as arguments, compilers would draw the two in different orders
        body.push_back(Filter::peak(hertz, 18 + 14 * chance.even(), gain));
    }
    return body;
}

const Kind& kindOf(const std::string& name)
{
    using F = Filter;
    static const std::map<std::string, Kind> kinds{
        {"guqin",
            {.octave = -12,
                .ring = 9,
                .shine = 0.8,
                .point = 0.11,
                .nail = 4500,
                .click = 0.1,
                .damp = 3,
                .sway = 0.14,
                .stiff = 4e-5,
                .body = wood({F::highPass(80), F::peak(130, 2, 3), F::peak(260, 2.5, 3), F::peak(520, 3, 2), F::peak(900, 2, 2)}, 1, 150)}},
        {"pipa",
            {.octave = 0,
                .ring = 2.4,
                .shine = 0.8,
                .point = 0.075,
                .nail = 12000,
                .click = 0.25,
                .damp = 0.3,
                .sway = 0.07,
                .stiff = 1.2e-4,
                .body = wood({F::highPass(140), F::peak(310, 3, 3), F::peak(560, 2.5, 3), F::peak(1150, 2, 2), F::highShelf(3600, 0.7, 4)}, 2, 250)}},
        {"ruan",
            {.octave = -12,
                .ring = 3,
                .shine = 0.45,
                .point = 0.12,
                .nail = 6000,
                .click = 0.14,
                .damp = 0.35,
                .sway = 0.05,
                .stiff = 8e-5,
                .body = wood({F::highPass(90), F::peak(190, 2.5, 3), F::peak(430, 2.5, 3), F::peak(900, 2, 1)}, 3, 170)}},
        {"yangqin",  // bamboo hammers on wire, which nobody damps
            {.octave = 0,
                .ring = 4,
                .shine = 0.8,
                .point = 0.11,
                .nail = 9000,
                .click = 0.08,
                .damp = 1.1,
                .sway = 0,
                .stiff = 2e-4,
                .body = wood({F::highPass(130), F::peak(280, 3, 3), F::peak(700, 2.5, 2), F::highShelf(3000, 0.7, 6)}, 6, 220)}},
    };
    return kinds.at(name);
}

/// A stroke reaches the ear by many ways through the top.
class Way {
public:
    explicit Way(std::size_t samples) : line_(samples) {}
    double operator()(double in)
    {
        double& cell = line_[next_++ % line_.size()];
        const double out = cell - 0.3 * in;
        cell = in + 0.3 * out;
        return out;
    }

private:
    std::vector<double> line_;
    std::size_t next_ = 0;
};

class String {
public:
    // The loss in the loop, chosen so that low and high partials die away in the given times.
    String(double ring, double shine, double hertz, double stiff)
    {
        // In a stiff string high partials run ahead. The eighth says how much the passes have to hold back the low ones.
        const double first = 2 * M_PI * hertz / rate, eighth = 8 * first * std::sqrt((1 + 64 * stiff) / (1 + stiff));
        const double wanted = rate / hertz * (1 - 8 * first / eighth);
        for (double low = -0.95, high = 0; eighth < 2.5 && high - low > 1e-4;) {
            bend_ = (low + high) / 2;
            (passes * (delay(first) - delay(eighth)) > wanted ? low : high) = bend_;
        }
        const double low = gain(-60 / (hertz * ring)), high = std::min(gain(-60 / (hertz * shine)), low * 0.99999);
        const double c = std::cos(2 * M_PI * 3000 / rate), r = high * high / (low * low), b = 1 - r * c;
        loss_ = low, dull_ = (std::sqrt(b * b - (1 - r) * (1 - r)) - b) / (1 - r);
    }

    double operator()(double hertz, double input, double hold)
    {
        if (hertz != hertz_) {
            const double turn = 2 * M_PI * (hertz_ = hertz) / rate;
            const double dull = std::atan2(-dull_ * std::sin(turn), 1 + dull_ * std::cos(turn)) / turn;  // the filters have a delay of their own
            length_ = rate / hertz - dull - passes * delay(turn);
        }
        const double place = position_ + size - length_, f = place - std::floor(place);
        const std::size_t at = std::size_t(place);
        auto tap = [&](int offset) { return line_[(at + offset) % size]; };
        const double wave = tap(-1) * -f * (f - 1) * (f - 2) / 6 + tap(0) * (f + 1) * (f - 1) * (f - 2) / 2 - tap(1) * (f + 1) * f * (f - 2) / 2 +
            tap(2) * (f + 1) * f * (f - 1) / 6;
        damped_ = loss_ * hold * (1 + dull_) * wave - dull_ * damped_;
        double bent = damped_;
        for (double& kept : kept_) {
            const double out = bend_ * bent + kept;
            kept = bent - bend_ * out;
            bent = out;
        }
        return line_[position_++ % size] = bent + input;
    }

private:
    static constexpr int passes = 4;
    double delay(double turn) const { return 1 - 2 * std::atan2(bend_ * std::sin(turn), 1 + bend_ * std::cos(turn)) / turn; }

    static constexpr std::size_t size = 4096;
    std::vector<double> line_ = std::vector<double>(size);
    std::size_t position_ = 0;
    double hertz_ = 0, length_ = 0, loss_, dull_, damped_ = 0, bend_ = 0, kept_[passes]{};
};

// The shape that a finger gives the string, let go at one point; softer strokes are rounder.
Samples stroke(const Kind& kind, double hertz, double strength, Chance& chance)
{
    const double period = rate / hertz, point = kind.point * (1 + 0.15 * chance.around()), loud = std::pow(strength, 1.4);
    Filter round = Filter::lowPass(std::min(16000.0, kind.nail * (0.06 + 1.1 * std::pow(strength, 3)) + 1.5 * hertz), 0.6);
    Samples shape(std::size_t(period) + 300);
    for (std::size_t i = 0; i < shape.size(); ++i) {
        const double edge = std::clamp(period * point - i, 0.0, 1.0), end = std::clamp(period - i, 0.0, 1.0);
        shape[i] = loud * round((edge - point * end) + (end > 0 ? kind.click * chance.noise() : 0));
    }
    return shape;
}

// Seconds until a later note needs the same string: one that lies within a third.
double freeTime(const std::vector<Note>& notes, std::size_t index)
{
    const Note& note = notes[index];
    for (std::size_t i = index + 1; i < notes.size(); ++i)
        if (notes[i].start > note.start + 0.03 && std::abs(notes[i].pitch - note.settled()) <= 4) return notes[i].start - note.start;
    return 1e9;
}

void pluck(const Kind& kind, const Note& note, double free, Samples& out, Chance& chance)
{
    const double low = note.pitch + kind.octave, base = hertz(low), rest = note.harmonic ? 1.5 : kind.damp;
    const std::size_t start = std::size_t(note.start * rate);
    const std::size_t end = std::min(out.size(), start + std::size_t(std::min(note.length + 2 * rest, free + 0.3) * rate));
    std::vector<std::pair<std::size_t, double>> strokes{{start, note.strength}};  // times and strengths
    for (double t = 0.075; note.roll && t < note.length - 0.04; t += 0.072 + 0.006 * chance.around())
        strokes.push_back({start + std::size_t(t * rate), note.strength * (0.62 + 0.1 * chance.around())});

    const double ring = kind.ring * std::sqrt(220 / base) * (note.harmonic ? 1.3 : 1);
    String one(ring, kind.shine, base, kind.stiff), two(ring * 0.6, kind.shine * 0.8, base, kind.stiff);  // the string swings in two directions
    const double swayRate = 4.6 + 0.8 * chance.even(), drift = 0.02 * chance.around();
    Samples push;
    std::size_t next = 0, pushed = 0;
    double pitch = base, hold = 1, last = low, scrape = 0;
    for (std::size_t i = start; i < end; ++i) {
        if (next < strokes.size() && i >= strokes[next].first) {
            push = stroke(kind, base, strokes[next].second * (note.harmonic ? 0.85 : 1), chance);
            pushed = i, ++next;
        }
        if ((i - start) % 16 == 0) {
            const double t = double(i - start) / rate;
            double now = low + drift + 0.12 * note.strength * std::exp(-double(i - pushed) / rate / 0.06);  // a stroke stretches the string
            for (const Glide& glide : note.glides)
                now += (glide.pitch + kind.octave - now) * smooth((t - glide.start) / std::min(glide.seconds, 0.16));
            const double sway = note.roll || note.harmonic ? 0 : kind.sway * smooth((t - 0.25) / 0.3) * std::exp(-t / 1.6);
            pitch = hertz(now + sway * std::sin(2 * M_PI * swayRate * t));
            scrape = std::abs(now - std::exchange(last, now));  // a sliding finger is heard
            hold = t > free ? gain(-20 / (0.05 * pitch)) : t > note.length ? gain(-20 / (rest * pitch)) : 1;
            if (next > 1 && i - pushed < 200) hold *= 0.93;  // the finger that plucks again quietens the string a little
        }
        const double input = (i - pushed < push.size() ? push[i - pushed] : 0) + 0.5 * scrape * chance.noise();
        out[i] += 0.6 * one(pitch, input, hold) + 0.4 * two(pitch * 1.0007, input, hold);
    }
}

}  // namespace

void pluck(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance)
{
    const Kind& kind = kindOf(name);
    for (std::size_t i = 0; i < notes.size(); ++i) pluck(kind, notes[i], freeTime(notes, i), out, chance);
    std::vector<Filter> body = kind.body;
    std::array<Way, 3> top{Way(31), Way(53), Way(89)};
    for (float& sample : out) {
        double heard = sample;
        if (name == "pipa" || name == "yangqin")
            for (Way& way : top) heard = way(heard);
        for (Filter& filter : body) heard = filter(heard);
        sample = heard;
    }
}

}  // namespace band
