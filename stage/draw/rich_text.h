// Texts, pictures and nodes in one flow of lines.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "stage/draw/fonts.h"
#include "stage/widgets/widget.h"

namespace stage {

/// Whatever is set holds at once: `size` is right as soon as the call returns. Anchored at its centre.
class RichText : public Widget {
public:
    explicit RichText(double width = 0);  // lines wrap there; 0 keeps one line

    void addText(const std::string& text, const TextStyle& style, int opacity = 255);
    void addPicture(const std::string& path);
    void addNode(std::shared_ptr<Node> node);
    void clear();

    /// The lines fill the box from its top, and may run over it. A height of 0 takes what they need.
    void setBox(Size box);
    void setLineGap(double gap);
    void setAlign(Align align);
    int lineCount() const { return lineCount_; }

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    struct Piece {
        std::string text;
        TextStyle style;
        int opacity = 255;
        std::shared_ptr<Node> node;  // in place of a text
    };
    /// What stands in one line: a part of a text, or a node.
    struct Part {
        const Piece* piece;
        std::string text;
        double x, width;
        Vec2 middle = {};        // of its left edge, once the line is placed
        Fonts::Line drawn = {};  // made when first seen
    };
    struct Line {
        std::vector<Part> parts;
        double width = 0, height = 0, fontSize = 0;
    };
    std::vector<Line> lines() const;
    void flow();

    std::vector<std::unique_ptr<Piece>> pieces_;
    std::vector<Part> parts_;
    Size box_;
    double gap_ = 0;
    int lineCount_ = 1;
    Align align_ = Align::Left;
};

}  // namespace stage
