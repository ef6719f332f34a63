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

PictureRef cutOut(const PictureRef& all, const Rect& cell)
{
    const auto cut = [all, cell] { return *Picture(all, cell).pixels(); };
    return std::make_shared<const Picture>(std::make_shared<const Pixels>(cut()), Size{cell.width, cell.height}, cut);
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
    : all_(App::get().pictures().get(withEnding(font, ".png"))), font_(App::get().fonts().pictureFont(font))
{
    setUsualAnchor({0.5, 0.5});
    setText(text);
}

void FontLabel::setText(const std::string& text)
{
    text_ = text;
    placed_.clear();
    std::shared_ptr<const Pixels> read;  // once for all that are missing
    double x = 0;
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view all = rest;
        const auto known = font_->letters.find(nextCharacter(rest));
        if (known != font_->letters.end() && !all_->empty()) {
            const auto& [cell, offset, advance, shown] = known->second;
            PictureRef picture = shown.lock();
            if (!picture) {
                read = all_->pixels();
                shown = picture = cutOut(all_, cell);
            }
            placed_.push_back({{x + offset.x, font_->height - offset.y - cell.height}, picture, {}});
            x += advance;
        } else {
            const TextStyle style{.font = "kai", .size = font_->height * 0.75, .edgeWidth = 3};
            const std::string letter(all.substr(0, all.size() - rest.size()));
            placed_.push_back({{x, font_->height / 2}, nullptr, App::get().fonts().line(letter, style, style.size)});
            x += placed_.back().line.width;
        }
    }
    all_->letGo();
    setSize({x, font_->height});
}

void FontLabel::draw(Canvas& canvas, const Brush& brush)
{
    for (const auto& [place, picture, line] : placed_) {
        if (!picture) {
            line.draw(canvas, place, brush);
            continue;
        }
        const Size size = picture->size();
        canvas.picture(*picture, {0, 0, size.width, size.height}, {place.x, place.y, size.width, size.height}, brush);
    }
}

}  // namespace stage
