#include "art/skin.h"

#include <sstream>

#include "art/places.h"

namespace art {
namespace {

/// Draws the picture, then takes its colours away.
bool paintGrey(cairo_t* cr, const std::string& recipe, double w, double h)
{
    cairo_push_group(cr);
    const bool known = paint(cr, recipe, w, h);
    cairo_pattern_t* picture = cairo_pop_group(cr);
    cairo_push_group(cr);
    cairo_set_source(cr, picture), cairo_paint(cr);
    cairo_set_operator(cr, CAIRO_OPERATOR_HSL_SATURATION);
    set(cr, hex(0x808080)), cairo_mask(cr, picture);
    cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);
    set(cr, fade(hex(0x5a4a40), 0.25)), cairo_paint(cr);
    cairo_pop_group_to_source(cr);
    cairo_mask(cr, picture);  // soft edges have grown while colours were mixed
    cairo_pattern_destroy(picture);
    return known;
}

/// The same picture under a finger: a little smaller and darker.
bool paintPressed(cairo_t* cr, const std::string& recipe, double w, double h)
{
    bool known;
    cairo_push_group(cr);
    {
        Scope s(cr, w / 2, h / 2, 0.94);
        cairo_translate(cr, -w / 2, -h / 2);
        known = paint(cr, recipe, w, h);
    }
    cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);
    set(cr, fade(ink, 0.22)), cairo_paint(cr);
    cairo_pop_group_to_source(cr), cairo_paint(cr);
    return known;
}

/// "grid 128 coin ...;ingot ...": square pictures side by side.
bool paintGrid(cairo_t* cr, const std::string& recipes, double w)
{
    std::size_t end = 0;
    const double cell = std::stod(recipes, &end);
    std::istringstream list(recipes.substr(end + 1));
    double x = 0, y = 0;
    for (std::string recipe; std::getline(list, recipe, ';'); x += cell) {
        if (x + cell > w) x = 0, y += cell;
        Scope s(cr, x, y);
        if (!paint(cr, recipe, cell, cell)) return false;
    }
    return true;
}

}  // namespace

bool paint(cairo_t* cr, const std::string& recipe, double w, double h)
{
    const std::size_t blank = recipe.find(' ');
    const std::string name = recipe.substr(0, blank), rest = blank == std::string::npos ? "" : recipe.substr(blank + 1);
    if (name == "grey") return paintGrey(cr, rest, w, h);
    if (name == "pressed") return paintPressed(cr, rest, w, h);
    if (name == "grid") return paintGrid(cr, rest, w);
    if (name == "layers") return drawLayers(cr, rest, w, h), true;
    for (const Skins* skins : {&frameSkins, &signSkins, &wordSkins, &lightSkins, &placeSkins})
        if (const auto skin = skins->find(name); skin != skins->end()) {
            skin->second(cr, Recipe(rest), w, h);
            return true;
        }
    return false;
}

}  // namespace art
