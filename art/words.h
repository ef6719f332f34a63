// Words: pictures that are only letters, in the few styles that all of them share.
#pragma once
#include <utility>

#include "art/shape.h"

namespace art {

/// The box that a recipe "word 领取 style=button" needs; styles: title button inline small shout name.
std::pair<double, double> wordSize(const Recipe& word);

/// How far behind this letter the next one stands; their edges touch.
double wordStep(const Recipe& letter);

}  // namespace art
