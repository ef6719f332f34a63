/*
 * Draws a text by cutting one cell for each character out of a picture and setting the cells side
 * by side, a step apart.
 */
#include "stage/draw/digits.h"

#include "stage/app.h"
#include "stage/draw/pictures.h"

namespace stage {

Digits::Digits(const std::string& picture, Size cell, char first, std::string text)
    : Digits(App::get().pictures().get(picture), cell, first, std::move(text))
{
}

Digits::Digits(PictureRef picture, Size cell, char first, std::string text)
    : picture_(std::move(picture)), cell_(cell), step_(cell.width), first_(first)
{
    setUsualAnchor({0.5, 0.5});
    setText(std::move(text));
}

void Digits::setText(std::string text)
{
    text_ = std::move(text);
    setSize({step_ * double(text_.size()), cell_.height});
}

void Digits::setStep(double step)
{
    step_ = step;
    setText(text_);
}

void Digits::draw(Canvas& canvas, const Brush& brush)
{
    // The 0.01 makes up for small differences: a width of 199.9 with cells of 20 gives 9.995 and
    // still counts 10 cells.
    const int cells = cell_.width > 0 ? int(picture_->size().width / cell_.width + 0.01) : 0;
    // Centres each cell in its step: cells of 20 at a step of 16 begin at -2.
    double x = (step_ - cell_.width) / 2;
    for (const char character : text_) {
        if (const int index = character - first_; index >= 0 && index < cells)
            canvas.picture(*picture_, {index * cell_.width, 0, cell_.width, cell_.height}, {x, 0, cell_.width, cell_.height}, brush);
        x += step_;
    }
}

}  // namespace stage
