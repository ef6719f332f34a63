// Picture fonts: one picture of letters, and a text that tells where each of them is.
#pragma once
#include "art/draw/plan.h"

namespace art {

/// Adds "<file>.png" and "<file>.fnt" with the given characters, once each, in the style of a word recipe.
void addFont(Plan& plan, const std::string& file, const std::string& characters, const std::string& style);

}  // namespace art
