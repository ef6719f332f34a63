// One picture: its size in points, and where its pixels come from.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "stage/counted.h"
#include "stage/draw/pixels.h"
#include "stage/geometry.h"
#include "stage/lifetime.h"

namespace stage {

/// Never changes once it is made. The copies that a canvas draws, the canvas keeps.
class Picture {
public:
    /// Draws it at any size in pixels, for what must be sharp at every size: texts.
    using Painter = std::function<Pixels(int width, int height)>;
    /// Gives the pixels, as often as they are needed.
    using Source = std::function<Pixels()>;

    Picture() = default;  // an empty one: nothing to see, and of size 0
    /// It may have more pixels than points. With a source they need not stay in memory.
    Picture(std::shared_ptr<const Pixels> pixels, Size size, Source source = {});
    /// So many pixels, which are fetched when they are first asked for.
    Picture(Source source, int across, int down, Size size);
    Picture(Painter painter, Size size);
    /// A part of another one, in its points from the upper left corner.
    Picture(std::shared_ptr<const Picture> sheet, const Rect& part);
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    bool empty() const { return id_ == 0; }
    Size size() const { return size_; }
    /// None of what is painted. Those that were let go come from their source each time: whoever needs them twice keeps them.
    std::shared_ptr<const Pixels> pixels() const;
    int across() const { return across_; }  // how many there are
    int down() const { return down_; }
    bool held() const { return pixels_ != nullptr; }
    bool fresh() const { return fresh_; }  // nobody has asked for its pixels yet
    void give(Pixels pixels) const;        // to a fresh one, from another thread than that which would wait for them
    /// They have been drawn, and may come back from their source.
    void letGo() const;
    const Painter& painter() const { return painter_; }
    std::optional<std::uint32_t> flat() const;  // its one pixel, if it is of one colour all over
    const std::shared_ptr<const Picture>& sheet() const { return sheet_; }
    Vec2 corner() const { return corner_; }   // in the sheet
    std::uint64_t id() const { return id_; }  // of no other picture during the run
    const Lifetime& lifetime() const { return lifetime_; }

private:
    Pixels fetched() const;
    void look() const;

    mutable std::shared_ptr<const Pixels> pixels_;
    mutable std::weak_ptr<const Pixels> again_;  // from the source, or cut out of the sheet, as long as somebody keeps them
    Source source_;
    Painter painter_;
    mutable std::optional<std::uint32_t> flat_;
    mutable bool fresh_ = false;
    std::shared_ptr<const Picture> sheet_;
    Vec2 corner_;
    int left_ = 0, top_ = 0, across_ = 0, down_ = 0;
    Size size_;
    std::uint64_t id_ = 0;
    Lifetime lifetime_;
    [[no_unique_address]] Counted<Picture> counted_;
};

using PictureRef = std::shared_ptr<const Picture>;

}  // namespace stage
