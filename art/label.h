// Labels: every piece of text in a picture, in a handful of fixed styles.
#pragma once
#include "art/paint.h"

namespace art {

struct Lettering {
    const char* family;
    double size;
    Color fill, lower;  // vertical wash from fill to lower
    Color edge;
    double line;        // outline width on each side; 0 for none
    double weight = 0;  // extra thickness of the strokes
};
inline constexpr char kai[] = "LXGW WenKai";          // titles, buttons, numbers: always bold
inline constexpr char hei[] = "WenQuanYi Micro Hei";  // running text
inline constexpr Lettering titleText{kai, 34, hex(0xfff3c4), hex(0xf0b64a), hex(0x4a140e), 3.5, 1.2};
inline constexpr Lettering goldButtonText{kai, 28, hex(0x6b1d10), hex(0x4a120b), hex(0xfff0b8), 2, 0.8};
inline constexpr Lettering redButtonText{kai, 28, hex(0xfff6dc), hex(0xffdf9a), hex(0x5a120c), 2.5, 0.9};
inline constexpr Lettering headingText{kai, 26, hex(0x5a1f14), hex(0x5a1f14), hex(0xfff3d6), 0, 0.7};
inline constexpr Lettering bodyText{hei, 20, hex(0x4a2c1c), hex(0x4a2c1c), hex(0xfff3d6), 0};
inline constexpr Lettering noteText{hei, 18, hex(0x7d5236), hex(0x7d5236), hex(0xfff3d6), 0};
inline constexpr Lettering numberText{kai, 22, hex(0xffffff), hex(0xffe9b0), hex(0x2a1410), 2.5, 0.8};

enum class Align { Left, Center, Right };

// y is the middle of the line for all calls, so that text sits in its box without tuning.
void chooseFace(cairo_t* cr, const char* family);
void label(cairo_t* cr, const Lettering& style, const std::string& text, double x, double y, Align align = Align::Left);
void labelDown(cairo_t* cr, const Lettering& style, const std::string& text, double x, double y);     // one character a line
void letterPath(cairo_t* cr, const Lettering& style, const std::string& letter, double x, double y);  // its middle at x, y
double labelWidth(const Lettering& style, const std::string& text);
std::vector<std::string> letters(const std::string& text);
// Breaks Chinese text at the width, keeping punctuation off the start of a line. Returns the y below the last line.
double paragraph(cairo_t* cr, const Lettering& style, const std::string& text, double x, double y, double width);

}  // namespace art
