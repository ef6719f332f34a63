#include "art/lacquer.h"

namespace art {

void piece(cairo_t* cr, double top, double bottom, std::initializer_list<Color> colors, double line)
{
    wash(cr, top, bottom, colors);
    cairo_fill_preserve(cr);
    outline(cr, ink, line);
}

void brass(cairo_t* cr, double top, double bottom, double line) { piece(cr, top, bottom, {brassLight, color("gold"), brassDeep}, line); }

void brass(cairo_t* cr, const char* points, double top, double bottom)
{
    spline(cr, parsePoints(points));
    brass(cr, top, bottom);
}

void disk(cairo_t* cr, double cx, double cy, double r, Color top, Color foot)
{
    shadow(cr, [&] { disc(cr, cx, cy, r); });
    disc(cr, cx, cy, r), brass(cr, cy - r, cy + r, 2.6);
    disc(cr, cx, cy, r * 0.84), piece(cr, cy - r, cy + r, {top, foot}, 1.8);
}

void polygon(cairo_t* cr, std::initializer_list<std::pair<double, double>> points)
{
    for (const auto& [x, y] : points) cairo_line_to(cr, x, y);
    cairo_close_path(cr);
}

}  // namespace art
