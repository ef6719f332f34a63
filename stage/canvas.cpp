#include "stage/canvas.h"

#include <algorithm>
#include <png.h>
#include <utility>

#include "stage/draw/in_memory.h"
#include "stage/draw/sdl.h"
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

}  // namespace

Canvas::Canvas(std::unique_ptr<Device> device) : device_(std::move(device)) {}
Canvas::~Canvas() = default;

bool Canvas::card() const { return device_->card(); }
bool Canvas::seen() const { return !device_->window || !(SDL_GetWindowFlags(device_->window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)); }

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
    const Size window = device_->windowSize();
    return fromShare({x / window.width, y / window.height});
}

Rect Canvas::toWindow(const Rect& box) const
{
    const Size window = device_->windowSize(), pixels = output();
    return Transform{window.width / pixels.width, 0, 0, window.height / pixels.height}.box(device_->view.box(box));
}

void Canvas::begin(Size scene)
{
    Device& d = *device_;
    if (d.window && d.surface && d.windowSize() != output()) d.openMemory(int(d.windowSize().width), int(d.windowSize().height));
    const Size pixels = output();
    const double scale = std::min(pixels.width / scene.width, pixels.height / scene.height);
    d.view = {scale, 0, 0, -scale, std::round((pixels.width - scene.width * scale) / 2), std::round((pixels.height + scene.height * scale) / 2)};
    drawCount_ = 0;
    clips_.clear();
    d.strokes.clear();
    if (!d.card()) d.clear(255);
    pushClip({0, 0, scene.width, scene.height});
}

void Canvas::end()
{
    Device& d = *device_;
    if (d.card()) d.present();
    else d.drawStrokes();
    if (d.window && d.surface) {
        SDL_BlitSurface(d.surface, nullptr, SDL_GetWindowSurface(d.window), nullptr);
        SDL_UpdateWindowSurface(d.window);
    }
    ++d.frame;
    std::erase_if(d.frames, [&](const auto& entry) { return entry.second.seen < d.frame - 60; });
    d.copies->endFrame();
}

bool Canvas::draft(const std::function<void()>& draw, const std::function<void(const Picture&)>& unread)
{
    device_->lacking = false;
    device_->unread = unread;
    draw();
    device_->unread = {};
    return device_->copies->paint() || device_->lacking;
}

void Canvas::pushClip(const Rect& box)
{
    clips_.push_back(clips_.empty() ? box : clips_.back().meet(box));
    device_->clip = pixels(device_->view.box(clips_.back()));
}

void Canvas::popClip()
{
    clips_.pop_back();
    const Rect box = clips_.back();
    clips_.pop_back();
    pushClip(box);
}

void Canvas::fill(const Rect& target, Color color, const Brush& brush)
{
    Device& d = *device_;
    if (target.width <= 0 || target.height <= 0) return;
    const Transform place = d.view * brush.place;
    const SDL_Color mixed{
        Uint8(color.r * brush.tint.r / 255), Uint8(color.g * brush.tint.g / 255), Uint8(color.b * brush.tint.b / 255), byte(brush.opacity)};
    const auto stroke = [&](const Rect& box, const Transform& way) {
        const auto corner = [&](double x, double y) {
            const Vec2 at = way.apply({x, y});
            return SDL_Vertex{{float(at.x), float(at.y)}, mixed, {}};
        };
        d.strokes.add(nullptr, brush.additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND, d.clip,
            {corner(box.x, box.y), corner(box.right(), box.y), corner(box.right(), box.top()), corner(box.x, box.top())});
    };
    ++drawCount_;
    if (!place.upright()) return stroke(target, place);
    SDL_Rect box = pixels(place.box(target));
    box.w = std::max(box.w, 1), box.h = std::max(box.h, 1);  // a thin line must not vanish between two pixels
    if (d.card() || brush.additive) stroke({double(box.x), double(box.y), double(box.w), double(box.h)}, {});
    else if (d.ready(box)) drawVeil(*d.surface, box, {mixed.r, mixed.g, mixed.b}, brush.opacity);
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
void Canvas::uncovered() { device_->outdated = true; }

Pixels Canvas::read() const
{
    if (!device_->card()) device_->drawStrokes();
    Pixels pixels(int(output().width), int(output().height));
    if (SDL_RenderReadPixels(device_->renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data.data(), pixels.width * 4) != 0)
        std::ranges::fill(pixels.data, 0);
    return pixels;
}

void Canvas::savePng(const std::string& file) const
{
    Pixels pixels = read();
    for (std::uint32_t& pixel : pixels.data) pixel |= 0xff000000;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(pixels.width), image.height = png_uint_32(pixels.height), image.format = PNG_FORMAT_BGRA;
    if (!png_image_write_to_file(&image, file.c_str(), 0, pixels.data.data(), 0, nullptr)) log("cannot save " + file + ": " + image.message);
}

SDL_Texture* Canvas::elsewhere(const Transform& place, const std::function<void()>& draw, Pixels* seen)
{
    Device& d = *device_;
    const Transform view = d.view;
    const std::vector<Rect> clips = std::exchange(clips_, {});
    const auto unread = std::exchange(d.unread, {});  // what is kept must be whole
    Pixels before;
    if (!d.card()) {
        before = read();
        d.clear(0);
    }
    Strokes strokes = std::exchange(d.strokes, {});
    d.view = view * place;
    pushClip(outputInScene());
    draw();

    SDL_Texture* target = nullptr;
    if (d.card()) {
        target = SDL_CreateTexture(d.renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, int(output().width), int(output().height));
        SDL_SetRenderTarget(d.renderer, target);
        d.clear(0);
        d.drawStrokes();
    }
    if (seen) *seen = read();
    SDL_SetRenderTarget(d.renderer, nullptr);
    for (int y = 0; y < before.height; ++y)
        std::copy_n(before.row(y), before.width,
            reinterpret_cast<std::uint32_t*>(static_cast<char*>(d.surface->pixels) + std::ptrdiff_t(y) * d.surface->pitch));
    d.strokes = std::move(strokes);
    d.unread = unread;
    d.view = view;
    clips_ = clips;
    if (!clips_.empty()) pushClip(clips_.back()), clips_.pop_back();
    return target;
}

Pixels Canvas::apart(const Transform& place, const std::function<void()>& draw)
{
    Pixels drawn;
    if (SDL_Texture* target = elsewhere(place, draw, &drawn)) SDL_DestroyTexture(target);
    return drawn;
}

void Canvas::rehearse(const std::function<void()>& draw)
{
    if (SDL_Texture* target = elsewhere({}, draw, nullptr)) SDL_DestroyTexture(target);
}

PictureRef Canvas::take(const std::function<void()>& draw)
{
    const Rect whole = outputInScene();
    const Size size{whole.width, whole.height};
    const auto again = [this, draw] { return apart({}, draw); };
    if (!device_->card()) return std::make_shared<const Picture>(std::make_shared<const Pixels>(again()), size, again);
    const auto picture = std::make_shared<const Picture>(again, int(output().width), int(output().height), size);
    picture->letGo();  // the card has it already
    device_->copies->take(*picture, elsewhere({}, draw, nullptr));
    return picture;
}

}  // namespace stage
