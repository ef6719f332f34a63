// Figures: what an ear would object to, since nobody listens to a build.
#pragma once
#include <string>
#include <vector>

#include "band/audio.h"
#include "band/composition.h"
#include "band/score.h"

namespace band {

/// How a sound moves through the bands of the ear, and how far two of these are apart, whatever their pace.
using Shape = std::vector<std::vector<double>>;
Shape shapeOf(const Stereo& sound);
double apart(const Shape& one, const Shape& other);

struct Figures {
    double loudness = 0, peak = 0;   // LUFS, decibels
    double bright = 0;               // decibels: what lies between 4 and 8 kHz, against all of it
    double ornaments = 0;            // share of the long notes of flutes and fiddle that have one
    double theme = 0, best = 0;      // seconds until a fight's piece says what it is, and until its great moment
    double peakLoud = 0;             // LUFS of a fight's great moment, which the blows have to pass
    double blow = 0;                 // decibels by which a blow stands out where it has to land
    double hit = 0;                  // LUFS of the 0.4 seconds after that
    double body = 0;                 // decibels: what lies between 60 and 200 Hz in the first 150 ms of it, against all of them
    double burst = 0;                // seconds until it is loudest
    double agree = 0;                // how far left and right are the same: 1 in the middle of a narrow stage, 0 for two strangers
    double gap = 0;                  // seconds around the seam of a loop that are 20 dB softer than the whole
    double apart = 99;               // decibels to the nearest of the takes before it
    std::vector<double> sections{};  // LUFS of each
    Composition composition{};
};
/// Joins the takes before it, if there are any to be compared with.
Figures measure(const Score& score, const Stereo& sound, std::vector<Shape>* takes = nullptr);
/// What is wrong with them; nothing for a good recording.
std::string objections(const Score& score, const Figures& figures);

/// What makes a plucked string sound like wood.
struct Wood {
    double rise;    // seconds from a tenth of its height to nearly all of it
    double colour;  // decibels by which the partials of a note differ from those of the next
    double sharp;   // cents by which the twelfth partial is too high: a string is stiff
};
Wood woodOf(const std::string& instrument);

/// Decibels by which a wind's partials change with each octave that it plays higher, for each octave that they lie above the lowest.
double heightOf(const std::string& instrument);

/// Where a drum's skin sounds loudest below 300 Hz; decibels of a gong above 1.75 kHz, against all of it; seconds until it has lost 20 dB.
double depthOf(const std::string& drum);
double glitterOf(const std::string& gong);
double ringOf(const std::string& gong);

/// How far players are from a clock.
struct Playing {
    double drowned = 0;          // of the small drum or the wood block, whose share is worse; see below
    double late = 0, lasts = 0;  // seconds by which players are early or late, and how much of that the next note keeps
};
/// Share by which the beats in the middle of a phrase are shorter than those at its ends, and decibels by which their notes are stronger.
std::pair<double, double> breathOf(const Score& score);

/// One who strikes, and the seconds at which he does.
struct Struck {
    Samples sound;
    std::vector<double> strokes;
};
/// Share of his strokes that lie more than 6 dB below everybody else in every band. He is a part of all.
double drownedShare(const Struck& player, const Samples& all);
constexpr double mostDrowned = 0.2;

/// Those that an ear could take for one another: closer than half the usual distance. One line for each pair.
std::vector<std::string> alike(const std::vector<std::pair<std::string, Shape>>& sounds);

}  // namespace band
