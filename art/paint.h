// Paint: the few strokes that everything else is made of.
#pragma once
#include <cairo.h>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "art/palette.h"

namespace art {

// A picture in memory; converts to cairo_t* wherever one is needed.
class Canvas {
public:
    Canvas(int width, int height, cairo_format_t format = CAIRO_FORMAT_ARGB32);
    ~Canvas();
    Canvas(Canvas&& other) noexcept : surface_(std::exchange(other.surface_, nullptr)), cr_(std::exchange(other.cr_, nullptr)) {}
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;
    operator cairo_t*() const { return cr_; }

private:
    cairo_surface_t* surface_;
    cairo_t* cr_;
};

// The box around everything that `draw` paints.
struct Extent {
    double x = 0, y = 0, width = 0, height = 0;
};
Extent extentOf(const std::function<void(cairo_t*)>& draw);

// Moves, scales and turns until the end of the scope, then restores the drawing state.
class Scope {
public:
    explicit Scope(cairo_t* cr, double x = 0, double y = 0, double scale = 1, double degrees = 0);
    ~Scope() { cairo_restore(cr_); }
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

private:
    cairo_t* cr_;
};

struct Point {
    double x, y;
    bool corner;
};
std::vector<Point> parsePoints(const std::string& text);  // "x,y x,y! x,y", "!" for a sharp corner

void set(cairo_t* cr, Color c);
void wash(cairo_t* cr, double top, double bottom, std::initializer_list<Color> colors);  // vertical gradient as source

// These use up the current path.
void flat(cairo_t* cr, Color c);                   // fill
void outline(cairo_t* cr, Color c, double width);  // stroke

// These add to the current path.
void spline(cairo_t* cr, const std::vector<Point>& points, bool closed = true);
void roundRect(cairo_t* cr, double x, double y, double w, double h, double r);
void disc(cairo_t* cr, double x, double y, double r);

// Rows of cut-out ornament: none dots coin scale wave cloud lattice flower flame
struct Ornament {
    std::string motif = "none";
    Color color{};
    double step = 15;
};

// The house style. Paints the current path as a piece of dyed leather lit from behind: soft glow in the middle,
// ornament, a thin light line inside the edge, a dark contour.
void leather(cairo_t* cr, Color c, double line = 2.4, const Ornament& ornament = {});
void strap(cairo_t* cr, Color c, double breadth, double line = 2.4);  // the same for an open path: a band of leather along it
void rivet(cairo_t* cr, double x, double y, double r);
void glow(cairo_t* cr, double x, double y, double r, Color c);                     // soft round light or shade
void grain(cairo_t* cr, double x, double y, double w, double h, double strength);  // paper fibres

// Shorthand for shapes written in place.
void leather(cairo_t* cr, const char* points, Color c, double line = 2.4);
void stroke(cairo_t* cr, const char* points, Color c, double line);  // open, round ends
void fill(cairo_t* cr, const char* points, Color c);

}  // namespace art
