#include <algorithm>
#include <cmath>

#include "stage/draw/in_memory.h"
#include "stage/draw/sdl.h"

namespace stage {
namespace {

int whole(double value) { return int(std::lround(value)); }
Uint8 byte(double share) { return Uint8(std::lround(std::clamp(share, 0.0, 1.0) * 255)); }

/// A part of a picture, in points from its upper left corner, and the way from there to pixels.
struct Placed {
    Size picture;
    Rect source;
    Transform place;
};

void drawOnCard(Canvas::Device& d, SDL_Texture* texture, const Placed& piece, Vec2 shift, const Brush& brush)
{
    if (!texture) return;  // the card has no room
    // Textures are multiplied by their alpha there.
    const auto under = brush.additive ? SDL_BLENDFACTOR_ONE : SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    const SDL_BlendMode blend = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, under, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    const auto part = [&](std::uint8_t value) { return byte(brush.opacity * value / 255); };
    const SDL_Color color{part(brush.tint.r), part(brush.tint.g), part(brush.tint.b), part(255)};
    const auto vertex = [&](double x, double y) {
        const Vec2 at = piece.place.apply({x, y}) + shift;
        return SDL_Vertex{{float(at.x), float(at.y)}, color, {float(x / piece.picture.width), float(y / piece.picture.height)}};
    };
    const Rect& s = piece.source;
    d.strokes.add(texture, blend, d.clip, {vertex(s.x, s.y), vertex(s.right(), s.y), vertex(s.right(), s.top()), vertex(s.x, s.top())});
}

/// `part` of the copy, its upper left corner there.
void copyPlainly(Canvas::Device& d, const Copy& copy, const Rect& part, Vec2 corner, const Brush& brush)
{
    const int left = whole(part.x), top = whole(part.y);
    SDL_Rect to{whole(corner.x), whole(corner.y), std::min(whole(part.right()), copy.width) - left, std::min(whole(part.top()), copy.height) - top};
    const int shiftX = left - to.x, shiftY = top - to.y;
    if (!d.ready(to)) return;
    const bool covers = copy.opaque && brush.opacity >= 1 && brush.tint == Color{} && !brush.additive;
    if (covers) drawOver(*d.surface, to, *copy.pixels, to.x + shiftX, to.y + shiftY);
    else drawPlain(*d.surface, to, *copy.pixels, to.x + shiftX, to.y + shiftY, brush.tint, brush.opacity, brush.additive);
}

/// Where the cuts of one direction are, in the picture and in the node.
struct Cuts {
    std::vector<double> from, to;
    Cuts(double picture, double target, double low, double high, double bleedLow, double bleedHigh)
    {
        const double size = picture - bleedLow - bleedHigh, borders = low + high;
        const double scale = borders > 0 ? std::min(1.0, target / borders) : size > 0 ? target / size : 1;
        if (borders > 0) {
            from = {0, bleedLow + low, picture - bleedHigh - high, picture};
            to = {-bleedLow, low * scale, target - high * scale, target + bleedHigh};
        } else {
            from = {0, picture};
            to = {-bleedLow * scale, target + bleedHigh * scale};
        }
    }
    double begin() const { return to.front(); }
    double length() const { return to.back() - to.front(); }
    Pieces pieces(double density, int pixels) const
    {
        Pieces list;
        for (std::size_t i = 0; i + 1 < from.size(); ++i) {
            const int end = whole((to[i + 1] - begin()) / length() * pixels);
            append(list, from[i] * density, from[i + 1] * density, end - int(list.size()));
        }
        return list;
    }
};

}  // namespace

void Canvas::picture(const Picture& picture, const Rect& source, const Rect& target, const Brush& brush)
{
    if (picture.empty() || source.width <= 0 || source.height <= 0 || brush.opacity <= 0) return;
    Device& d = *device_;
    if (const Picture& file = picture.sheet() ? *picture.sheet() : picture; d.unread && file.fresh()) {
        d.lacking = true;
        return d.unread(file);
    }
    if (const auto pixel = picture.flat()) {
        const std::uint32_t color = divided(brush.grey ? grey(*pixel) : *pixel);
        Brush thin = brush;
        thin.opacity *= (color >> 24) / 255.0;
        return fill(target, {Uint8(color >> 16), Uint8(color >> 8), Uint8(color)}, thin);
    }
    if (d.card() && picture.sheet())  // so that many parts of one sheet go to the card together
        return this->picture(
            *picture.sheet(), {source.x + picture.corner().x, source.y + picture.corner().y, source.width, source.height}, target, brush);

    const double stretchX = target.width / source.width, stretchY = target.height / source.height;
    const Transform fit{stretchX, 0, 0, -stretchY, target.x - source.x * stretchX, target.top() + source.y * stretchY};
    const Placed piece{picture.size(), source, d.view * brush.place * fit};
    const Transform& place = piece.place;
    if (const Rect seen = place.box(source).meet(d.view.box(clip())); seen.width <= 0 || seen.height <= 0) return;
    ++drawCount_;

    const double width = picture.size().width * std::hypot(place.a, place.b), height = picture.size().height * std::hypot(place.c, place.d);
    const Copy* exact = nullptr;
    if (place.upright() && place.a > 0 && place.d > 0 && (!d.card() || picture.painter())) {
        if (whole(width) < 1 || whole(height) < 1) return;
        exact = d.copies->exact(picture, whole(width), whole(height), brush.grey, d.unread ? Copies::Painting::Later : Copies::Painting::Now);
        if (exact && !exact->made()) return;
    }
    if (d.unread && d.card() && !exact && d.copies->lacks(picture, width, height, brush.grey)) {
        d.lacking = true;
        return d.unread(picture);
    }
    const Copy& copy = exact ? *exact : d.copies->loose(picture, width, height, brush.grey);
    const Vec2 corner = place.apply({source.x, source.y});
    if (d.card()) {
        const Vec2 toPixel = Vec2{std::round(corner.x), std::round(corner.y)} - corner;
        return drawOnCard(d, copy.texture, piece, exact ? toPixel : Vec2{}, brush);
    }

    const double across = copy.width / picture.size().width, down = copy.height / picture.size().height;
    const Rect part{source.x * across, source.y * down, source.width * across, source.height * down};
    if (exact) return copyPlainly(d, copy, part, corner, brush);
    SDL_Rect clip{0, 0, d.surface->w, d.surface->h};
    if (d.ready(clip))
        drawTurned(
            *d.surface, clip, *copy.pixels, part, place * Transform{1 / across, 0, 0, 1 / down, 0, 0}, brush.tint, brush.opacity, brush.additive);
}

void Canvas::sliced(const Picture& picture, const Slices& s, const Rect& target, const Brush& brush)
{
    if (picture.empty() || target.width <= 0 || target.height <= 0) return;
    const Cuts across(picture.size().width, target.width, s.left, s.right, s.bleedLeft, s.bleedRight);
    const Cuts down(picture.size().height, target.height, s.top, s.bottom, s.bleedTop, s.bleedBottom);
    const Rect box{target.x + across.begin(), target.y - (down.to.back() - target.height), across.length(), down.length()};
    if (across.from.size() == 2 && down.from.size() == 2)
        return this->picture(picture, {{}, {}, picture.size().width, picture.size().height}, box, brush);

    if (!device_->card() && !picture.painter()) {
        Device::Frame& frame = device_->frames[{double(picture.id()), target.width, target.height, s.left, s.right, s.top, s.bottom, s.bleedLeft,
            s.bleedRight, s.bleedTop, s.bleedBottom}];
        frame.seen = device_->frame;
        if (!frame.picture) {
            const auto paint = [pixels = picture.pixels(), size = picture.size(), across, down](int width, int height) {
                return resample(*pixels, across.pieces(pixels->width / size.width, width), down.pieces(pixels->height / size.height, height));
            };
            frame.picture = std::make_shared<const Picture>(paint, Size{across.length(), down.length()});
        }
        return this->picture(*frame.picture, {0, 0, box.width, box.height}, box, brush);
    }
    for (std::size_t x = 0; x + 1 < across.from.size(); ++x)
        for (std::size_t y = 0; y + 1 < down.from.size(); ++y)
            this->picture(picture, {across.from[x], down.from[y], across.from[x + 1] - across.from[x], down.from[y + 1] - down.from[y]},
                {target.x + across.to[x], target.top() - down.to[y + 1], across.to[x + 1] - across.to[x], down.to[y + 1] - down.to[y]}, brush);
}

}  // namespace stage
