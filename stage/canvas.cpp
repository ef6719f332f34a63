#include "stage/canvas.h"

#include <SDL_image.h>

#include <utility>

#include "stage/draw/sdl.h"
#include "stage/draw/turned.h"
#include "stage/log.h"

namespace stage {
namespace {

int whole(double value) { return int(std::lround(value)); }

SDL_Rect pixels(const Rect& box)
{
    const int left = whole(box.x), top = whole(box.y);
    return {left, top, whole(box.right()) - left, whole(box.top()) - top};
}

Uint8 byte(double share) { return Uint8(std::lround(std::clamp(share, 0.0, 1.0) * 255)); }

SDL_BlendMode onCard(bool additive)
{
    const auto over = additive ? SDL_BLENDFACTOR_ONE : SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    return SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, over, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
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

Canvas::Canvas(std::unique_ptr<Device> device) : device_(std::move(device)) {}
Canvas::~Canvas() = default;

Size Canvas::output() const
{
    if (device_->surface) return {double(device_->surface->w), double(device_->surface->h)};
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(device_->renderer, &width, &height);
    return {double(width), double(height)};
}

Rect Canvas::outputInScene() const { return device_->view.inverse().box({0, 0, output().width, output().height}); }

Vec2 Canvas::fromShare(Vec2 share) const { return device_->view.inverse().apply({share.x * output().width, share.y * output().height}); }

Vec2 Canvas::fromWindow(double x, double y) const
{
    int width = 1, height = 1;
    if (device_->window) SDL_GetWindowSize(device_->window, &width, &height);
    return fromShare({x / width, y / height});
}

void Canvas::begin(Size scene)
{
    Device& d = *device_;
    if (d.window && d.surface) {
        int width = 0, height = 0;
        SDL_GetWindowSize(d.window, &width, &height);
        if (width != d.surface->w || height != d.surface->h) d.openMemory(width, height);
    }
    const Size pixels = output();
    const double scale = std::min(pixels.width / scene.width, pixels.height / scene.height);
    d.view = {scale, 0, 0, -scale, std::round((pixels.width - scene.width * scale) / 2), std::round((pixels.height + scene.height * scale) / 2)};
    drawCount_ = 0;
    clips_.clear();
    SDL_RenderSetClipRect(d.renderer, nullptr);
    SDL_SetRenderDrawColor(d.renderer, 0, 0, 0, 255);
    SDL_RenderClear(d.renderer);
    pushClip({0, 0, scene.width, scene.height});
}

void Canvas::end()
{
    Device& d = *device_;
    if (d.surface) SDL_RenderFlush(d.renderer);
    else SDL_RenderPresent(d.renderer);
    if (d.window && d.surface) {
        SDL_BlitSurface(d.surface, nullptr, SDL_GetWindowSurface(d.window), nullptr);
        SDL_UpdateWindowSurface(d.window);
    }
    ++d.frame;
    std::erase_if(d.frames, [&](const auto& entry) { return entry.second.seen < d.frame - 60; });
    d.copies->endFrame();
}

void Canvas::pushClip(const Rect& box)
{
    clips_.push_back(clips_.empty() ? box : clips_.back().meet(box));
    const SDL_Rect area = pixels(device_->view.box(clips_.back()));
    SDL_RenderSetClipRect(device_->renderer, &area);
}

void Canvas::popClip()
{
    clips_.pop_back();
    const Rect box = clips_.back();
    clips_.pop_back();
    pushClip(box);
}

void Canvas::picture(const Picture& picture, const Rect& source, const Rect& target, const Brush& brush)
{
    if (picture.empty() || source.width <= 0 || source.height <= 0 || brush.opacity <= 0) return;
    Device& d = *device_;
    if (const auto pixel = picture.flat()) {
        const std::uint32_t color = divided(brush.grey ? grey(*pixel) : *pixel);
        Brush thin = brush;
        thin.opacity *= (color >> 24) / 255.0;
        return fill(target, {Uint8(color >> 16), Uint8(color >> 8), Uint8(color)}, thin);
    }
    if (d.card() && picture.sheet())  // so that many parts of one sheet go to the card together
        return this->picture(
            *picture.sheet(), {source.x + picture.corner().x, source.y + picture.corner().y, source.width, source.height}, target, brush);
    // From points of the picture, whose y runs downward, to pixels.
    const Transform fit{target.width / source.width, 0, 0, -target.height / source.height, target.x - source.x * target.width / source.width,
        target.top() + source.y * target.height / source.height};
    const Transform place = d.view * brush.place * fit;
    if (place.box(source).meet(d.view.box(clips_.back())) == Rect{}) return;
    ++drawCount_;

    const double scaleX = std::hypot(place.a, place.b), scaleY = std::hypot(place.c, place.d);
    const double width = picture.size().width * scaleX, height = picture.size().height * scaleY;
    const bool upright = place.upright() && place.a > 0 && place.d > 0;
    const Copy* exact = nullptr;
    if (upright && (!d.card() || picture.painter())) {
        if (whole(width) < 1 || whole(height) < 1) return;
        exact = d.copies->exact(picture, whole(width), whole(height), brush.grey);
    }
    const Copy& copy = exact ? *exact : d.copies->loose(picture, width, height, brush.grey);
    const double perPointX = copy.width / picture.size().width, perPointY = copy.height / picture.size().height;
    const Rect part{source.x * perPointX, source.y * perPointY, source.width * perPointX, source.height * perPointY};

    if (d.card()) {
        SDL_SetTextureBlendMode(copy.texture, onCard(brush.additive));
        const SDL_Color color{byte(brush.opacity * brush.tint.r / 255), byte(brush.opacity * brush.tint.g / 255),
            byte(brush.opacity * brush.tint.b / 255), byte(brush.opacity)};
        const double left = source.x, top = source.y, right = source.right(), bottom = source.top();
        Vec2 shift;
        if (exact) {
            const Vec2 corner = place.apply({left, top});
            shift = Vec2{std::round(corner.x), std::round(corner.y)} - corner;
        }
        const auto vertex = [&](double x, double y) {
            const Vec2 at = place.apply({x, y}) + shift;
            return SDL_Vertex{{float(at.x), float(at.y)}, color, {float(x / picture.size().width), float(y / picture.size().height)}};
        };
        const SDL_Vertex corners[] = {vertex(left, top), vertex(right, top), vertex(right, bottom), vertex(left, bottom)};
        const int triangles[] = {0, 1, 2, 0, 2, 3};
        SDL_RenderGeometry(d.renderer, copy.texture, corners, 4, triangles, 6);
    } else if (exact) {
        const SDL_Rect from = pixels(part);
        const Vec2 corner = place.apply({source.x, source.y});
        const SDL_Rect to{whole(corner.x), whole(corner.y), from.w, from.h};
        const bool plain = copy.opaque && brush.opacity >= 1 && !brush.additive;
        SDL_SetTextureBlendMode(copy.texture, plain ? SDL_BLENDMODE_NONE : brush.additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
        SDL_SetTextureColorMod(copy.texture, brush.tint.r, brush.tint.g, brush.tint.b);
        SDL_SetTextureAlphaMod(copy.texture, byte(brush.opacity));
        SDL_RenderCopy(d.renderer, copy.texture, &from, &to);
    } else {
        SDL_RenderFlush(d.renderer);
        SDL_Rect clip;
        SDL_RenderGetClipRect(d.renderer, &clip);
        const SDL_Rect all{0, 0, d.surface->w, d.surface->h};
        if (!SDL_IntersectRect(&clip, &all, &clip)) return;
        const Transform fromPixels = place * Transform{1 / perPointX, 0, 0, 1 / perPointY, 0, 0};
        drawTurned(*d.surface, clip, *copy.pixels, part, fromPixels, brush.tint, brush.opacity, brush.additive);
    }
}

void Canvas::sliced(const Picture& picture, const Slices& s, const Rect& target, const Brush& brush)
{
    if (picture.empty() || target.width <= 0 || target.height <= 0) return;
    const Cuts across(picture.size().width, target.width, s.left, s.right, s.bleedLeft, s.bleedRight);
    const Cuts down(picture.size().height, target.height, s.top, s.bottom, s.bleedTop, s.bleedBottom);
    const Rect box{target.x + across.begin(), target.y - (down.to.back() - target.height), across.length(), down.length()};
    if (across.from.size() == 2 && down.from.size() == 2)
        return this->picture(picture, {{}, {}, picture.size().width, picture.size().height}, box, brush);

    if (!device_->card() && picture.pixels()) {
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

void Canvas::fill(const Rect& target, Color color, const Brush& brush)
{
    Device& d = *device_;
    if (target.width <= 0 || target.height <= 0) return;
    const Transform place = d.view * brush.place;
    const SDL_Color mixed{
        Uint8(color.r * brush.tint.r / 255), Uint8(color.g * brush.tint.g / 255), Uint8(color.b * brush.tint.b / 255), byte(brush.opacity)};
    SDL_SetRenderDrawBlendMode(d.renderer, brush.additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
    ++drawCount_;
    if (place.upright()) {
        SDL_Rect box = pixels(place.box(target));
        box.w = std::max(box.w, 1), box.h = std::max(box.h, 1);  // a thin line must not vanish between two pixels
        SDL_SetRenderDrawColor(d.renderer, mixed.r, mixed.g, mixed.b, mixed.a);
        SDL_RenderFillRect(d.renderer, &box);
        return;
    }
    const auto vertex = [&](double x, double y) {
        const Vec2 at = place.apply({x, y});
        return SDL_Vertex{{float(at.x), float(at.y)}, mixed, {}};
    };
    const SDL_Vertex corners[] = {
        vertex(target.x, target.y), vertex(target.right(), target.y), vertex(target.right(), target.top()), vertex(target.x, target.top())};
    const int triangles[] = {0, 1, 2, 0, 2, 3};
    SDL_RenderGeometry(d.renderer, nullptr, corners, 4, triangles, 6);
}

void Canvas::segment(Vec2 from, Vec2 to, double radius, Color color, const Brush& brush)
{
    const Vec2 way = to - from;
    const double length = way.length();
    const Vec2 along = length > 0 ? way * (1 / length) : Vec2{1, 0};
    Brush turned = brush;
    turned.place = brush.place * Transform{along.x, along.y, -along.y, along.x, from.x, from.y};
    fill({-radius, -radius, length + 2 * radius, 2 * radius}, color, turned);
}

void Canvas::texturesLost() { device_->copies->clear(); }

Pixels Canvas::read() const
{
    Pixels pixels(int(output().width), int(output().height));
    SDL_RenderReadPixels(device_->renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data.data(), pixels.width * 4);
    return pixels;
}

void Canvas::savePng(const std::string& file) const
{
    Pixels pixels = read();
    SDL_Surface* image =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), pixels.width, pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGB888);
    if (IMG_SavePNG(image, file.c_str()) != 0) log("cannot save " + file + ": " + SDL_GetError());
    SDL_FreeSurface(image);
}

Pixels Canvas::apart(const Transform& place, const std::function<void()>& draw)
{
    Device& d = *device_;
    const Transform view = d.view;
    const std::vector<Rect> clips = std::exchange(clips_, {});
    Pixels before;
    SDL_Texture* target = nullptr;
    if (d.card()) {
        target = SDL_CreateTexture(d.renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, int(output().width), int(output().height));
        SDL_SetRenderTarget(d.renderer, target);
    } else {
        before = read();
    }
    d.view = view * place;
    pushClip(outputInScene());
    SDL_SetRenderDrawColor(d.renderer, 0, 0, 0, 0);
    SDL_RenderClear(d.renderer);
    draw();
    Pixels drawn = read();

    if (target) {
        SDL_SetRenderTarget(d.renderer, nullptr);
        SDL_DestroyTexture(target);
    } else {
        for (int y = 0; y < before.height; ++y)
            std::copy_n(before.row(y), before.width,
                reinterpret_cast<std::uint32_t*>(static_cast<char*>(d.surface->pixels) + std::ptrdiff_t(y) * d.surface->pitch));
    }
    d.view = view;
    clips_ = clips;
    if (!clips_.empty()) pushClip(clips_.back()), clips_.pop_back();
    return drawn;
}

}  // namespace stage
