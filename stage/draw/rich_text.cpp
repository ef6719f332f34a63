/*
 * Breaks texts and nodes into lines and draws the texts. Whatever changes the content, box, gap or
 * alignment ends in flow(): lines() measures and breaks, then flow() sets the size, places the
 * nodes, which are children, and leaves the text parts in parts_ for draw(). Those parts point
 * into pieces_, so pieces may only go if flow() follows before the next drawing.
 */
#include "stage/draw/rich_text.h"

#include <utility>

#include "stage/app.h"
#include "stage/draw/sprite.h"
#include "stage/draw/wrap.h"

namespace stage {
namespace {

// A mirrored node, with a scale below 0, takes as much room as an upright one.
Size sizeOf(const Node& node) { return {node.size().width * std::abs(node.scaleX()), node.size().height * std::abs(node.scaleY())}; }

}  // namespace

RichText::RichText(double width) : box_{width, 0}
{
    setUsualAnchor({0.5, 0.5});
    setPassing(true);
}

void RichText::addText(const std::string& text, const TextStyle& style, int opacity)
{
    pieces_.push_back(std::make_unique<Piece>(Piece{text, style, opacity, nullptr}));
    flow();
}

void RichText::addPicture(const std::string& path) { addNode(std::make_shared<Sprite>(path)); }

void RichText::addNode(std::shared_ptr<Node> node)
{
    addChild(node);
    pieces_.push_back(std::make_unique<Piece>(Piece{{}, {}, 255, std::move(node)}));
    flow();
}

void RichText::clear()
{
    for (const auto& piece : pieces_)
        if (piece->node) removeChild(*piece->node);
    pieces_.clear();
    flow();
}

void RichText::setBox(Size box)
{
    box_ = box;
    flow();
}

void RichText::setLineGap(double gap)
{
    gap_ = gap;
    flow();
}

void RichText::setAlign(Align align)
{
    align_ = align;
    flow();
}

std::vector<RichText::Line> RichText::lines() const
{
    const Fonts& fonts = App::get().fonts();
    const double room = box_.width > 0 ? box_.width : 1e9;
    std::vector<Line> lines(1);
    const auto add = [&](const Piece& piece, std::string text, double width, double height) {
        Line& line = lines.back();
        line.parts.push_back({&piece, std::move(text), line.width, width});
        line.width += width;
        line.height = std::max(line.height, height);
    };
    for (const auto& piece : pieces_) {
        if (piece->node) {
            const Size size = sizeOf(*piece->node);
            // A node wider than the box still goes into an empty line. With 300 of room and 280
            // used, one of 20.4 stays and one of 30 moves on.
            if (lines.back().width > 0 && lines.back().width + size.width > room + 0.5) lines.emplace_back();
            add(*piece, {}, size.width, size.height);
            continue;
        }
        const std::function widthOf = [&](std::string_view text) { return fonts.width(text, piece->style.font, piece->style.size); };
        bool first = true;
        // wrap() is told how much of the line is taken: its first text continues that line, and
        // each later one starts a new line.
        for (const std::string& text : wrap(piece->text, room, widthOf, lines.back().width)) {
            if (!std::exchange(first, false)) lines.emplace_back();
            add(*piece, text, widthOf(text), lineHeight(piece->style.size));
            lines.back().fontSize = std::max(lines.back().fontSize, piece->style.size);
        }
    }
    return lines;
}

void RichText::flow()
{
    std::vector<Line> lines = this->lines();
    lineCount_ = int(lines.size());
    // One gap less than there are lines: three of 20 with a gap of 5 make -5 + 3 * 25 = 70.
    Size all{box_.width, -gap_};
    for (const Line& line : lines) all = {std::max(all.width, line.width), all.height + line.height + gap_};
    if (box_.width > 0) all.width = box_.width;
    if (box_.height > 0) all.height = box_.height;
    setSize(all);

    parts_.clear();
    double top = all.height;
    for (Line& line : lines) {
        const double room = all.width - line.width, left = align_ == Align::Left ? 0 : align_ == Align::Centre ? room / 2 : room;
        for (Part& part : line.parts) {
            part.middle = {left + part.x, top - line.height / 2};
            if (Node* node = part.piece->node.get()) {
                const Size size = sizeOf(*node);
                // Puts the anchor where it belongs within the node's room: with an anchor of 0, 0
                // a node 20 high gets the left edge, 10 below the middle of the line.
                node->setPosition(part.middle + Vec2{node->anchor().x * size.width, (node->anchor().y - 0.5) * size.height});
            } else {
                // Beside letters of 30, those of 20 go down by 3.6.
                part.middle.y -= 0.36 * (line.fontSize - part.piece->style.size);  // letters of all sizes stand on one line
                parts_.push_back(std::move(part));
            }
        }
        top -= line.height + gap_;
    }
}

void RichText::draw(Canvas& canvas, const Brush& brush)
{
    for (Part& part : parts_) {
        if (part.width <= 0) continue;
        // Made once and kept with the part until flow() replaces it.
        if (!part.drawn.picture) part.drawn = App::get().fonts().line(part.text, part.piece->style, part.piece->style.size);
        Brush own = brush;
        own.opacity *= part.piece->opacity / 255.0;
        part.drawn.draw(canvas, part.middle, own);
    }
}

}  // namespace stage
