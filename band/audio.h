// Audio: samples, filters and chance, the few tools that every instrument uses.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <random>
#include <vector>

namespace band {

constexpr int rate = 44100;  // samples a second
using Samples = std::vector<float>;
struct Stereo {
    Samples left, right;
};

inline double gain(double decibels) { return std::pow(10, decibels / 20); }
// Pitches are counted in semitones; 69 is the A of 440 Hz.
inline double hertz(double pitch) { return 440 * std::exp2((pitch - 69) / 12); }
inline double smooth(double x) { return x <= 0 ? 0 : x >= 1 ? 1 : x * x * (3 - 2 * x); }
// The share of the way to its aim that a value goes with every sample to be nearly there after some seconds.
inline double follow(double seconds) { return 1 - std::exp(-1 / (seconds * rate)); }

// The small unevenness of a player; the same seed gives the same performance on every machine.
class Chance {
public:
    explicit Chance(std::uint32_t seed) : engine_(seed) {}
    double even() { return double(engine_()) / 4294967295.0; }                  // 0 to 1
    double noise() { return even() * 2 - 1; }                                   // -1 to 1
    double around() { return (even() + even() + even() + even() - 2) * 0.87; }  // bell-shaped, mostly within half a unit

private:
    std::mt19937 engine_;
};

// Second-order filter; peaks and shelves take decibels.
class Filter {
public:
    static Filter lowPass(double hertz, double q = 0.707);
    static Filter highPass(double hertz, double q = 0.707);
    static Filter peak(double hertz, double q, double decibels);
    static Filter highShelf(double hertz, double q, double decibels);
    double operator()(double in)
    {
        const double out = b0_ * in + s1_;
        s1_ = b1_ * in - a1_ * out + s2_;
        s2_ = b2_ * in - a2_ * out;
        return out;
    }

private:
    Filter(double b0, double b1, double b2, double a0, double a1, double a2) : b0_(b0 / a0), b1_(b1 / a0), b2_(b2 / a0), a1_(a1 / a0), a2_(a2 / a0) {}
    double b0_, b1_, b2_, a1_, a2_, s1_ = 0, s2_ = 0;
};

// Band-pass whose middle may move with every sample.
class Sweep {
public:
    double operator()(double in, double hertz, double width)
    {  // width: 1 is about an octave and a half, 0.2 whistles
        const double g = std::tan(M_PI * std::min(hertz, 0.45 * rate) / rate);
        const double high = (in - (width + g) * band_ - low_) / (1 + g * (width + g));
        const double band = band_ + g * high, low = low_ + g * band;
        band_ = band + g * high, low_ = low + g * band;
        return band * width;
    }

private:
    double band_ = 0, low_ = 0;
};

}  // namespace band
