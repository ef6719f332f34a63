// Pictures that never move, or seldom change, drawn as one.
#pragma once
#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// Shows a tree of nodes, which is made and drawn anew only when the display has changed. It fills the scene, and the tree has the scene's points.
class Still : public Node {
public:
    using Content = std::function<std::shared_ptr<Node>()>;
    explicit Still(Content content) : content_(std::move(content)) {}

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    const Content content_;
    PictureRef picture_;
    Size output_;
};

/// Fills the scene. While it pauses, it shows its children as they were when that began, or when they last changed; they live on.
class Pausing : public Node {
public:
    void pause(bool paused);
    void changed() { picture_ = nullptr; }

protected:
    void draw(Canvas& canvas, const Brush& brush) override;
    bool drawsChildren() const override { return !paused_; }

private:
    bool paused_ = false;
    PictureRef picture_;
    Size output_;
};

/// Draws the nodes in it as one picture until it is told that they have changed; a graphics card draws them one by one. They are on the stage, so
/// touches reach them. The lowest of them must cover the others: where nothing is drawn it is black.
class Resting : public Node {
public:
    explicit Resting(Size size);
    Node& content() { return *content_; }
    void changed() { picture_ = nullptr; }

protected:
    void draw(Canvas& canvas, const Brush& brush) override;
    bool drawsChildren() const override { return onCard_; }

private:
    Pixels drawn() const;

    const std::shared_ptr<Node> content_;
    bool onCard_ = false;
    PictureRef picture_;
    double density_ = 0;  // pixels for each point
};

}  // namespace stage
