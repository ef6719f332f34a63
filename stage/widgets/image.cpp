#include "stage/widgets/image.h"

#include <utility>

#include "stage/app.h"
#include "stage/draw/pictures.h"

namespace stage {

Image::Image(const std::string& picture)
{
    setUsualAnchor({0.5, 0.5});
    if (!picture.empty()) setPicture(picture);
}

void Image::setPicture(const std::string& path) { setPicture(path.empty() ? nullptr : App::get().pictures().get(path)); }

void Image::setPicture(PictureRef picture)
{
    picture_ = std::move(picture);
    if (std::exchange(stoodIn_, false)) {
        words_.reset();
        slices_ = {};
        fixedSize_ = false;
    }
    if (fixedSize_ || !picture_) return;
    const Size size = picture_->size();
    Node::setSize(
        {std::max(0.0, size.width - slices_.bleedLeft - slices_.bleedRight), std::max(0.0, size.height - slices_.bleedTop - slices_.bleedBottom)});
}

void Image::setDullPicture(const std::string& path) { dull_ = path.empty() ? nullptr : App::get().pictures().get(path); }

void Image::setSlices(const Slices& slices) { slices_ = slices; }

void Image::setSize(Size size)
{
    fixedSize_ = true;
    Node::setSize(size);
    if (words_) words_->fit(size);
}

void Image::setBright(bool bright)
{
    if (bright != this->bright() && words_ && dullStyle_) {
        const TextStyle now = words_->label.style();
        words_->label.setStyle(*std::exchange(dullStyle_, now));
    }
    Widget::setBright(bright);
}

const std::string& Image::text() const
{
    static const std::string none;
    return words_ ? words_->label.text() : none;
}

Words& Image::words()
{
    if (!words_) {
        words_ = std::make_unique<Words>();
        words_->align = Align::Centre;
        words_->label.setAlign(Align::Centre);
        words_->fit(size());
    }
    return *words_;
}

void Image::setText(const std::string& text)
{
    if (text.empty() && !words_) return;
    words().label.setText(text);
}

std::shared_ptr<Widget> Image::twin() const
{
    const auto fresh = like(std::make_shared<Image>());
    imprintLook(*fresh);
    return fresh;
}

void Image::imprintLook(Image& fresh) const
{
    fresh.picture_ = picture_;
    fresh.dull_ = dull_, fresh.idle_ = idle_, fresh.dullStyle_ = dullStyle_;
    fresh.slices_ = slices_, fresh.ground_ = ground_;
    fresh.fixedSize_ = fixedSize_, fresh.stoodIn_ = stoodIn_;
    if (!words_) return;
    fresh.words_ = words_->copy();
    fresh.words_->fit(size());
}

void Image::draw(Canvas& canvas, const Brush& brush)
{
    drawPicture(canvas, picture_, {0, 0, size().width, size().height}, brush);
    drawWords(canvas, brush);
}

Brush Image::dulled(Brush brush) const
{
    if (bright() || dull_) return brush;
    constexpr double faint = 0.65;
    brush.grey = true;
    if (dullStyle_) brush.opacity *= faint;  // words on a button that came as a picture: like those that are written there
    return brush;
}

void Image::drawPicture(Canvas& canvas, const PictureRef& picture, const Rect& box, const Brush& brush)
{
    const PictureRef& shown = !bright() && dull_ ? dull_ : picture;
    if (shown) canvas.sliced(*shown, slices_, box, dulled(brush));
}

void Image::drawWords(Canvas& canvas, const Brush& brush)
{
    if (!words_ || words_->label.text().empty() || !speaks()) return;
    if (idle_) {
        const Size whole = idle_->size();
        const double scale = std::min(size().width / whole.width, size().height / whole.height);
        const Size shown{whole.width * scale, whole.height * scale};
        canvas.picture(*idle_, {0, 0, whole.width, whole.height},
            {(size().width - shown.width) / 2, (size().height - shown.height) / 2, shown.width, shown.height}, brush);
    }
    words_->label.paint(canvas, dullStyle_ ? brush : dulled(brush));
}

}  // namespace stage
