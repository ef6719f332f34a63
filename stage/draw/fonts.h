// Texts as pictures: measuring, breaking into lines, drawing letters with their edge.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/canvas.h"
#include "stage/draw/picture.h"
#include "stage/draw/text_style.h"

namespace stage {

class Files;
class Letters;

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

    /// In one line; edges and shadows do not count.
    double width(std::string_view text, const std::string& font, double size) const;

    /// Broken only where the text says so.
    TextLines measure(const std::string& text, const TextStyle& style) const;
    /// Shrinks to the style's least size first, then wraps; never cuts. With `lines` 1 it wraps only when it cannot shrink any more.
    /// Without a height any number of lines fits.
    TextLines fit(const std::string& text, const TextStyle& style, Size box, int lines) const;

    /// One line as a picture, with room around it for what hangs over.
    struct Line {
        PictureRef picture;
        double margin = 0, width = 0;
        void draw(Canvas& canvas, Vec2 start, const Brush& brush) const;  // from the middle of its left edge
    };
    const Line& line(const std::string& text, const TextStyle& style, double size);

    /// The characters for which no font has a letter.
    std::string missing(std::string_view text, const std::string& font) const;

private:
    const std::shared_ptr<Letters>& letters(char32_t character, const std::string& font) const;
    TextLines broken(const std::string& text, const TextStyle& style, double size, double room) const;

    std::shared_ptr<Letters> kai_, hei_;
    std::unordered_map<std::string, Line> lines_;
};

}  // namespace stage
