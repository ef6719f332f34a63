#include "art/item.h"

#include "art/label.h"
#include "art/light.h"

namespace art {

namespace {

/// `contour`, if it is shown large: then it is the same for all.
void draw(cairo_t* cr, const Recipe& item, double contour)
{
    Dyes dyes{.slots = {{"main", item.tint("main", "steel")}, {"accent", item.tint("accent", "cinnabar")}}};
    if (const std::string weapon = "weapon/" + item.kind; hasShape(weapon)) {  // shown aslant, its head in the middle
        const double scale = shapeNumber(weapon, "scale", 1);
        Scope turned(cr, 0, 0, 1, 45);
        Scope placed(cr, 0, -shapeNumber(weapon, "middle", 0) * scale, scale);
        dyes.contour = contour / scale;
        drawShape(cr, weapon, dyes);
    } else if (!item.kind.empty()) {
        const std::string thing = (hasShape("item/" + item.kind) ? "item/" : "effect/") + item.kind;
        dyes.contour = contour;
        {
            Scope turned(cr, 0, 0, 1, shapeNumber(thing, "turn", 0));
            drawShape(cr, thing, dyes);
        }
        if (const std::string words = item.text("text", ""); !words.empty())
            label(cr, {kai, 26, hex(0x5a1f14), hex(0x5a1f14), ink, 0, 1}, words, 0, shapeNumber(thing, "words", 0), Align::Center);
    }
}

}  // namespace

void drawItem(cairo_t* cr, const Recipe& item) { draw(cr, item, 0); }

void drawWhole(cairo_t* cr, const Recipe& item, double w, double h)
{
    const auto [x, y, wide, high] = extentOf([&](cairo_t* trial) { drawItem(trial, item); });
    if (wide <= 0 || high <= 0) return;
    Scope s(cr, w / 2, h / 2, std::min((w - 2) / wide, (h - 2) / high));
    cairo_translate(cr, -x - wide / 2, -y - high / 2);
    drawItem(cr, item);
}

void drawLarge(cairo_t* cr, const Recipe& item, double w, double h)
{
    constexpr double contour = 4, edge = 5, room = 2 * (edge + 9);  // on every picture, whatever the size of the thing itself
    const auto [x, y, wide, high] = extentOf([&](cairo_t* trial) { draw(trial, item, 0); });
    if (wide <= 0 || high <= 0) return;
    const double scale = std::min((w - room) / wide, (h - room) / high);
    Scope s(cr, w / 2, h / 2, scale);
    cairo_translate(cr, -x - wide / 2, -y - high / 2);
    drawInLight(cr, {[&](cairo_t* to) { draw(to, item, contour / scale); }}, {.size = 1 / scale, .edge = edge, .contour = contour});
}

}  // namespace art
