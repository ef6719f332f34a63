// Draws one line of text: shadow, edge and letters.
#pragma once
#include <memory>
#include <vector>

#include "stage/draw/letters.h"
#include "stage/draw/picture.h"
#include "stage/draw/text_style.h"

namespace stage {

struct PlacedLetter {
    std::shared_ptr<Letters> font;
    char32_t character;
    double x;  // in points, from the picture's left edge
};

/// For a picture of this size, whose middle is that of the line.
Picture::Painter textPainter(std::vector<PlacedLetter> letters, const TextStyle& style, double fontSize, Size picture);

}  // namespace stage
