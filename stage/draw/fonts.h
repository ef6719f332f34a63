// Texts as pictures: measuring, breaking into lines, drawing letters with their edge.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/canvas.h"
#include "stage/draw/fit.h"
#include "stage/draw/picture.h"

namespace stage {

class Files;
class Letters;
struct PictureFont;

class Fonts {
public:
    explicit Fonts(Files& files);
    ~Fonts();

    /// In one line; edges and shadows do not count.
    double width(std::string_view text, const std::string& font, double size) const;

    /// Broken only where the text says so.
    TextLines measure(const std::string& text, const TextStyle& style) const;
    /// See fitText.
    TextLines fit(const std::string& text, const TextStyle& style, Size box, int lines) const;

    /// One line as a picture, with room around it for what hangs over.
    struct Line {
        PictureRef picture;
        double margin = 0, width = 0;
        void draw(Canvas& canvas, Vec2 start, const Brush& brush) const;  // from the middle of its left edge
    };
    const Line& line(const std::string& text, const TextStyle& style, double size);

    /// By its path, such as "fonts/skill_name.fnt". Of a missing one all letters are.
    std::shared_ptr<const PictureFont> pictureFont(const std::string& path);

    /// The characters for which no font has a letter.
    std::string missing(std::string_view text, const std::string& font) const;

private:
    const std::shared_ptr<Letters>& letters(char32_t character, const std::string& font) const;

    Files& files_;
    std::shared_ptr<Letters> kai_, hei_;
    std::unordered_map<std::string, std::shared_ptr<const PictureFont>> pictureFonts_;
    std::unordered_map<std::string, Line> lines_;
};

}  // namespace stage
