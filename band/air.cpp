// Air, fire and water: noise that moves, crackles or bubbles.
#include <algorithm>

#include "band/instruments.h"

namespace band {
namespace {

// The pitch moves from one written note to the next.
double pitchAt(const Note& note, double t)
{
    double pitch = note.pitch;
    for (const Glide& glide : note.glides) pitch += (glide.pitch - pitch) * smooth((t - glide.start) / glide.seconds + 1);
    return pitch;
}

/// What lands is loudest at once.
double burst(double t) { return smooth(t / 0.003) * std::exp(-t / 0.15); }

/// What moves through air is heard higher and louder, the faster it is: a blade, a pole, a storm.
void gust(const Note& note, Samples& out, Chance& chance)
{
    Sweep first, second;
    double fastest = note.pitch;
    for (const Glide& glide : note.glides) fastest = std::max(fastest, glide.pitch);
    const std::size_t start = std::size_t(note.start * rate), length = std::size_t(note.length * rate);
    for (std::size_t i = 0; i < length && start + i < out.size(); ++i) {
        const double t = double(i) / rate, part = t / note.length, pitch = pitchAt(note, t);
        const double swell = note.fall ? burst(t)
            : note.glides.empty()      ? std::pow(std::sin(M_PI * std::pow(part, 0.8)), 2)  // comes faster than it goes
                                       : std::exp2((pitch - fastest) / 6) * smooth(8 * part) * smooth(8 - 8 * part);
        const double f = hertz(pitch + 5 * note.off);  // an ear needs more to tell noises apart
        out[start + i] += 3 * note.strength * swell * second(first(chance.noise(), f, 0.5), f * 1.06, 0.5);
    }
}

// Many tiny sounds at random times: cracks of burning wood, or bubbles whose pitch rises.
void shower(const Note& note, bool water, Samples& out, Chance& chance)
{
    for (double t = 0; t < note.length; t += -std::log(1 - chance.even() * 0.999) / (water ? 45 : 60)) {
        const double swell = note.fall ? 2 * burst(t + 0.003) : std::sin(M_PI * std::pow(t / note.length, 0.6));
        const double loud = note.strength * swell * std::pow(chance.even(), 2);
        const double f = hertz(pitchAt(note, t) + 9 * chance.around());
        const double ring = water ? 0.012 + 0.02 * chance.even() : 0.002 + 0.004 * chance.even();
        const std::size_t start = std::size_t((note.start + t) * rate), length = std::size_t(ring * 7 * rate);
        Sweep band;
        double phase = 0;
        for (std::size_t i = 0; i < length && start + i < out.size(); ++i) {
            const double s = double(i) / rate, height = std::exp(-s / ring) * smooth(s / 0.0015);
            phase += 2 * M_PI * f * (1 + 6 * s) / rate;
            out[start + i] += loud * height * (water ? 0.5 * std::sin(phase) : 2 * band(chance.noise(), f, 0.7));
        }
    }
}

}  // namespace

void blow(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance)
{
    for (const Note& note : notes) {
        if (name == "air") gust(note, out, chance);
        else shower(note, name == "water", out, chance);
    }
}

}  // namespace band
