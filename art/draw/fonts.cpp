#include "art/draw/fonts.h"

#include <cmath>
#include <set>
#include <sstream>

#include "art/label.h"
#include "art/words.h"

namespace art {
namespace {

int codeOf(const std::string& letter)
{
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(letter[i]) & 0x3f; };
    switch (letter.size()) {
    case 1: return letter[0];
    case 2: return (letter[0] & 0x1f) << 6 | byte(1);
    case 3: return (letter[0] & 0x0f) << 12 | byte(1) << 6 | byte(2);
    default: return (letter[0] & 0x07) << 18 | byte(1) << 12 | byte(2) << 6 | byte(3);
    }
}

}  // namespace

void addFont(Plan& plan, const std::string& file, const std::string& characters, const std::string& style)
{
    std::set<std::string> all;
    for (const std::string& letter : letters(characters))
        if (letter != " ") all.insert(letter);
    if (all.empty()) return;
    constexpr int columns = 24;
    const double cell = std::ceil(std::max(wordSize(Recipe("国 " + style)).first, wordSize(Recipe("国 " + style)).second));
    const int rows = int(all.size() + columns - 1) / columns;
    std::string recipe = "letters ";
    std::ostringstream text;
    text << "info face=\"" << file.substr(file.rfind('/') + 1) << "\" size=" << cell << "\ncommon lineHeight=" << cell << " base=" << cell * 0.8
         << " scaleW=" << columns * cell << " scaleH=" << rows * cell << " pages=1\npage id=0 file=\"" << file.substr(file.rfind('/') + 1)
         << ".png\"\nchars count=" << all.size() << '\n';
    int i = 0;
    for (const std::string& letter : all) {
        const double advance = std::min(cell, wordSize(Recipe(letter + " " + style)).first);
        text << "char id=" << codeOf(letter) << " x=" << i % columns * cell + (cell - advance) / 2 << " y=" << i / columns * cell
             << " width=" << advance << " height=" << cell << " xoffset=0 yoffset=0 xadvance=" << wordStep(Recipe(letter + " " + style))
             << " page=0\n";
        recipe += letter, ++i;
    }
    plan.pictures.push_back(
        {.file = file + ".png", .recipe = recipe + " columns=" + std::to_string(columns) + " " + style, .w = columns * cell, .h = rows * cell});
    plan.texts[file + ".fnt"] = text.str();
}

}  // namespace art
