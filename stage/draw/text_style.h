// How a text looks.
#pragma once
#include <optional>
#include <string>

#include "stage/geometry.h"

namespace stage {

enum class Align { Left, Centre, Right };
enum class Rise { Top, Middle, Bottom };

struct TextStyle {
    std::string font = "hei";  // "kai" for titles, buttons and numbers; every other name means "hei"
    double size = 20;
    double least = 0;              // down to here a text shrinks that is too long for its box, before it wraps; 0: it does not shrink
    Color fill{};                  // of the letters at their head
    std::optional<Color> lower{};  // and at their foot, where that differs
    double weight = 0;             // added to the thickness of the strokes
    Color edge{0, 0, 0};
    double edgeWidth = 0;  // on each side; it adds nothing to the text's measures
    int edgeAlpha = 255;
    std::optional<Color> tab{};  // a small rounded ground behind each line; it adds nothing to the measures either
    Color shadow{0, 0, 0};
    Vec2 shadowOffset{};  // none without it
    int shadowAlpha = 255;
    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// The measure of all lines of text: from one to the next.
inline double lineHeight(double fontSize) { return fontSize * 1.34; }

}  // namespace stage
