// A text as a node.
#pragma once
#include <string>
#include <vector>

#include "stage/draw/fonts.h"
#include "stage/node.h"

namespace stage {

/// Shows every text as it is. Whatever is set holds at once: `size` is right as soon as the call returns. Anchored at its centre.
class Label : public Node {
public:
    explicit Label(std::string text = {}, TextStyle style = {});

    const std::string& text() const { return text_; }
    void setText(std::string text);

    const TextStyle& style() const { return style_; }
    void setStyle(TextStyle style);
    void setFontSize(double size);
    void setColor(Color color);  // one colour from head to foot
    void setEdge(Color color, double width, int alpha = 255);

    /// The text keeps to this box: it wraps, or with `lines` 1 shrinks first if its style lets it. A height of 0 takes what the text needs.
    void setBox(Size box, int lines = 0);
    void setFree() { setBox({}); }  // as large as the text
    void setAlign(Align align, Rise rise = Rise::Middle);

    const TextLines& lines() const { return lines_; }
    /// The box of a line, in the label's own.
    Rect boxOf(std::size_t line) const;

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    void fit();
    Rect place(std::size_t line, double width) const;

    std::string text_;
    TextStyle style_;
    Size box_;
    int boxLines_ = 0;
    Align align_ = Align::Left;
    Rise rise_ = Rise::Middle;
    TextLines lines_;
    std::vector<Fonts::Line> drawn_;  // made when first seen
};

}  // namespace stage
