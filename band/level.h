// Level: how loud a sound is, and making it as loud as it should be.
#pragma once
#include "band/audio.h"

namespace band {

double loudnessOfAll(const Stereo& sound);      // LUFS as in ITU-R BS.1770: silence and soft places do not count
double loudnessOfLoudest(const Stereo& sound);  // LUFS of the loudest 0.4 seconds
double peak(const Stereo& sound);               // decibels, 0 = full scale; between the samples too, as a sound card draws the wave
double phoneLoss(const Stereo& sound);          // decibels that a small speaker takes away
void amplify(Stereo& sound, double decibels);
void limit(Stereo& sound, double ceiling);  // decibels

}  // namespace band
