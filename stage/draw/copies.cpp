#include "stage/draw/copies.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <future>

namespace stage {
namespace {

constexpr std::size_t bytesToKeep = 128 << 20;
constexpr long framesToKeep = 600;
constexpr int few = 3;             // texts of a frame are painted where they are drawn: for them it need not be drawn twice
constexpr int framesToSettle = 3;  // so long a new size must last before it gets a copy of its own

std::size_t bytesOf(const Copy& copy) { return std::size_t(copy.width) * std::size_t(copy.height) * 4; }

std::shared_ptr<const Pixels> share(Pixels pixels) { return std::make_shared<const Pixels>(std::move(pixels)); }

}  // namespace

Copies::Copies(SDL_Renderer* renderer, bool card) : renderer_(renderer), card_(card) {}

/// What was drawn here for once, such as a map, needs its pixels no more.
Copies::~Copies()
{
    for (const auto& [id, kept] : kept_)
        if (!kept.owner.gone()) kept.picture->letGo();
    clear();
}

Copies::Kept& Copies::kept(const Picture& picture)
{
    Kept& kept = kept_[picture.id()];
    if (kept.exact.empty() && kept.loose.empty()) kept.picture = &picture, kept.owner = Owner(&picture);
    return kept;
}

std::shared_ptr<const Pixels> Copies::pixelsOf(const Picture& picture)
{
    if (const Picture& whole = picture.sheet() ? *picture.sheet() : picture; !whole.held()) read_.push_back(whole.pixels());
    return picture.pixels();
}

void Copies::make(Copy& copy, std::shared_ptr<const Pixels> pixels)
{
    bytes_ += bytesOf(copy);
    renewed_ = true;
    if (!card_) {
        copy.opaque = pixels->opaque();
        copy.pixels = std::move(pixels);
        return;
    }
    const auto create = [&] {
        return SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, pixels->width, pixels->height);
    };
    // What is larger than the card takes is shown less sharp.
    while (!(copy.texture = create()) && pixels->width > 1) pixels = share(halved(*pixels));
    if (!copy.texture) return;
    SDL_UpdateTexture(copy.texture, nullptr, pixels->data.data(), pixels->width * 4);
    SDL_SetTextureScaleMode(copy.texture, SDL_ScaleModeLinear);
}

const Copy* Copies::exact(const Picture& picture, int width, int height, bool grey, Painting when)
{
    std::vector<Copy>& copies = kept(picture).exact;
    auto copy = std::find_if(copies.begin(), copies.end(), [&](const Copy& c) { return c.width == width && c.height == height && c.grey == grey; });
    if (copy == copies.end()) {
        std::erase_if(copies, [&](const Copy& c) { return !c.made() && c.seen < frame_ - 1; });
        const bool first = std::none_of(copies.begin(), copies.end(), [&](const Copy& c) { return c.made() && c.grey == grey; });
        copies.push_back({width, height, grey});
        copy = copies.end() - 1;
        if (first) copy->asked = framesToSettle;
    } else if (!copy->made() && copy->seen != frame_) {
        copy->asked = copy->seen == frame_ - 1 ? copy->asked + 1 : 0;
    }
    copy->seen = frame_;
    if (copy->made()) return &*copy;
    if (copy->asked < framesToSettle) return nullptr;
    if (when == Painting::Later && picture.painter() && ++painted_ > few) {
        if (!std::exchange(copy->noted, true)) noted_.push_back({picture.id(), width, height, grey, picture.painter()});
        return &*copy;
    }

    auto pixels = pixelsOf(picture);
    if (!pixels) pixels = share(picture.painter()(width, height));
    else if (pixels->width != width || pixels->height != height) pixels = share(resample(*pixels, width, height));
    make(*copy, grey ? share(stage::grey(*pixels)) : pixels);
    return copy->made() ? &*copy : nullptr;
}

