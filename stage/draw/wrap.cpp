/*
 * Breaks UTF-8 text into lines, with widths measured by the caller's function. The text is cut
 * into units, and each is put at the end of the last line or begins a new one. The width used, the
 * start of the last unit and the mark for a broken line all describe that last line. Where a line
 * breaks, punctuation may move or hang over, and the end of a paragraph may pull one more
 * character down.
 */
#include "stage/draw/wrap.h"

namespace stage {
namespace {

constexpr std::string_view neverFirst = "，。、；：！？）》」』】”’…%", neverLast = "（《「『【“‘";

// Curly quotes and the ellipsis lie above 0x2000 and so stay units of their own, as do blanks and
// line feeds, which are not above ' '.
bool wordy(char32_t character) { return character > ' ' && character < 0x2000; }

bool isOneOf(std::string_view character, std::string_view list) { return !character.empty() && list.find(character) != std::string_view::npos; }

/// What stays together: a Chinese character, a Latin word or number, a blank.
std::string_view nextUnit(std::string_view& text)
{
    // The text must not be empty. The loop reads ahead on a copy and moves on only past wordy
    // characters: "ab 中" yields "ab", " " and "中".
    const std::string_view all = text;
    if (wordy(nextCharacter(text)))
        for (std::string_view ahead = text; !ahead.empty() && wordy(nextCharacter(ahead));) text = ahead;
    return all.substr(0, all.size() - text.size());
}

class Lines {
public:
    Lines(double width, const std::function<double(std::string_view)>& widthOf, double used) : width_(width), widthOf_(widthOf), used_(used) {}

    void add(std::string_view unit)
    {
        const double wide = widthOf_(unit);
        // Half a unit of grace: at a width of 100, something that ends at 100.4 still fits.
        const bool fits = used_ + wide <= width_ + 0.5;
        if (unit == "\n") {
            endParagraph();
            startLine();
            // startLine has just marked the line as broken, but after a line feed it begins a
            // paragraph.
            broken_ = false;
        } else if (fits || (isOneOf(unit, neverFirst) && used_ > 0)) {
            append(unit, wide);
        } else if (unit == " ") {
            startLine();  // the blank is the break
        } else if (wide > width_ + 0.5) {
            // A line without anything in it is used as it is, otherwise an empty one would be left
            // above.
            if (used_ > 0) startLine(true);
            addInPieces(unit);
        } else {
            if (used_ > 0) startLine(true);
            append(unit, wide);
        }
    }
    std::vector<std::string> take()
    {
        endParagraph();
        return std::move(lines_);
    }

private:
    /// No character stands alone in the last line: the one before it goes with it.
    void endParagraph()
    {
        // An unbroken line stands in for its own predecessor, so the index stays valid when there
        // is just one line.
        std::string &last = lines_.back(), &before = lines_[lines_.size() - (broken_ ? 2 : 1)];
        std::string_view rest = last;
        if (!broken_ || rest.empty() || wordy(nextCharacter(rest))) return;
        // Closing marks do not count as company: "五。" is still one character alone.
        while (!rest.empty())
            if (!isOneOf(nextUnit(rest), neverFirst)) return;
        std::vector<std::string_view> units;
        for (rest = before; !rest.empty();) units.push_back(nextUnit(rest));
        constexpr std::size_t few = 3;
        // The line above must have more than three units, and the new break must not put a closing
        // mark first or leave an opening one last. "一二三四" and "五。" become "一二三" and "四五。".
        if (units.size() <= few || isOneOf(units.back(), neverFirst) || isOneOf(units[units.size() - 2], neverLast)) return;
        std::string_view moved = units.back();
        if (wordy(nextCharacter(moved))) return;
        last.insert(0, units.back());
        // Comes last, because the units are views into this line.
        before.resize(std::size_t(units.back().data() - before.data()));
    }

    void addInPieces(std::string_view word)
    {
        while (!word.empty()) {
            const std::string_view all = word;
            nextCharacter(word);
            const std::string_view character = all.substr(0, all.size() - word.size());
            const double wide = widthOf_(character);
            // Each line takes at least one character, even one wider than the line, so no empty
            // lines pile up.
            if (used_ + wide > width_ + 0.5 && used_ > 0) startLine();
            append(character, wide);
        }
    }

    void append(std::string_view unit, double wide)
    {
        last_ = lines_.back().size();
        lines_.back() += unit;
        used_ += wide;
    }

    void startLine(bool wrapped = false)
    {
        std::string moved, &line = lines_.back();
        // A bracket that is the whole line stays, as moving it would leave an empty line. "中文（"
        // before "好" becomes "中文" and "（好".
        if (wrapped && last_ > 0 && isOneOf(std::string_view(line).substr(last_), neverLast)) {  // an opening bracket goes with what it opens
            moved = line.substr(last_);
            line.resize(last_);
        }
        if (wrapped && line.ends_with(' ')) line.pop_back();
        used_ = widthOf_(moved);
        last_ = 0;
        broken_ = true;
        // Must be the last step: adding a line can move the others in memory, and `line` would
        // refer to nothing.
        lines_.push_back(std::move(moved));
    }

    const double width_;
    // Borrowed from the caller of wrap, and must live as long as this object.
    const std::function<double(std::string_view)>& widthOf_;
    double used_;
    std::vector<std::string> lines_ = std::vector<std::string>(1);
    std::size_t last_ = 0;  // where the last unit begins
    bool broken_ = false;   // the line goes on with the one before it
};

}  // namespace

char32_t nextCharacter(std::string_view& text)
{
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(0);
    // The leading bits tell the length: 110 two bytes, 1110 three, 11110 four. Others give 0, and
    // one byte is taken as U+FFFD.
    const std::size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    // The mask keeps the payload of the first byte. For E4 B8 AD that is 4, then 0x138, then
    // 0x4E2D, "中".
    char32_t character = length == 1 ? first : length ? first & (0x7f >> length) : 0xfffd;
    std::size_t used = 1;
    for (; used < length; ++used) {
        // The byte that breaks the sequence is not taken; the next call starts with it.
        if (used >= text.size() || (byte(used) & 0xc0) != 0x80) {
            character = 0xfffd;
            break;
        }
        character = character << 6 | (byte(used) & 0x3f);
    }
    text.remove_prefix(used);
    return character;
}

std::vector<std::string> wrap(std::string_view text, double width, const std::function<double(std::string_view)>& widthOf, double used)
{
    Lines lines(width, widthOf, used);
    while (!text.empty()) lines.add(nextUnit(text));
    return lines.take();
}

}  // namespace stage
