// Spectrum: a picture of a sound, for who looks before he listens.
#pragma once
#include <string>

#include "band/audio.h"

namespace band {

/// Time from left to right, octaves from 55 Hz at the bottom to 14 kHz at the top, a line at each; the brighter, the louder. Throws
/// std::runtime_error.
void drawSpectrum(const Stereo& sound, const std::string& file);

}  // namespace band
