// A picture as a node.
#pragma once
#include <optional>
#include <string>

#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// As large as its picture, and anchored at its centre.
class Sprite : public Node {
public:
    Sprite();
    explicit Sprite(const std::string& path);  // of a file, or the name of a frame of a sheet in memory
    explicit Sprite(PictureRef picture);

    void setPicture(const std::string& path);
    void setPicture(PictureRef picture);
    const PictureRef& picture() const { return picture_; }

    /// Shows a part only, in points from the picture's upper left corner; the sprite becomes as large as that part.
    void setCut(std::optional<Rect> cut);

    void reset() override;

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    PictureRef picture_;
    Rect cut_;
};

}  // namespace stage
