// Figures: what an ear would object to, since nobody listens to a build.
#pragma once
#include <string>
#include <vector>

#include "band/audio.h"
#include "band/score.h"

namespace band {

struct Figures {
    double loudness, peak;  // LUFS, decibels
    double bright;          // decibels: what lies between 4 and 8 kHz, against all of it
    double ornaments;       // share of the long notes of flutes and fiddle that have one
    double theme, best;     // seconds until a fight's piece says what it is, and until its great moment
    double blow;            // decibels by which a blow stands out where it has to land
};
Figures measure(const Score& score, const Stereo& sound);
/// What is wrong with them; nothing for a good recording.
std::string objections(const Score& score, const Figures& figures);

/// One who strikes, and the seconds at which he does.
struct Struck {
    Samples sound;
    std::vector<double> strokes;
};
/// Share of his strokes that lie more than 6 dB below everybody else in every band. He is a part of all.
double drownedShare(const Struck& player, const Samples& all);
constexpr double mostDrowned = 0.2;

/// How a sound moves through the bands of the ear, and how far two of these are apart, whatever their pace.
using Shape = std::vector<std::vector<double>>;
Shape shapeOf(const Stereo& sound);
double apart(const Shape& one, const Shape& other);
/// Those that an ear could take for one another: closer than half the usual distance. One line for each pair.
std::vector<std::string> alike(const std::vector<std::pair<std::string, Shape>>& sounds);

}  // namespace band
