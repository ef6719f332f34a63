// The kit: the pieces, places, text styles, samples and pictures that all layouts share.
#pragma once
#include "stage/layout/widget.h"

namespace stage::layout {

struct TextStyle {
    std::string font = "hei";      // or "kai", which is bold
    double size = 20, least = 16;  // shrinks to the least size where its room is short
    std::string align = "left";
    std::uint32_t fill = 0x4a2c1c, lower = fill, edge = 0x2a1410;  // colour above and below, and around
    double line = 0, weight = 0;                                   // width of the edge; extra boldness
    std::optional<std::uint32_t> tab{};                            // colour of a small ground behind each line
};

struct Picture {
    std::string draw;  // the recipe, where it is not the picture's own name
    double w = 0, h = 0;
    double borderX = 0, borderY = 0;  // kept when the picture stretches; 0 lets that direction scale as a whole
    double bleedX = 0, bleedY = 0;    // shadow and ornament around the widget's box
    std::string ground;               // "dark", "night", "light" or "row", where texts stand on it or lists melt into it; a "row" answers as a whole
    bool stretches() const { return borderX > 0 || borderY > 0; }
};

struct Kit {
    Json pieces, places, samples;
    std::map<std::string, TextStyle> styles;
    std::map<std::string, Picture> pictures;

    /// Of an unknown style: body.
    const TextStyle& style(const std::string& name) const;
    /// A picture by its name, or by the first word of a recipe such as "seal 新"; null if there is none.
    const Picture* picture(const std::string& pic) const;
};

/// The file of a picture that a layout names: "gold" is images/kit/gold.png, "seal 新" images/kit/seal-8f3c2a01.png.
std::string kitFile(std::string_view picture);

/// JSON text; a key that is given twice in one object is an error.
Json parse(const std::string& text);
Kit readKit(const Json& kit);

/// The width of a text in points, asked of whoever draws the letters.
using TextWidth = std::function<double(const TextStyle& style, double size, const std::string& text)>;

/// Fills in the pieces of a layout. Row `row` of a list shows other samples than row 0.
Widget readLayout(const Kit& kit, const Json& layout, Problems& problems, int row = 0);

/// In points. A phone's notch takes as much as `notch` from both sides.
struct Display {
    double width = 960, height = 640, notch = 0;

    /// What can be used of it, as a window sees it: windows stand in its middle, and become smaller where it is narrow.
    Box around(const Box& window) const;
};

/// Works out every place: afterwards all positions and sizes are plain numbers, and arranging groups are gone.
void resolve(const Kit& kit, const TextWidth& textWidth, Widget& root, Problems& problems, const Display& display = {});

/// Takes the samples out again: what is left is what the client starts with.
void clearSamples(Widget& root);

}  // namespace stage::layout
