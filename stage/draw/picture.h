// One picture: its size in points, and where its pixels come from.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "stage/draw/pixels.h"
#include "stage/geometry.h"
#include "stage/lifetime.h"

namespace stage {

/// Never changes once it is made. The copies that a canvas draws, the canvas keeps.
class Picture {
public:
    /// Draws it at any size in pixels, for what must be sharp at every size: texts.
    using Painter = std::function<Pixels(int width, int height)>;

    Picture() = default;  // an empty one: nothing to see, and of size 0
    /// It may have more pixels than points.
    Picture(std::shared_ptr<const Pixels> pixels, Size size);
    Picture(Painter painter, Size size);
    /// A part of another one, in its points from the upper left corner.
    Picture(std::shared_ptr<const Picture> sheet, const Rect& part);
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    bool empty() const { return id_ == 0; }
    Size size() const { return size_; }
    const std::shared_ptr<const Pixels>& pixels() const;
    const Painter& painter() const { return painter_; }
    std::optional<std::uint32_t> flat() const { return flat_; }  // its one pixel, if it is of one colour all over
    const std::shared_ptr<const Picture>& sheet() const { return sheet_; }
    Vec2 corner() const { return corner_; }   // in the sheet
    std::uint64_t id() const { return id_; }  // of no other picture during the run
    const Lifetime& lifetime() const { return lifetime_; }

private:
    mutable std::shared_ptr<const Pixels> pixels_;  // of a part: cut out when first asked for
    Painter painter_;
    std::optional<std::uint32_t> flat_;
    std::shared_ptr<const Picture> sheet_;
    Vec2 corner_;
    Size size_;
    std::uint64_t id_ = 0;
    Lifetime lifetime_;
};

using PictureRef = std::shared_ptr<const Picture>;

}  // namespace stage
