// Widgets that show a picture: images, panels and buttons. Each may carry words as well.
#pragma once
#include <optional>

#include "stage/draw/label.h"
#include "stage/draw/picture.h"
#include "stage/widgets/widget.h"

namespace stage {

/// Anchored at its centre, and as large as its picture, unless a size was set.
class Image : public Widget {
public:
    explicit Image(const std::string& picture = {});

    /// A file, or the name of a frame of a sheet in memory; an empty path shows nothing.
    void setPicture(const std::string& path);
    void setPicture(PictureRef picture);
    const PictureRef& picture() const { return picture_; }
    /// What its picture shows while the widget is not bright; without one that is the usual picture in grey.
    void setDullPicture(const std::string& path);
    /// Borders that keep their size when the picture stretches.
    void setSlices(const Slices& slices);
    void setSize(Size size) override;

    const std::string& text() const;
    void setText(const std::string& text);
    /// For the look of the words.
    Label& label();
    void setBright(bool bright) override;

protected:
    std::shared_ptr<Widget> twin() const override;
    void imprintLook(Image& fresh) const;
    void draw(Canvas& canvas, const Brush& brush) override;
    void drawPicture(Canvas& canvas, const PictureRef& picture, const Brush& brush);
    void drawWords(Canvas& canvas, const Brush& brush);

private:
    friend class Builder;
    void fitPicture();

    PictureRef picture_, dull_;
    Slices slices_;
    std::shared_ptr<Label> label_;
    Vec2 pad_;  // room between the edge and the words
    bool fixedSize_ = false;
};

/// Holds other widgets, anchored at its lower left corner.
class Panel : public Image {
public:
    explicit Panel(Size size = {});

    void setColor(Color color, int alpha = 255);

    enum class Line { None, Row, Column };
    /// Keeps its visible children in a line, centred across it, with a gap between. `None` leaves each where it is.
    void setLine(Line line, double gap);
    void setLine(Line line) { setLine(line, gap_); }  // with the gap of the layout

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;
    void arrange() override;

private:
    friend class Builder;
    std::optional<Color> color_;
    int alpha_ = 255;
    Line line_ = Line::None;
    double gap_ = 0;
};

/// Shrinks a little while a finger is on it.
class Button : public Image {
public:
    explicit Button(const std::string& picture = {});

    void setPressedPicture(const std::string& path);

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;
    void pressed(bool pressed) override;

private:
    PictureRef pressedPicture_;
    std::optional<Vec2> restScale_;  // while pressed
    Vec2 pressedScale_;
};

}  // namespace stage
