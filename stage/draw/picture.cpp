#include "stage/draw/picture.h"

#include <algorithm>

namespace stage {
namespace {

std::uint64_t newId()
{
    static std::uint64_t last = 0;
    return ++last;
}

}  // namespace

Picture::Picture(std::shared_ptr<const Pixels> pixels, Size size, Source source)
    : pixels_(std::move(pixels)), source_(std::move(source)), across_(pixels_->width), down_(pixels_->height), size_(size), id_(newId())
{
    look();
}

Picture::Picture(Source source, int across, int down, Size size)
    : source_(std::move(source)), fresh_(true), across_(across), down_(down), size_(size), id_(newId())
{
}

Picture::Picture(Painter painter, Size size) : painter_(std::move(painter)), size_(size), id_(newId()) {}

Picture::Picture(std::shared_ptr<const Picture> sheet, const Rect& part)
    : sheet_(std::move(sheet)), corner_{part.x, part.y}, size_{part.width, part.height}, id_(newId())
{
    const double dense = sheet_->across() / sheet_->size().width, high = sheet_->down() / sheet_->size().height;
    left_ = std::clamp(int(std::lround(part.x * dense)), 0, sheet_->across());
    top_ = std::clamp(int(std::lround(part.y * high)), 0, sheet_->down());
    across_ = std::min(int(std::lround(part.width * dense)), sheet_->across() - left_);
    down_ = std::min(int(std::lround(part.height * high)), sheet_->down() - top_);
}

std::shared_ptr<const Pixels> Picture::pixels() const
{
    if (pixels_ || painter_ || empty()) return pixels_;
    std::shared_ptr<const Pixels> pixels = again_.lock();
    if (!pixels) again_ = pixels = std::make_shared<const Pixels>(fetched());
    if (std::exchange(fresh_, false)) {
        pixels_ = pixels;
        look();
    }
    return pixels;
}

Pixels Picture::fetched() const
{
    if (!sheet_) {
        Pixels all = source_();
        if (all.width == across_ && all.height == down_) return all;
        Pixels none(across_, down_);  // the file is broken, or has been taken away
        std::ranges::fill(none.data, 0);
        return none;
    }
    const auto sheet = sheet_->pixels();
    Pixels part(across_, down_);
    for (int y = 0; y < down_; ++y) std::copy_n(sheet->row(top_ + y) + left_, across_, part.row(y));
    return part;
}

void Picture::look() const
{
    const auto& data = pixels_->data;
    if (std::all_of(data.begin(), data.end(), [&](std::uint32_t pixel) { return pixel == data.front(); })) flat_ = data.front();
}

std::optional<std::uint32_t> Picture::flat() const
{
    if (fresh_) pixels();
    return flat_;
}

void Picture::give(Pixels pixels) const
{
    if (!fresh_ || pixels.width != across_ || pixels.height != down_) return;
    fresh_ = false;
    pixels_ = std::make_shared<const Pixels>(std::move(pixels));
    look();
}

void Picture::letGo() const
{
    fresh_ = false;
    if (source_ && pixels_) again_ = std::exchange(pixels_, nullptr);
}

}  // namespace stage
