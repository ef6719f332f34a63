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

Picture::Picture(std::shared_ptr<const Pixels> pixels, Size size) : pixels_(std::move(pixels)), size_(size), id_(newId())
{
    const auto& data = pixels_->data;
    if (std::all_of(data.begin(), data.end(), [&](std::uint32_t pixel) { return pixel == data.front(); })) flat_ = data.front();
}

Picture::Picture(Painter painter, Size size) : painter_(std::move(painter)), size_(size), id_(newId()) {}

Picture::Picture(std::shared_ptr<const Picture> sheet, const Rect& part)
    : sheet_(std::move(sheet)), corner_{part.x, part.y}, size_{part.width, part.height}, id_(newId())
{
}

const std::shared_ptr<const Pixels>& Picture::pixels() const
{
    if (pixels_ || !sheet_) return pixels_;
    const Pixels& all = *sheet_->pixels();
    const double across = all.width / sheet_->size().width, down = all.height / sheet_->size().height;
    const int left = std::clamp(int(std::lround(corner_.x * across)), 0, all.width),
              top = std::clamp(int(std::lround(corner_.y * down)), 0, all.height);
    Pixels part(
        std::min(int(std::lround(size_.width * across)), all.width - left), std::min(int(std::lround(size_.height * down)), all.height - top));
    for (int y = 0; y < part.height; ++y) std::copy_n(all.row(top + y) + left, part.width, part.row(y));
    return pixels_ = std::make_shared<const Pixels>(std::move(part));
}

}  // namespace stage
