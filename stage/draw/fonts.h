// Texts as pictures: measuring, breaking into lines, drawing letters with their edge.
#pragma once
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/draw/picture.h"
#include "stage/draw/text_style.h"

namespace stage {

class Files;

/// A text broken into lines, at the size at which it fits its box.
struct TextLines {
    double size = 0;
    std::vector<std::string> lines;
    double width = 0;     // of the longest line
    bool leaves = false;  // it runs over its box even so
    double height() const { return double(lines.size()) * lineHeight(size); }
};

class Fonts {
public:
    explicit Fonts(Files& files);
    ~Fonts();

    /// In one line, edges and shadows not counted.
    double width(std::string_view text, const std::string& font, double size);

    /// The text as it is, broken only where it says so.
    TextLines measure(const std::string& text, const TextStyle& style);
    /// Shrinks to the style's least size first, then wraps; never cuts. `lines` 1 asks for one line if that is possible at all.
    /// Without a height any number of lines will do.
    TextLines fit(const std::string& text, const TextStyle& style, Size box, int lines);

    /// One line, drawn. The picture is larger than the text by `margin` on every side, for what hangs over.
    struct Line {
        PictureRef picture;
        double margin = 0;
    };
    Line line(const std::string& text, const TextStyle& style, double size);

    /// The characters for which the font has no letter.
    std::string missing(std::string_view text, const std::string& font);

private:
    struct Face;
    struct Kept;
    Face& face(const std::string& name);

    Files& files_;
    std::unordered_map<std::string, std::unique_ptr<Face>> faces_;
    std::unique_ptr<Kept> kept_;
};

}  // namespace stage
