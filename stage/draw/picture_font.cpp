#include "stage/draw/picture_font.h"

#include <map>
#include <sstream>

#include "stage/app.h"
#include "stage/draw/pictures.h"
#include "stage/draw/wrap.h"
#include "stage/files/files.h"

namespace stage {
namespace {

/// "char id=19968 x=0 y=0": the numbers of a line by their names.
std::map<std::string, double> numbersOf(std::istream& line)
{
    std::map<std::string, double> numbers;
    for (std::string word; line >> word;)
        if (const std::size_t equals = word.find('='); equals != std::string::npos)
            numbers[word.substr(0, equals)] = std::strtod(word.c_str() + equals + 1, nullptr);
    return numbers;
}

}  // namespace

PictureFont readPictureFont(const std::string& text)
{
    PictureFont font;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        auto numbers = numbersOf(words);
        if (kind == "common") font.height = numbers["lineHeight"];
        if (kind == "char")
            font.letters[char32_t(numbers["id"])] = {
                {numbers["x"], numbers["y"], numbers["width"], numbers["height"]}, {numbers["xoffset"], numbers["yoffset"]}, numbers["xadvance"]};
    }
    return font;
}

FontLabel::FontLabel(const std::string& font, const std::string& text)
    : picture_(App::get().pictures().get(withEnding(font, ".png"))), font_(App::get().fonts().pictureFont(font))
{
    setUsualAnchor({0.5, 0.5});
    setText(text);
}

void FontLabel::setText(const std::string& text)
{
    text_ = text;
    placed_.clear();
    double x = 0;
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view all = rest;
        const auto letter = font_->letters.find(nextCharacter(rest));
        if (letter != font_->letters.end()) {
            placed_.push_back({x, &letter->second, {}});
            x += letter->second.advance;
        } else {
            const TextStyle style{.font = "kai", .size = font_->height * 0.75, .edgeWidth = 3};
            placed_.push_back({x, nullptr, App::get().fonts().line(std::string(all.substr(0, all.size() - rest.size())), style, style.size)});
            x += placed_.back().line.width;
        }
    }
    setSize({x, font_->height});
}

void FontLabel::draw(Canvas& canvas, const Brush& brush)
{
    for (const Placed& each : placed_) {
        if (!each.letter) {
            each.line.draw(canvas, {each.x, font_->height / 2}, brush);
            continue;
        }
        const auto& [cell, offset, advance] = *each.letter;
        canvas.picture(*picture_, cell, {each.x + offset.x, font_->height - offset.y - cell.height, cell.width, cell.height}, brush);
    }
}

}  // namespace stage
