// Skins: the first word of a recipe says what is drawn into a box, the rest says how.
#pragma once
#include "art/shape.h"

namespace art {

/// Draws one recipe ("button gold", "icon sword main=steel rank=2") into a box at 0,0. False if its first word is unknown.
bool paint(cairo_t* cr, const std::string& recipe, double w, double h);

using Skin = void (*)(cairo_t* cr, const Recipe& recipe, double w, double h);
using Skins = std::map<std::string, Skin, std::less<>>;
extern const Skins frameSkins, signSkins, wordSkins, lightSkins, placeSkins;

}  // namespace art
