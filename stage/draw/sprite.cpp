/*
 * Shows a picture, or a part of it, at the size of that part. A new picture and a reset both go
 * through setCut(), which takes the whole picture again and sets the size to match.
 */
#include "stage/draw/sprite.h"

#include "stage/app.h"
#include "stage/draw/pictures.h"

namespace stage {

Sprite::Sprite() { setUsualAnchor({0.5, 0.5}); }
Sprite::Sprite(const std::string& path) : Sprite() { setPicture(path); }
Sprite::Sprite(PictureRef picture) : Sprite() { setPicture(std::move(picture)); }

void Sprite::setPicture(const std::string& path) { setPicture(App::get().pictures().get(path)); }

void Sprite::setPicture(PictureRef picture)
{
    picture_ = std::move(picture);
    setCut({});
}

void Sprite::setCut(std::optional<Rect> cut)
{
    const Size whole = picture_ ? picture_->size() : Size{};
    cut_ = Rect{0, 0, whole.width, whole.height};
    // A cut beyond the edge shrinks to what the picture has.
    if (cut) cut_ = cut_.meet(*cut);
    setSize({cut_.width, cut_.height});
}

void Sprite::reset()
{
    Node::reset();
    setCut({});
}

void Sprite::draw(Canvas& canvas, const Brush& brush)
{
    if (picture_) canvas.picture(*picture_, cut_, {0, 0, size().width, size().height}, brush);
}

}  // namespace stage
