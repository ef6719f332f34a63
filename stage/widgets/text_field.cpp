#include "stage/widgets/text_field.h"

#include "stage/app.h"
#include "stage/draw/fonts.h"
#include "stage/draw/wrap.h"
#include "stage/log.h"

namespace stage {
namespace {

constexpr double placeholderShare = 0.55, caretWidth = 2;

std::size_t characters(const std::string& text)
{
    return std::size_t(std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }));
}

void dropLast(std::string& text)
{
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

std::string oneLine(std::string text)
{
    std::erase_if(text, [](char c) { return static_cast<unsigned char>(c) < ' '; });
    return text;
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
    words().label.setAlign(align);
}

/// A field is one line: of a text that is too long it shows the end.
void TextField::show()
{
    std::string shown = text_ + composing_;
    if (secret_) shown = std::string(characters(shown), '*');
    const TextStyle& style = words().label.style();
    const double room = size().width - 2 * words().pad.x - caretWidth;
    std::string_view end = shown;
    while (!end.empty() && App::get().fonts().width(end, style.font, style.size) > room) nextCharacter(end);
    words().label.setText(text_.empty() && composing_.empty() && !focused_ ? placeholder_ : std::string(end));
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
    Brush letters = brush;
    if (text_.empty() && composing_.empty()) letters.opacity *= placeholderShare;
    drawWords(canvas, letters);

    const auto blink = App::get().clock().milliseconds() / 500 % 2;
    if (!focused_ || blink != 0) return;
    const Words& shown = words();
    const double width = shown.label.lines().width, room = size().width - 2 * shown.pad.x;
    const double left = shown.align == Align::Left ? 0 : shown.align == Align::Right ? room - width : (room - width) / 2;
    const double height = shown.label.style().size;
    canvas.fill({shown.pad.x + left + width + 1, (size().height - height) / 2, caretWidth, height}, shown.label.style().fill, brush);
}

void TextField::tapped(Widget& widget, const Touch&)
{
    if (&widget == this) App::get().keys().focus(*this);
}

void TextField::typed(const std::string& text)
{
    composing_.clear();
    setText(text_ + text);
    if (onChange_) guard(std::function(onChange_));
}

void TextField::composing(const std::string& text)
{
    composing_ = text;
    show();
}

void TextField::erase()
{
    if (text_.empty() || !composing_.empty()) return;  // the input window erases its own
    dropLast(text_);
    show();
    if (onChange_) guard(std::function(onChange_));
}

void TextField::focused(bool focused)
{
    focused_ = focused;
    composing_.clear();
    show();
}

}  // namespace stage
