#include "stage/draw/picture_font.h"

#include <map>
#include <sstream>

#include "stage/app.h"
#include "stage/draw/pictures.h"
#include "stage/draw/wrap.h"
#include "stage/files/files.h"
#include "stage/log.h"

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

FontLabel::FontLabel(const std::string& font, const std::string& text)
{
    setUsualAnchor({0.5, 0.5});
    const auto file = App::get().files().read(font);
    if (!file) log("missing font: " + font);
    std::istringstream lines(file.value_or("common lineHeight=40"));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        auto numbers = numbersOf(words);
        if (kind == "common") height_ = numbers["lineHeight"];
        if (kind == "char")
            letters_[char32_t(numbers["id"])] = {
                {numbers["x"], numbers["y"], numbers["width"], numbers["height"]}, {numbers["xoffset"], numbers["yoffset"]}, numbers["xadvance"]};
    }
    picture_ = App::get().pictures().get(withEnding(font, ".png"));
    setText(text);
}

void FontLabel::setText(const std::string& text)
{
    text_ = text;
    placed_.clear();
    double x = 0;
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view all = rest;
        const auto letter = letters_.find(nextCharacter(rest));
        if (letter != letters_.end()) {
            placed_.push_back({x, &letter->second, {}});
            x += letter->second.advance;
        } else {
            const TextStyle style{.font = "kai", .size = height_ * 0.75, .edgeWidth = 3};
            placed_.push_back({x, nullptr, App::get().fonts().line(std::string(all.substr(0, all.size() - rest.size())), style, style.size)});
            x += placed_.back().line.width;
        }
    }
    setSize({x, height_});
}

void FontLabel::draw(Canvas& canvas, const Brush& brush)
{
    for (const Placed& each : placed_) {
        if (!each.letter) {
            each.line.draw(canvas, {each.x, height_ / 2}, brush);
            continue;
        }
        const auto& [cell, offset, advance] = *each.letter;
        canvas.picture(*picture_, cell, {each.x + offset.x, height_ - offset.y - cell.height, cell.width, cell.height}, brush);
    }
}

}  // namespace stage
