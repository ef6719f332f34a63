/*
 * Draws things once into a picture and shows that picture in later frames. Still and Pausing take
 * a tree at the size of the output, and again when the output changes; Resting, where there is no
 * graphics card, draws the children of content_ in memory at the density of the output. An empty
 * picture_ means that it has to be made.
 */
#include "stage/draw/still.h"

namespace stage {
namespace {

constexpr double widest = 4096;  // that every graphics card takes

}  // namespace

void Still::draw(Canvas& canvas, const Brush& brush)
{
    const Rect whole = canvas.outputInScene();
    if (!picture_ || output_ != canvas.output()) {
        output_ = canvas.output();
        picture_ = canvas.take([&canvas, content = content_] { drawTree(canvas, *content()); });
    }
    canvas.picture(*picture_, {0, 0, whole.width, whole.height}, whole, brush);
}

void Pausing::pause(bool paused)
{
    paused_ = paused;
    picture_ = nullptr;
}

void Pausing::draw(Canvas& canvas, const Brush& brush)
{
    if (!paused_) return;
    if (!picture_ || output_ != canvas.output()) {
        output_ = canvas.output();
        picture_ = canvas.take([this, &canvas] {
            // Off while the tree is drawn, or drawing this node would come back here and take
            // pictures without end.
            paused_ = false;
            drawTree(canvas, *this);
            paused_ = true;
        });
    }
    Brush flat = brush;
    // The picture covers the whole output, with this node's place already in it.
    flat.place = {};
    const Rect whole = canvas.outputInScene();
    canvas.picture(*picture_, {0, 0, whole.width, whole.height}, whole, flat);
}

Resting::Resting(Size size) : content_(addChild(std::make_shared<Node>()))
{
    setSize(size);
    content_->setSize(size);
}

Pixels Resting::drawn() const
{
    const Size box = size();
    const auto apart = openMemory(int(std::lround(box.width * density_)), int(std::lround(box.height * density_)));
    apart->begin(box);
    for (const auto& child : content_->children()) drawTree(*apart, *child);
    apart->end();
    return apart->read();
}

void Resting::draw(Canvas& canvas, const Brush& brush)
{
    if (onCard_ = canvas.card(); onCard_) return;
    const Size box = size();
    // Pixels for each point, limited so that the longer side stays within 4096: where the output
    // has 2, a box of 3000 gets 4096 / 3000, about 1.37.
    const double density = std::min(canvas.output().width / canvas.outputInScene().width, widest / std::max(box.width, box.height));
    if (!picture_ || density != density_) {
        // Set first, because drawn() reads it.
        density_ = density;
        picture_ = std::make_shared<const Picture>(std::make_shared<const Pixels>(drawn()), box, [this] { return drawn(); });
    }
    canvas.picture(*picture_, {0, 0, box.width, box.height}, {0, 0, box.width, box.height}, brush);
}

}  // namespace stage
