// One picture: its size in points, and where its pixels come from.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "stage/geometry.h"

namespace stage {

/// Rows from the top, each pixel as 0xAARRGGBB, its colours not multiplied by its alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> data;
    bool opaque = false;
    std::uint32_t* row(int y) { return data.data() + std::size_t(y) * width; }
    const std::uint32_t* row(int y) const { return data.data() + std::size_t(y) * width; }
};

/// Never changes once it is made. What a canvas needs to draw it, the canvas keeps.
class Picture {
public:
    /// Draws itself at any size in pixels, for what must be sharp at every size: texts.
    using Painter = std::function<Pixels(int width, int height)>;

    Picture() = default;  // an empty one: nothing to see, and of size 0
    Picture(std::shared_ptr<const Pixels> pixels, Size size);
    Picture(Painter painter, Size size);

    bool empty() const { return !pixels_ && !painter_; }
    Size size() const { return size_; }  // in points; it may have more pixels than that
    const std::shared_ptr<const Pixels>& pixels() const { return pixels_; }
    const Painter& painter() const { return painter_; }
    std::uint64_t id() const { return id_; }  // never used again during the run

private:
    std::shared_ptr<const Pixels> pixels_;
    Painter painter_;
    Size size_;
    std::uint64_t id_ = 0;
};

using PictureRef = std::shared_ptr<const Picture>;

}  // namespace stage
