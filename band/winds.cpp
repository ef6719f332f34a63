// Flute and erhu: one long breath or bow stroke whose pitch, loudness and colour follow the whole line.
#include <algorithm>
#include <map>
#include <utility>

#include "band/instruments.h"

namespace band {
namespace {

struct Kind {
    std::vector<double> partials;   // decibels
    double colour;                  // how much softer notes lose their high partials
    double attack, release, glide;  // seconds
    double scoop;                   // semitones below the pitch at which a breath begins
    double dip;                     // how far the tone gives way between tied notes
    double breath;                  // noise of air or bow
    double sway, swayRate, pulse;   // vibrato: semitones, times a second, share of the loudness
    bool trills;                    // a roll is a trill; otherwise a quick change of the bow
    double slides = 0;              // share of the tied notes that the same finger reaches along the string
    std::vector<Filter> body;
};

const Kind& kindOf(const std::string& name)
{
    using F = Filter;
    static const std::map<std::string, Kind> kinds{
        {"flute",
            {.partials = {0, -6, -9, -16, -19, -25, -28, -33, -36},
                .colour = 0.4,
                .attack = 0.03,
                .release = 0.05,
                .glide = 0.009,
                .scoop = 0.5,
                .dip = 0.45,
                .breath = 0.2,
                .sway = 0.1,
                .swayRate = 4.8,
                .pulse = 0.09,
                .trills = true,
                .body = {F::highPass(220)}}},
        {"dizi",  // a thin skin over one of its holes buzzes
            {.partials = {0, -9, -3, -12, -5, -15, -8, -18, -11, -21, -15, -24, -19},
                .colour = 0.3,
                .attack = 0.022,
                .release = 0.045,
                .glide = 0.007,
                .scoop = 0.4,
                .dip = 0.5,
                .breath = 0.18,
                .sway = 0.12,
                .swayRate = 5.2,
                .pulse = 0.1,
                .trills = true,
                .body = {F::highPass(260), F::peak(4800, 1.4, 1)}}},
        {"suona",  // a reed and a bell of brass: for battles
            {.partials = {0, 3, 4, 4, 2, 1, -1, -3, -5, -8, -11, -14, -18, -22},
                .colour = 0.25,
                .attack = 0.016,
                .release = 0.04,
                .glide = 0.012,
                .scoop = 0.9,
                .dip = 0.35,
                .breath = 0.06,
                .sway = 0.28,
                .swayRate = 5.8,
                .pulse = 0.06,
                .trills = true,
                .body = {F::highPass(300), F::peak(1300, 2, 3), F::peak(2600, 2.5, 3)}}},
        {"guan",  // a broad reed on a short pipe: hoarse and low, for mountains and mourning
            {.partials = {0, -7, 2, -6, -1, -9, -5, -13, -10, -17, -15, -22},
                .colour = 0.35,
                .attack = 0.028,
                .release = 0.055,
                .glide = 0.022,
                .scoop = 1.1,
                .dip = 0.3,
                .breath = 0.09,
                .sway = 0.32,
                .swayRate = 5,
                .pulse = 0.08,
                .trills = true,
                .slides = 0.25,
                .body = {F::highPass(200), F::peak(620, 2, 3), F::peak(1500, 2.5, 3)}}},
        // Many narrow resonances: vibrato moves the partials through them, and the tone lives.
        {"erhu",
            {.partials = {0, 0, 0, -1, -1, -2, -5, -7, -10, -12, -14, -17, -19, -22, -25, -28},
                .colour = 0.35,
                .attack = 0.055,
                .release = 0.08,
                .glide = 0.028,
                .scoop = 0.7,
                .dip = 0.2,
                .breath = 0.1,
                .sway = 0.45,
                .swayRate = 5.5,
                .pulse = 0.05,
                .trills = false,
                .slides = 0.35,
                .body = {F::highPass(240), F::peak(430, 7, 5), F::peak(610, 8, -4), F::peak(830, 8, 5), F::peak(1130, 8, -3), F::peak(1480, 7, 4),
                    F::peak(2000, 6, -5), F::peak(2700, 3, -3), F::highShelf(3600, 0.7, 4)}}},
    };
    return kinds.at(name);
}

}  // namespace

void sing(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance)
{
    const Kind& kind = kindOf(name);
    std::vector<Filter> body = kind.body;
    std::vector<double> partials, heard, wobble(kind.partials.size());
    for (double level : kind.partials) partials.push_back(gain(level));
    heard = partials;
    Sweep close, wide;
    const double rise = follow(kind.attack), fall = follow(kind.release);
    double phase = 0, swayPhase = 0, pitch = 0, wanted = 0, level = 0, aim = 0, drift = 0, flicker = 0, slide = 0, quick = 1, deep = 1, late = 0;
    std::size_t next = 0;
    for (std::size_t i = std::size_t(notes.front().start * rate) + 1; i < out.size(); ++i) {
        const double now = double(i) / rate;
        if (next < notes.size() && now >= notes[next].start) {
            const bool tied = next > 0 && notes[next - 1].start + notes[next - 1].length > notes[next].start - 0.02;
            if (!tied) pitch = notes[next].pitch - kind.scoop;
            slide = follow(kind.glide * (tied && chance.even() < kind.slides ? 2.2 : 1));
            quick = 1 + 0.2 * chance.around(), deep = 1 + 0.5 * chance.around(), late = 0.3 + 0.15 * chance.even();  // no two notes tremble alike
            ++next;
        }
        const Note& note = notes[next - 1];
        const double t = now - note.start, part = t / note.length;
        if (part > 1 && level < 1e-5) continue;
        if (i % 16 == 0) {
            const bool trill = note.roll && kind.trills, bowing = note.roll && !kind.trills;
            wanted = trill && int(t / 0.085) % 2 ? note.above : note.pitch;
            for (const Glide& glide : note.glides) wanted += (glide.pitch - wanted) * smooth((t - glide.start) / std::min(glide.seconds, 0.1));
            if (note.turn && note.length > 0.45) {  // up, home, down, home
                constexpr double step = 0.075;
                const double since = t - 0.35 * note.length;
                if (since >= 0 && since < 3 * step) wanted = since < step ? note.above : since < 2 * step ? note.pitch : note.below;
            }
            if (note.fall) wanted -= 2.5 * smooth((t - note.length + 0.14) / 0.14);
            const double swell = 0.7 + 0.3 * std::sin(M_PI * std::pow(std::min(part, 1.0), 0.7)) - 0.2 * std::pow(part, 4);
            const double dip = bowing ? 0.7 * std::exp(-std::fmod(t, 0.09) / 0.014) : kind.dip * std::exp(-t / 0.014);
            aim = part < 1 ? std::pow(note.strength, 1.3) * (note.length > 0.7 ? swell : 0.92) * (1 - dip) : 0;
            drift += 0.02 * (chance.noise() - drift * 0.3), flicker += 0.05 * (chance.noise() - flicker * 0.5);
            const double octaves = (pitch - 74) / 12;  // a low note is rich, a high one nearly pure
            for (std::size_t k = 0; k < partials.size() && i % 128 == 0; ++k) heard[k] = partials[k] * std::pow(double(k + 1), -octaves * 4 / 6.02);
            for (double& w : wobble) w += 0.05 * (chance.noise() - w * 0.4);
        }
        pitch += (wanted - pitch) * slide;
        level += (aim - level) * (aim > level ? rise : fall);

        const double held = note.roll ? 0 : deep * (0.6 * smooth((t - late) / 0.4) + 0.6 * smooth((t - late) / 1.6));
        swayPhase += 2 * M_PI * kind.swayRate * quick * (0.9 + 0.1 * held + 0.5 * drift) / rate;
        const double sway = std::sin(swayPhase) * held, f = hertz(pitch + kind.sway * sway + 0.25 * drift);
        phase = std::fmod(phase + 2 * M_PI * f / rate, 2 * M_PI);

        const double loud = level * (1 + kind.pulse * sway + 0.12 * flicker);
        const double fade = 1 - 0.5 * kind.colour * (1 - std::min(1.0, 1.2 * loud));
        double tone = 0, last = 0, wave = std::sin(phase), colour = 1;
        for (std::size_t k = 0; k < partials.size(); ++k) {  // each sine from the two before it
            tone += heard[k] * (1 + 0.5 * wobble[k]) * colour * wave;
            last = std::exchange(wave, 2 * std::cos(phase) * wave - last);
            colour *= fade;
        }
        const double air = chance.noise(), noise = 2.2 * close(air, f, 0.25) + 0.35 * wide(air, 5500, 1.2);
        const double gust = (1 + 0.7 * std::sin(phase)) * (1 + 4 * std::exp(-t / 0.04));  // most of it with each push of the wave, and at the start
        double sample = 0.4 * loud * (tone + kind.breath * noise * gust);
        for (Filter& filter : body) sample = filter(sample);
        out[i] += sample;
    }
}

}  // namespace band
