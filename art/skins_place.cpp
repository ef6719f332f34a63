// Places: landscapes, maps and the layers that they are put together from.
#include "art/landscape.h"
#include "art/skin.h"

namespace art {

const Skins placeSkins = {
    {"scene", [](cairo_t* cr, const Recipe& r, double w, double h) { drawLandscape(cr, r, w, h); }},
    {"map", [](cairo_t* cr, const Recipe& r, double w, double h) { drawMap(cr, r, w, h); }},
};

}  // namespace art
