// A picture in a layout, with words on it where the layout says so.
#pragma once
#include <memory>
#include <optional>

#include "stage/draw/picture.h"
#include "stage/widgets/widget.h"
#include "stage/widgets/words.h"

namespace stage {

/// A paper or a lacquer: its colours at its upper edge and at its foot, and the line around it, which lies inside the picture's edges.
struct Ground {
    Color upper, lower, line;
    double fromTop = 0, fromFoot = 0;
};

/// Anchored at its centre, and as large as its picture, unless a size was set.
class Image : public Widget {
public:
    explicit Image(const std::string& picture = {});

    /// A file, or the name of a frame of a sheet in memory; an empty path shows nothing. Where a layout has words in place of a
    /// picture, they go.
    void setPicture(const std::string& path);
    void setPicture(PictureRef picture);
    const PictureRef& picture() const { return picture_; }
    /// For while it is not bright; without one the usual picture turns grey.
    void setDullPicture(const std::string& path);
    /// Of a paper or a lacquer that the layout puts under others.
    const std::optional<Ground>& ground() const { return ground_; }
    /// Borders that keep their size when the picture stretches.
    void setSlices(const Slices& slices);
    void setSize(Size size) override;
    void setBright(bool bright) override;

    const std::string& text() const;
    void setText(const std::string& text);
    bool textLeaves() const { return words_ && words_->label.lines().leaves; }  // runs over its box

protected:
    std::shared_ptr<Widget> twin() const override;
    void imprintLook(Image& fresh) const;
    void draw(Canvas& canvas, const Brush& brush) override;
    /// As the brush says, or grey where it is not bright and has no picture for that.
    Brush dulled(Brush brush) const;
    void drawPicture(Canvas& canvas, const PictureRef& picture, const Rect& box, const Brush& brush);
    void drawWords(Canvas& canvas, const Brush& brush);
    virtual bool speaks() { return true; }  // whether its words are seen now
    Words& words();
    /// The picture is not there, or stretches only as a whole.
    bool whole() const { return slices_.left + slices_.right + slices_.top + slices_.bottom == 0; }

private:
    friend class Builder;

    PictureRef picture_, dull_, idle_;    // the last one lies below words that tell of something empty
    std::optional<TextStyle> dullStyle_;  // of the words while it is not bright, and of a bright one meanwhile
    Slices slices_;
    std::optional<Ground> ground_;
    std::unique_ptr<Words> words_;
    bool fixedSize_ = false, stoodIn_ = false;  // the words stand in for a picture
};

}  // namespace stage
