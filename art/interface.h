// Interface: lacquer panels, rice-paper fields, plaques, buttons, frames and bars.
#pragma once
#include "art/label.h"
#include "art/paint.h"

namespace art {

// A rectangle with stepped-in round corners, the outline of every plaque, button and frame.
void plaque(cairo_t* cr, double x, double y, double w, double h, double notch);

void drawPanel(cairo_t* cr, double x, double y, double w, double h);  // lacquer, brass corners
void drawPaper(cairo_t* cr, double x, double y, double w, double h);  // rice-paper field
void drawTitle(cairo_t* cr, double cx, double cy, const std::string& text);
enum class Button { Gold, Red, Wood, Off };
void drawButton(cairo_t* cr, double x, double y, double w, double h, Button kind, const std::string& text);
void drawClose(cairo_t* cr, double cx, double cy);
void drawTab(cairo_t* cr, double x, double y, double w, double h, const std::string& text, bool open);
void drawCell(cairo_t* cr, double x, double y, double size, int rank);     // ground below the picture
void drawCellRim(cairo_t* cr, double x, double y, double size, int rank);  // rim over the picture
void drawCardRim(cairo_t* cr, double w, double h, int rank);
void drawStars(cairo_t* cr, double x, double y, double r, int lit, int all);
void drawBar(cairo_t* cr, double x, double y, double w, double h, double share, Color c);
void drawSeal(cairo_t* cr, double cx, double cy, double size, const std::string& text, Color c = color("cinnabar"));  // stamp with one character

}  // namespace art
