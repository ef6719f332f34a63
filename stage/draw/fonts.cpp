/*
 * Turns texts into pictures of whole lines and keeps them for reuse. Measuring, looking for
 * missing characters and laying out a line all choose the font of a character through letters(),
 * so that what is measured is also what is drawn. A line is looked up by its text, size and style,
 * and only an unknown one is laid out letter by letter and given to a painter.
 */
#include "stage/draw/fonts.h"

#include <algorithm>
#include <cmath>

#include "stage/draw/letters.h"
#include "stage/draw/picture_font.h"
#include "stage/draw/text_painter.h"
#include "stage/draw/wrap.h"
#include "stage/files/files.h"
#include "stage/log.h"

namespace stage {
namespace {

constexpr std::size_t linesToKeep = 300;  // a full window; each has its painted letters with it

std::shared_ptr<Letters> open(Files& files, const std::string& name)
{
    auto letters = std::make_shared<Letters>(files.find(name));
    if (letters->empty()) log("missing font: " + name);
    return letters;
}

std::string keyOf(const std::string& text, const TextStyle& style, double size)
{
    std::string key = text;
    const auto add = [&](const auto& value) { key.append(reinterpret_cast<const char*>(&value), sizeof value); };
    // Of the font only "kai" or not matters, as in letters(). Whatever else of the style changes
    // the look has to be added here, or a line would come back with another style's picture.
    add(size), add(style.font == "kai"), add(style.fill), add(style.lower.value_or(style.fill)), add(style.weight);
    if (style.tab) add(*style.tab);
    add(style.edge), add(style.edgeWidth), add(style.edgeAlpha), add(style.shadow), add(style.shadowOffset), add(style.shadowAlpha);
    return key;
}

}  // namespace

Fonts::Fonts(Files& files) : files_(files), kai_(open(files, "fonts/kai.ttf")), hei_(open(files, "fonts/hei.ttf")) {}

Fonts::~Fonts() = default;

const std::shared_ptr<Letters>& Fonts::letters(char32_t character, const std::string& font) const
{
    const bool figure = character >= '0' && character <= '9';  // the brush is for words alone
    const bool brush = font == "kai" && !figure;
    const auto &first = brush ? kai_ : hei_, &second = brush ? hei_ : kai_;
    // The second font steps in only if it has what the first lacks. If neither has it, the first
    // is returned, and missing() relies on that.
    return first->has(character) || !second->has(character) ? first : second;
}

double Fonts::width(std::string_view text, const std::string& font, double size) const
{
    double sum = 0;
    while (!text.empty())
        if (const char32_t character = nextCharacter(text); character >= ' ') sum += letters(character, font)->width(character);
    return sum * size;
}

std::string Fonts::missing(std::string_view text, const std::string& font) const
{
    std::string list;
    while (!text.empty()) {
        const std::string_view all = text;
        const char32_t character = nextCharacter(text);
        // The bytes that nextCharacter() took off the front are the character as it was written.
        if (character >= ' ' && !letters(character, font)->has(character)) list += all.substr(0, all.size() - text.size());
    }
    return list;
}

std::shared_ptr<const PictureFont> Fonts::pictureFont(const std::string& path)
{
    auto& font = pictureFonts_[path];
    if (font) return font;
    const auto text = files_.read(path);
    if (!text) log("missing font: " + path);
    // Kept even if the file is missing, so that it is read and logged only once for each path.
    return font = std::make_shared<const PictureFont>(readPictureFont(text.value_or("")));
}

TextLines Fonts::measure(const std::string& text, const TextStyle& style) const { return fit(text, style, {1e9, 0}, 0); }

TextLines Fonts::fit(const std::string& text, const TextStyle& style, Size box, int lines) const
{
    return fitText(text, style.size, style.least, box, lines, [&](std::string_view part, double size) { return width(part, style.font, size); });
}

void Fonts::Line::draw(Canvas& canvas, Vec2 start, const Brush& brush) const
{
    const Size whole = picture->size();
    if (width > 0)
        canvas.picture(*picture, {0, 0, whole.width, whole.height}, {start.x - margin, start.y - whole.height / 2, whole.width, whole.height}, brush);
}

// The reference holds until a later call clears out old lines. A copy of the Line keeps its
// picture in use and so its entry, which is why there can be more than 300.
const Fonts::Line& Fonts::line(const std::string& text, const TextStyle& style, double size)
{
    const std::string key = keyOf(text, style, size);
    if (const auto known = lines_.find(key); known != lines_.end()) return known->second;
    // Count-downs bring new texts every second.
    if (lines_.size() >= linesToKeep) std::erase_if(lines_, [](const auto& entry) { return entry.second.picture.use_count() == 1; });

    const double shadow = std::max(std::abs(style.shadowOffset.x), std::abs(style.shadowOffset.y));
    constexpr double besideLetters = 4;  // of a tab
    // An edge of 3, a weight of 1 and a shadow 2 away make 5.5, rounded up to 6, and 2 to spare: a
    // margin of 8, or 12 with a tab.
    Line line{nullptr, std::ceil(style.edgeWidth + style.weight / 2 + shadow) + 2 + (style.tab ? besideLetters : 0), width(text, style.font, size)};
    std::vector<PlacedLetter> placed;
    double x = line.margin;
    for (std::string_view rest = text; !rest.empty();) {
        const char32_t character = nextCharacter(rest);
        // width() skips these too, so that both agree on the length.
        if (character < ' ') continue;
        const std::shared_ptr<Letters>& font = letters(character, style.font);
        placed.push_back({font, character, x});
        x += font->width(character) * size;
    }
    const Size whole{std::ceil(x + line.margin), std::ceil(lineHeight(size)) + 2 * line.margin};
    line.picture = std::make_shared<const Picture>(textPainter(std::move(placed), style, size, whole), whole);
    return lines_[key] = std::move(line);
}

}  // namespace stage
