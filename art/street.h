// The main city's street in the evening: cool stones, warm shops, and people of paper.
#pragma once
#include "art/shape.h"

namespace art {

/// Light of the evening: it comes out of the shops, so shadows fall towards the street.
inline constexpr Color evening = hex(0x5b4a72), warm = hex(0xffdf98), glowing = hex(0xffa95a);

/// The roof of a house seen from the front: tiles in ribs, lifted corners, a ridge. y is the height of its eaves.
void paintRoof(cairo_t* cr, double left, double right, double y, double high, Color tiles);

struct Shop {
    double left, right, foot;
    std::string sells;  // "ware/<name>" on its shelves; "forge" is a fire
    Color roof, curtain;
};
void paintShop(cairo_t* cr, const Shop& shop);
void paintStall(cairo_t* cr, double x, double foot, const std::string& sells, Color awning);
void paintGate(cairo_t* cr, double left, double right, double foot);

/// A shape of paper with a warm edge, and its shadow on the stones.
void paintPaper(cairo_t* cr, const std::string& shape, double x, double foot, double size, bool turned, const Dyes& dyes);

}  // namespace art
