#include "art/item.h"

namespace art {

void drawItem(cairo_t* cr, const Recipe& item)
{
    const Dyes dyes{.slots = {{"main", item.tint("main", "steel")}, {"accent", item.tint("accent", "cinnabar")}}};
    if (const std::string weapon = "weapon/" + item.kind; hasShape(weapon)) {  // shown aslant, its head in the middle
        const double scale = shapeNumber(weapon, "scale", 1);
        Scope turned(cr, 0, 0, 1, 45);
        Scope placed(cr, 0, -shapeNumber(weapon, "middle", 0) * scale, scale);
        drawShape(cr, weapon, dyes);
    } else if (!item.kind.empty()) drawShape(cr, (hasShape("item/" + item.kind) ? "item/" : "effect/") + item.kind, dyes);
}

}  // namespace art
