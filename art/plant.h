// Plants of the garden: a few forms of flower and leaf in two colours each.
#pragma once
#include "art/shape.h"

namespace art {

// Inside the box -50..50. Recipe: "form=<form> main=<petals> accent=<middle> petals=<n>"
// Forms: lily bell daisy ball ivy cluster berry spike leaf iris rose orchid agave globe.
void drawPlant(cairo_t* cr, const Recipe& plant);

}  // namespace art
