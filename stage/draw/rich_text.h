// Texts, pictures and nodes in one flow of lines.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "stage/draw/text_style.h"
#include "stage/node.h"

namespace stage {

/// Its children are the pieces; nodes given to it may hold links. Anchored at its centre.
class RichText : public Node {
public:
    explicit RichText(double width = 0);  // 0 keeps one line

    void addText(const std::string& text, const TextStyle& style, int opacity = 255);
    void addPicture(const std::string& path);
    void addNode(std::shared_ptr<Node> node);
    void clear();

    void setWidth(double width);  // lines wrap there
    void setBox(Size box);        // the same, in a box of fixed height that the lines fill from its top
    void setLineGap(double gap);
    void setAlign(Align align);

protected:
    void arrange() override;

private:
    struct Piece {
        std::string text;  // of a text; else the node
        TextStyle style;
        int opacity = 255;
        std::shared_ptr<Node> node;
    };
    std::vector<Piece> pieces_;
    Size box_;
    double gap_ = 0;
    Align align_ = Align::Left;
};

}  // namespace stage
