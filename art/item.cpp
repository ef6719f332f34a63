#include "art/item.h"

#include "art/label.h"

namespace art {

void drawItem(cairo_t* cr, const Recipe& item)
{
    const Dyes dyes{.slots = {{"main", item.tint("main", "steel")}, {"accent", item.tint("accent", "cinnabar")}}};
    if (const std::string weapon = "weapon/" + item.kind; hasShape(weapon)) {  // shown aslant, its head in the middle
        const double scale = shapeNumber(weapon, "scale", 1);
        Scope turned(cr, 0, 0, 1, 45);
        Scope placed(cr, 0, -shapeNumber(weapon, "middle", 0) * scale, scale);
        drawShape(cr, weapon, dyes);
    } else if (!item.kind.empty()) {
        const std::string shape = (hasShape("item/" + item.kind) ? "item/" : "effect/") + item.kind;
        drawShape(cr, shape, dyes);
        if (const std::string words = item.text("text", ""); !words.empty())
            label(cr, {kai, 26, hex(0x5a1f14), hex(0x5a1f14), ink, 0, 1}, words, 0, shapeNumber(shape, "words", 0), Align::Center);
    }
}

void drawWhole(cairo_t* cr, const Recipe& item, double w, double h)
{
    const auto [x, y, wide, high] = extentOf([&](cairo_t* trial) { drawItem(trial, item); });
    if (wide <= 0 || high <= 0) return;
    Scope s(cr, w / 2, h / 2, std::min((w - 2) / wide, (h - 2) / high));
    cairo_translate(cr, -x - wide / 2, -y - high / 2);
    drawItem(cr, item);
}

}  // namespace art