bool Copies::paint()
{
    if (noted_.empty()) return false;
    constexpr std::size_t mostHelpers = 3, worthOne = 2;  // texts
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t i = next++; i < noted_.size(); i = next++) {
            Noted& each = noted_[i];
            each.pixels = each.painter(each.width, each.height);
            if (each.grey) each.pixels = stage::grey(each.pixels);
        }
    };
    {
        std::vector<std::future<void>> helpers;  // waited for at the end of their block; where none can be started it only takes longer
        while (helpers.size() < std::min(mostHelpers, noted_.size() / worthOne)) helpers.push_back(std::async(work));
        work();
    }
    for (Noted& each : std::exchange(noted_, {}))
        for (Copy& copy : kept_[each.picture].exact)
            if (copy.noted && copy.width == each.width && copy.height == each.height && copy.grey == each.grey) {
                copy.noted = false;
                if (!copy.made()) make(copy, share(std::move(each.pixels)));
            }
    return true;
}

Copies::Fit Copies::fit(const Picture& picture, double width, double height, bool grey)
{
    // Files are halved until the filter can do the rest. What is painted is painted anew once its size is too far off.
    int w = int(std::ceil(width)), h = int(std::ceil(height));
    std::vector<Copy>& copies = kept(picture).loose;
    if (!picture.painter()) {
        for (w = picture.across(), h = picture.down(); w > width * 1.5 && h > height * 1.5 && w > 1 && h > 1;) w = (w + 1) / 2, h = (h + 1) / 2;
    } else {
        const auto near =
            std::find_if(copies.begin(), copies.end(), [&](const Copy& c) { return c.grey == grey && c.width > w * 0.6 && c.width < w * 1.7; });
        if (near != copies.end()) w = near->width, h = near->height;
    }
    const auto copy = std::find_if(copies.begin(), copies.end(), [&](const Copy& c) { return c.width == w && c.height == h && c.grey == grey; });
    return {w, h, copy == copies.end() ? nullptr : &*copy};
}

bool Copies::lacks(const Picture& picture, double width, double height, bool grey)
{
    return !picture.painter() && !picture.held() && !fit(picture, width, height, grey).copy;
}

const Copy& Copies::loose(const Picture& picture, double width, double height, bool grey)
{
    auto [w, h, copy] = fit(picture, width, height, grey);
    if (!copy) {
        auto pixels = pixelsOf(picture);
        if (!pixels) pixels = share(picture.painter()(w, h));
        while (!picture.painter() && pixels->width > w) pixels = share(halved(*pixels));
        if (grey) pixels = share(stage::grey(*pixels));
        copy = &kept(picture).loose.emplace_back(Copy{w, h, grey});
        make(*copy, pixels);
        if (card_) picture.letGo();
    }
    copy->seen = frame_;
    return *copy;
}

void Copies::take(const Picture& picture, SDL_Texture* texture)
{
    if (!texture) return;
    renewed_ = true;
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    kept(picture).loose.push_back({.width = picture.across(), .height = picture.down(), .texture = texture, .seen = frame_});
    bytes_ += bytesOf(kept(picture).loose.back());
}

void Copies::drop(std::vector<Copy>& copies, long before)
{
    std::erase_if(copies, [&](const Copy& copy) {
        if (copy.seen >= before) return false;
        if (copy.texture) SDL_DestroyTexture(copy.texture);
        if (copy.made()) bytes_ -= bytesOf(copy);
        return true;
    });
}

void Copies::endFrame()
{
    ++frame_;
    painted_ = 0;
    read_.clear();
    if (frame_ % 4 != 0) return;
    for (auto& [id, kept] : kept_)
        if (kept.owner.gone()) drop(kept.exact, frame_ + 1), drop(kept.loose, frame_ + 1);
    if (frame_ % 32 != 0) return;
    // What somebody holds may come back. Over the limit it goes sooner, and then at once.
    const long patience = bytes_ <= bytesToKeep ? framesToKeep : bytes_ <= 2 * bytesToKeep ? 150 : 1;
    for (auto& [id, kept] : kept_) {
        long before = frame_ - patience;
        // Of what has no pixels left one texture stays, so that nothing is read anew while somebody plays.
        if (card_ && !kept.loose.empty() && !kept.picture->painter() && !kept.picture->held())
            before = std::min(before, std::ranges::max(kept.loose, {}, &Copy::seen).seen);
        drop(kept.exact, before);
        drop(kept.loose, before);
    }
    std::erase_if(kept_, [](const auto& entry) { return entry.second.exact.empty() && entry.second.loose.empty(); });
}

void Copies::clear()
{
    for (auto& [id, kept] : kept_) {
        drop(kept.exact, frame_ + 1);
        drop(kept.loose, frame_ + 1);
    }
    kept_.clear();
}

}  // namespace stage
