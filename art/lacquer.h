// Lacquer and brass: the raised pieces that panels, plaques and buttons are put together from.
#pragma once
#include <utility>

#include "art/paint.h"

namespace art {

inline constexpr Color brassLight = hex(0xf6d98a), brassDeep = hex(0x9a6420);

/// Soft shadow under a raised piece: the path drawn a few times, wider and fainter.
template <class Path> void shadow(cairo_t* cr, Path path)
{
    Scope s(cr, 0, 3);
    for (double w : {12.0, 7.0, 3.0}) path(), outline(cr, fade(ink, 0.13), w);
}

/// Fills the current path with a vertical wash and draws its contour.
void piece(cairo_t* cr, double top, double bottom, std::initializer_list<Color> colors, double line = 2.4);
void brass(cairo_t* cr, double top, double bottom, double line = 2.4);
void brass(cairo_t* cr, const char* points, double top, double bottom);

/// A brass ring round a lacquer disc.
void disk(cairo_t* cr, double cx, double cy, double r, Color top, Color foot);

void polygon(cairo_t* cr, std::initializer_list<std::pair<double, double>> points);

/// Draws a fitting for the upper left corner into all four corners.
template <class Fitting> void corners(cairo_t* cr, double x, double y, double w, double h, Fitting fitting)
{
    for (int i = 0; i < 4; ++i) {
        Scope corner(cr, i % 2 ? x + w : x, i / 2 ? y + h : y);
        cairo_scale(cr, i % 2 ? -1 : 1, i / 2 ? -1 : 1);
        fitting();
    }
}

}  // namespace art
