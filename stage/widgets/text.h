// Words and numbers in a layout.
#pragma once
#include <cstdint>

#include "stage/draw/digits.h"
#include "stage/draw/label.h"
#include "stage/widgets/widget.h"

namespace stage {

/// In a layout it keeps to its box: a text that is too long shrinks, then wraps. Without a box it is as large as its words.
class Text : public Widget {
public:
    explicit Text(const std::string& text = {}, const TextStyle& style = {});

    const std::string& text() const { return label_->text(); }
    void setText(const std::string& text);
    void setNumber(std::int64_t number) { setText(std::to_string(number)); }
    void setColor(Color color);
    void setSize(Size box) override;  // a height of 0 takes what the text needs
    /// As large as its words from now on.
    void setFree();

    void setStyle(const TextStyle& style);
    const TextStyle& style() const { return label_->style(); }
    void setAlign(Align align, Rise rise = Rise::Middle);
    /// The width of what it shows, which its box may exceed.
    double textWidth() const { return label_->lines().width; }

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    friend class Builder;
    void fit();

    std::shared_ptr<Label> label_;
    Size box_;
    int lines_ = 0;
};

/// Numbers drawn from a picture of cells.
class DigitText : public Widget {
public:
    DigitText(const std::string& picture, Size cell, char first, const std::string& text = {});

    const std::string& text() const { return digits_->text(); }
    void setText(const std::string& text);
    void setNumber(std::int64_t number) { setText(std::to_string(number)); }

protected:
    std::shared_ptr<Widget> twin() const override;
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    std::string picture_;
    Size cell_;
    char first_;
    std::shared_ptr<Digits> digits_;
};

}  // namespace stage
