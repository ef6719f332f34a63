// Letters for the tool: their width, their glyphs, and how they are drawn.
#pragma once
#include "art/label.h"
#include "stage/layout/kit.h"

namespace tool {

using namespace stage::layout;

art::Lettering letteringOf(const TextStyle& style, double size);
double textWidth(const TextStyle& style, double size, const std::string& text);
std::string missingGlyphs(const TextStyle& style, const std::string& text);

}  // namespace tool
