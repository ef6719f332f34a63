// Instruments: each writes its notes into samples that start at time zero.
#pragma once
#include "band/audio.h"
#include "band/score.h"

namespace band {

void pluck(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance);  // guqin, pipa
void sing(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance);   // flute, erhu
void strike(const std::string& name, const std::vector<Note>& notes, Samples& out,
    Chance& chance);                                                                               // drums, gongs, wood, bells
void blow(const std::string& name, const std::vector<Note>& notes, Samples& out, Chance& chance);  // air, fire, water

}  // namespace band
