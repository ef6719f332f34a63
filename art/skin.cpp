#include "art/skin.h"

namespace art {

bool paint(cairo_t* cr, const std::string& recipe, double w, double h)
{
    const std::size_t blank = recipe.find(' ');
    const std::string name = recipe.substr(0, blank);
    for (const Skins* skins : {&frameSkins, &signSkins, &wordSkins, &lightSkins, &placeSkins})
        if (const auto skin = skins->find(name); skin != skins->end()) {
            skin->second(cr, Recipe(blank == std::string::npos ? "" : recipe.substr(blank + 1)), w, h);
            return true;
        }
    return false;
}

}  // namespace art
