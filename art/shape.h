// Shapes: silhouettes read from shapes.txt and drawn with the colours of a recipe.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "art/paint.h"

namespace art {

// A recipe is one line: a kind, then key=value pairs. "spear main=steel accent=cinnabar"
class Recipe {
public:
    Recipe(const std::string& line);
    Recipe(const char* line) : Recipe(std::string(line)) {}
    std::string kind;
    std::string text(std::string_view key, std::string_view fallback) const;
    double number(std::string_view key, double fallback) const;
    Color tint(std::string_view key, std::string_view fallback) const { return color(text(key, fallback)); }
    std::vector<Point> points(std::string_view key) const;  // "x,y;x,y"

private:
    std::map<std::string, std::string, std::less<>> values_;
};

// What a shape is dyed with.
struct Dyes {
    std::map<std::string, Color, std::less<>> slots;  // "cloth" -> colour
    std::string motif = "none";                       // for cut=own
    std::string body = "man";                         // for $outlines
    double shade = 0;                                 // darkens everything: far limbs
    double contour = 0;                               // of every piece alike, whatever its own says: for what is shown large
    double ornament = 1;                              // how plainly motifs show: less on what is small
};

void loadShapes(const std::string& file);
void drawShape(cairo_t* cr, const std::string& name, const Dyes& dyes);
void traceShape(cairo_t* cr, const std::string& name);           // adds the outline of the first stroke to the path
const std::vector<Point>& shapePoints(const std::string& name);  // of that outline
std::vector<std::string> shapeList(const std::string& name);     // the lines below "map/...", "land/..." and "street/...", which are no strokes
bool hasShape(const std::string& name);
double shapeNumber(const std::string& name, std::string_view key, double fallback);  // from the shape's first line
std::vector<std::string> shapesUnder(const std::string& family);                     // "item" -> every item

std::string shapeText(const std::string& name);  // as written; empty if there is none

/// Notes the shapes that this thread asks for while it lives: whoever keeps drawings knows what they depend on.
class ShapesUsed {
public:
    ShapesUsed();
    ~ShapesUsed();
    ShapesUsed(const ShapesUsed&) = delete;
    ShapesUsed& operator=(const ShapesUsed&) = delete;
    std::vector<std::string> names() const;
};

}  // namespace art
