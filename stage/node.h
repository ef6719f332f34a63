// A node of the scene: everything that is seen hangs in one tree of these.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/action.h"
#include "stage/canvas.h"
#include "stage/counted.h"
#include "stage/geometry.h"
#include "stage/lifetime.h"

namespace stage {

struct TouchListener;

enum class NodeEvent { Entered, EnteringFinished, LeavingFinished };

/// Made with std::make_shared. A parent holds its children; others may hold a node too, or ask a `Weak` whether it is still there.
/// Whatever leaves the tree lives to the end of the frame, so a window may close itself in its own button.
class Node : public std::enable_shared_from_this<Node> {
public:
    Node() = default;
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;
    virtual ~Node();

    // The tree. Children are drawn by z, equal ones in the order of their arrival.
    template <class T> std::shared_ptr<T> addChild(std::shared_ptr<T> child, int z = 0)
    {
        insert(child, z);
        return child;
    }
    void removeChild(Node& child);
    void removeFromParent();
    void removeAllChildren();
    Node* parent() const { return parent_; }
    const std::vector<std::shared_ptr<Node>>& children() const { return children_; }  // in drawing order
    bool childrenMoved() const { return childrenMoved_; }                             // some were raised, or lowered again
    Node* childByName(std::string_view name) const;                                   // direct children only
    Node* childByTag(int tag) const;
    bool isAncestorOf(const Node& node) const;
    void toFront();  // before its siblings of the same z

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int z() const { return z_; }
    void setZ(int z);
    /// Above 0 the node is drawn with its subtree after everything lower in the whole scene. Touches do not follow it.
    void setGlobalOrder(int order) { globalOrder_ = order; }
    int globalOrder() const { return globalOrder_; }

    // The place. Children count from the lower left corner of the parent's box.
    Vec2 position() const { return position_; }
    virtual void setPosition(Vec2 position) { position_ = position; }
    void setPosition(double x, double y) { setPosition({x, y}); }
    Vec2 anchor() const { return anchor_; }
    void setAnchor(Vec2 anchor) { anchor_ = anchor; }
    Size size() const { return size_; }
    virtual void setSize(Size size) { size_ = size; }
    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    void setScale(double scale) { scaleX_ = scaleY_ = scale; }
    void setScale(double x, double y) { scaleX_ = x, scaleY_ = y; }  // a negative one mirrors
    double rotation() const { return rotation_; }
    void setRotation(double degreesClockwise) { rotation_ = degreesClockwise; }
    double turn() const { return turn_; }
    void setTurn(double degrees) { turn_ = degrees; }  // about the upright axis: a card that shows its back past 90

    // The look
    bool visible() const { return visible_; }
    virtual void setVisible(bool visible) { visible_ = visible; }
    int opacity() const { return opacity_; }
    virtual void setOpacity(int opacity) { opacity_ = std::clamp(opacity, 0, 255); }
    void setOpacityReachesChildren(bool reaches) { opacityReachesChildren_ = reaches; }
    Color tint() const { return tint_; }
    virtual void setTint(Color tint) { tint_ = tint; }  // of the node's own drawing
    bool grey() const { return grey_; }
    virtual void setGrey(bool grey) { grey_ = grey; }
    void setAdditive(bool additive) { additive_ = additive; }
    void setClipping(bool clipping) { clipping_ = clipping; }  // content outside the box is neither drawn nor touched
    bool clipping() const { return clipping_; }
    /// Its children draw no farther beyond their boxes than these are wide and high: what is out of sight is passed over.
    void setNarrow(bool narrow) { narrow_ = narrow; }
    /// Back to how a new node is: place, look, actions and handlers, for figures and bars that are used again.
    virtual void reset();

    // Coordinates
    Transform placeInParent() const;
    Transform placeInScene() const;
    Vec2 toScene(Vec2 own) const { return placeInScene().apply(own); }
    Vec2 fromScene(Vec2 scene) const { return placeInScene().inverse().apply(scene); }
    Rect boxInScene() const { return placeInScene().box({0, 0, size().width, size().height}); }
    bool contains(Vec2 scene) const;  // within its box

