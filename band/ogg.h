// Ogg Vorbis files.
#pragma once
#include <string>

#include "band/audio.h"

namespace band {

void writeOgg(const std::string& file, const Stereo& sound, int number);  // throws std::runtime_error
Stereo readOgg(const std::string& file);                                  // as players hear it; throws std::runtime_error

}  // namespace band
