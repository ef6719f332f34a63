// Figures: what an ear would object to, since nobody listens to a build.
#pragma once
#include <string>
#include <vector>

#include "band/audio.h"
#include "band/score.h"

namespace band {

double brightness(const Stereo& sound);  // decibels: what lies between 4 and 8 kHz, against all of it
double ornamented(const Score& score);   // share of the long notes of flutes and fiddle that have an ornament
/// Share of the strokes that lie more than 6 dB below everybody else in every band.
double drowned(const Samples& drum, const Samples& rest, const std::vector<double>& strokes);

/// How a sound moves through the bands of the ear, and how far two of these are apart, whatever their pace.
using Shape = std::vector<std::vector<double>>;
Shape shapeOf(const Stereo& sound);
double apart(const Shape& one, const Shape& other);

}  // namespace band