    // Life
    bool onStage() const { return onStage_; }
    bool shown() const;  // on the stage, and neither it nor a parent is hidden
    void setHandler(std::function<void(NodeEvent)> handler) { handler_ = std::move(handler); }
    /// Ends it for good: leaves the parent, and its actions, listeners and timers end at once, also while others hold it.
    /// Harmless twice, and from inside its own callbacks.
    void dispose();
    bool disposed() const { return lifetime_.over(); }
    /// Holds itself until it is added to a parent or disposed: for windows that first load their pictures.
    void holdUntilAdded();
    const Lifetime& lifetime() const { return lifetime_; }

    // Actions: see action.h
    void run(const Action& action);
    void stopActions();
    bool acting() const;

    /// Asked for every touch of the screen, topmost drawn first; see touch.h.
    void addTouchListener(std::shared_ptr<TouchListener> listener);
    void removeTouchListener(const TouchListener* listener);
    const std::vector<std::shared_ptr<TouchListener>>& touchListeners() const { return touchListeners_; }

    /// Draws the node with its subtree; what has a higher global order than `order` waits in `later`.
    struct Later;
    void visit(Canvas& canvas, const Transform& parent, double opacity, int order, std::vector<Later>& later);

protected:
    /// That of its kind, to which `reset` goes back.
    void setUsualAnchor(Vec2 anchor) { anchor_ = usualAnchor_ = anchor; }
    virtual void draw(Canvas&, const Brush&) {}
    /// What hangs over the edge of a box that clips its content.
    virtual void drawOverEdge(Canvas&, const Brush&) {}
    /// Not while its own drawing stands for theirs.
    virtual bool drawsChildren() const { return true; }
    /// Lists lay out their rows here, just before sizes are read or drawn.
    virtual void arrange() {}
    virtual void onEnter() {}
    virtual void onLeave() {}
    /// What must end with the disposal already, not only when the last holder lets go.
    virtual void onDispose() {}

private:
    friend class App;
    friend void drawTree(Canvas& canvas, Node& root);
    void insert(const std::shared_ptr<Node>& child, int z);
    void enter();
    void leave();
    void endLife();
    void visitNow(Canvas& canvas, const Transform& place, double opacity, int order, std::vector<Later>& later);

    Node* parent_ = nullptr;
    std::vector<std::shared_ptr<Node>> children_;
    std::string name_;
    int tag_ = -1, z_ = 0, globalOrder_ = 0;
    Vec2 position_, anchor_, usualAnchor_;
    Size size_;
    double scaleX_ = 1, scaleY_ = 1, rotation_ = 0, turn_ = 0;
    int opacity_ = 255;
    Color tint_;
    bool visible_ = true, opacityReachesChildren_ = true, grey_ = false, additive_ = false, clipping_ = false, narrow_ = false,
         childrenMoved_ = false;
    bool onStage_ = false;
    std::function<void(NodeEvent)> handler_;
    std::vector<std::shared_ptr<TouchListener>> touchListeners_;
    Lifetime lifetime_;
    std::shared_ptr<Node> self_;
    [[no_unique_address]] Counted<Node> counted_;
};

/// Draws a whole scene, lower global orders first.
void drawTree(Canvas& canvas, Node& root);

/// A node that may be gone: reads as absent from the moment of its disposal.
template <class T> class Weak {
public:
    Weak() = default;
    Weak(const std::shared_ptr<T>& node) : node_(node) {}
    Weak(T* node) : node_(node ? std::static_pointer_cast<T>(node->shared_from_this()) : nullptr) {}
    std::shared_ptr<T> lock() const
    {
        auto node = node_.lock();
        return node && !node->disposed() ? node : nullptr;
    }
    explicit operator bool() const { return lock() != nullptr; }

private:
    std::weak_ptr<T> node_;
};

/// A plain colour over its box. Its children stay opaque while it fades.
class ColorLayer : public Node {
public:
    ColorLayer(Color color, int alpha, Size size);
    void setColor(Color color) { color_ = color; }

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    Color color_;
};

}  // namespace stage
