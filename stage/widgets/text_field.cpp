#include "stage/widgets/text_field.h"

#include "stage/app.h"
#include "stage/draw/fonts.h"
#include "stage/draw/wrap.h"
#include "stage/log.h"
#include "stage/widgets/button.h"

namespace stage {
namespace {

constexpr double placeholderShare = 0.55, caretWidth = 2;
constexpr Color selectedGround{232, 190, 120};

std::size_t characters(const std::string& text)
{
    return std::size_t(std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}

void dropLast(std::string& text)
{
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

/// So many characters on, or back.
std::size_t moved(std::string_view text, std::size_t at, int characters)
{
    const auto begins = [text](std::size_t place) { return place == text.size() || (text[place] & 0xC0) != 0x80; };
    while (characters < 0 && at > 0) characters += begins(--at);
    while (characters > 0 && at < text.size()) characters -= begins(++at);
    return at;
}

std::string oneLine(std::string text)
{
    std::erase_if(text, [](char c) { return static_cast<unsigned char>(c) < ' '; });
    return text;
}

/// The widgets of a kind that the player sees there, in the order of the layout.
template <class T> std::vector<T*> seenIn(const Node& box)
{
    std::vector<T*> seen;
    for (const auto& child : box.children()) {
        if (!child->visible()) continue;
        if (T* widget = dynamic_cast<T*>(child.get())) seen.push_back(widget);
        const auto inside = seenIn<T>(*child);
        seen.insert(seen.end(), inside.begin(), inside.end());
    }
    return seen;
}

}  // namespace

TextField::TextField()
{
    setTouchable(true);
    setAlign(Align::Left);
}

void TextField::setText(const std::string& text)
{
    text_ = oneLine(text);
    behind_ = 0;
    selected_ = false;
    while (limit_ > 0 && characters(text_) > std::size_t(limit_)) dropLast(text_);
    show();
}

void TextField::setPlaceholder(const std::string& text)
{
    placeholder_ = text;
    show();
}

void TextField::setSecret(bool secret)
{
    secret_ = secret;
    show();
}

void TextField::setSize(Size size)
{
    Image::setSize(size);
    show();
}

void TextField::setAlign(Align align)
{
    words().align = align;
    words().label.setAlign(align, words().rise);
}

bool TextField::fits(std::string_view text)
{
    const TextStyle& style = words().label.style();
    const double room = size().width - 2 * words().pad.x - caretWidth;
    const auto width = [&](std::string_view part) { return App::get().fonts().width(part, style.font, style.size); };
    return words().lines == 1 ? width(text) <= room : wrap(text, room, width).size() <= std::size_t(words().lines);
}

void TextField::show()
{
    std::string all = text_;
    all.insert(all.size() - behind_, composing_);
    std::size_t caret = all.size() - behind_;
    if (secret_) caret = characters(all.substr(0, caret)), all = std::string(characters(all), '*');
    const auto holds = [&](std::size_t from, std::size_t to) { return fits(std::string_view(all).substr(from, to - from)); };

    // What was seen stays as long as the caret has a neighbour on either side.
    std::size_t from = std::min(moved(all, 0, hidden_), moved(all, caret, -1)), to = moved(all, caret, 1);
    while (from < caret && !holds(from, to)) from = moved(all, from, 1);
    while (to < all.size() && holds(from, moved(all, to, 1))) to = moved(all, to, 1);
    while (to == all.size() && from > 0 && holds(moved(all, from, -1), to)) from = moved(all, from, -1);
    hidden_ = int(characters(all.substr(0, from)));
    caret_ = caret - from;
    words().label.setText(all.empty() && !focused_ ? placeholder_ : all.substr(from, to - from));
}

/// The foot of a caret there.
Vec2 TextField::placeOf(std::size_t at)
{
    const Label& label = words().label;
    const std::vector<std::string>& lines = label.lines().lines;
    std::size_t line = 0, begin = 0;
    for (std::size_t next = 0; line + 1 < lines.size(); ++line, begin = next) {
        next = begin + lines[line].size();
        if (!std::string_view(label.text()).substr(next).starts_with(lines[line + 1])) ++next;  // a blank was the break
        if (at < next) break;
    }
    const Rect box = label.boxOf(line);
    const double size = label.lines().size;  // it may have shrunk
    const double before = App::get().fonts().width(std::string_view(lines[line]).substr(0, at - begin), label.style().font, size);
    return {box.x + before, box.y + (box.height - size) / 2};
}

std::shared_ptr<Widget> TextField::twin() const
{
    const auto fresh = like(std::make_shared<TextField>());
    imprintLook(*fresh);
    fresh->text_ = text_, fresh->placeholder_ = placeholder_;
    fresh->limit_ = limit_, fresh->secret_ = secret_;
    fresh->show();
    return fresh;
}

void TextField::draw(Canvas& canvas, const Brush& brush)
{
    drawPicture(canvas, picture(), {0, 0, size().width, size().height}, brush);
    const Label& label = words().label;
    const Vec2 pad = words().pad;
    const std::size_t lines = label.lines().lines.size();
    for (std::size_t line = 0; selected_ && line < lines; ++line) {
        const Rect box = label.boxOf(line);
        canvas.fill({pad.x + box.x, pad.y + box.y, box.width, box.height}, selectedGround, brush);
    }
    Brush letters = brush;
    if (text_.empty() && composing_.empty()) letters.opacity *= placeholderShare;
    drawWords(canvas, letters);

    const auto blink = App::get().clock().milliseconds() / 500 % 2;
    if (!focused_ || selected_ || blink != 0) return;
    const Vec2 foot = pad + placeOf(caret_);
    canvas.fill({foot.x, foot.y, caretWidth, label.lines().size}, label.style().fill, brush);
}

void TextField::tapped(Widget& widget, const Touch& touch)
{
    if (&widget != this) return;
    const bool moves = focused_ && composing_.empty();
    selected_ = false;
    App::get().keys().focus(*this);
    if (moves) putCaret(fromScene(touch.now) - words().pad);
}

void TextField::putCaret(Vec2 finger)
{
    const std::string& shown = words().label.text();
    const auto away = [&](std::size_t place) {
        const Vec2 way = placeOf(place) + Vec2{0, words().label.lines().size / 2} - finger;
        return std::pair(std::abs(way.y), std::abs(way.x));  // first the line
    };
    std::size_t nearest = shown.size();
    for (std::size_t place = 0; place < shown.size(); place = moved(shown, place, 1))
        if (away(place) < away(nearest)) nearest = place;
    behind_ = text_.size() - moved(text_, 0, hidden_ + int(characters(shown.substr(0, nearest))));
    show();
}

void TextField::typed(const std::string& text)
{
    composing_.clear();
    if (std::exchange(selected_, false)) text_.clear(), behind_ = 0;
    std::string fresh = oneLine(text);
    while (!fresh.empty() && limit_ > 0 && characters(text_ + fresh) > std::size_t(limit_)) dropLast(fresh);
    text_.insert(text_.size() - behind_, fresh);
    show();
    if (onChange_) guard(std::function(onChange_));
}

void TextField::composing(const std::string& text)
{
    composing_ = text;
    show();
}

void TextField::erase(bool ahead)
{
    if (text_.empty() || !composing_.empty()) return;  // the input window erases its own
    if (ahead && !selected_) {
        if (behind_ == 0) return;
        step(1);
    }
    std::string before = text_.substr(0, text_.size() - behind_);
    if (std::exchange(selected_, false)) before.clear(), behind_ = 0;
    else dropLast(before);
    text_ = before + text_.substr(text_.size() - behind_);
    show();
    if (onChange_) guard(std::function(onChange_));
}

void TextField::step(int characters)
{
    std::size_t from = text_.size() - behind_;
    if (std::exchange(selected_, false)) from = characters < 0 ? 0 : text_.size();
    behind_ = text_.size() - moved(text_, from, characters);
    show();
}

void TextField::focused(bool focused)
{
    focused_ = focused;
    behind_ = 0;
    selected_ = false;
    composing_.clear();
    show();
}

void TextField::select() { selected_ = !text_.empty(); }

TextInput* TextField::next() const
{
    for (const Node* box = parent(); dynamic_cast<const Widget*>(box); box = box->parent()) {
        const auto fields = seenIn<TextField>(*box);
        if (fields.size() < 2) continue;
        const auto after = std::ranges::find(fields, this) + 1;
        return after == fields.end() ? fields.front() : *after;
    }
    return nullptr;
}

Node* TextField::answer() const
{
    for (const Node* box = parent(); dynamic_cast<const Widget*>(box); box = box->parent()) {
        const auto buttons = seenIn<Button>(*box);
        const auto main = std::ranges::find_if(buttons, &Button::main);
        if (main != buttons.end()) return (*main)->enabled() ? *main : nullptr;
    }
    return nullptr;
}

}  // namespace stage
