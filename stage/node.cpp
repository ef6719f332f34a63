#include "stage/node.h"

#include "stage/app.h"
#include "stage/log.h"
#include "stage/touch.h"

namespace stage {
namespace {

std::vector<std::shared_ptr<Node>>::iterator find(std::vector<std::shared_ptr<Node>>& nodes, const Node& node)
{
    return std::find_if(nodes.begin(), nodes.end(), [&](const auto& each) { return each.get() == &node; });
}

/// As much room as the box takes is left around it for what hangs over.
bool nearTo(const Rect& clip, const Rect& box)
{
    const Rect around{box.x - box.width, box.y - box.height, 3 * box.width, 3 * box.height};
    const Rect seen = around.meet(clip);
    return seen.width > 0 && seen.height > 0;
}

}  // namespace

Node::~Node()
{
    for (const auto& child : children_) child->parent_ = nullptr;
}

void Node::insert(const std::shared_ptr<Node>& child, int z)
{
    if (child->parent_ == this) return;
    child->removeFromParent();
    if (child->disposed()) return;
    child->self_.reset();
    child->parent_ = this;
    child->z_ = z;
    const auto behind = std::upper_bound(children_.begin(), children_.end(), z, [](int own, const auto& other) { return own < other->z_; });
    children_.insert(behind, child);
    if (onStage_) child->enter();
}

void Node::removeChild(Node& child)
{
    if (child.parent_ == this) child.removeFromParent();
}

void Node::removeFromParent()
{
    if (!parent_) return;
    const auto place = find(parent_->children_, *this);
    const std::shared_ptr<Node> held = *place;
    if (App* app = App::current()) app->keep(held);
    parent_->children_.erase(place);
    parent_ = nullptr;
    if (onStage_) leave();
}

void Node::removeAllChildren()
{
    for (const auto& child : std::vector(children_)) removeChild(*child);
}

Node* Node::childByName(std::string_view name) const
{
    for (const auto& child : children_)
        if (child->name_ == name) return child.get();
    return nullptr;
}

Node* Node::childByTag(int tag) const
{
    for (const auto& child : children_)
        if (child->tag_ == tag) return child.get();
    return nullptr;
}

bool Node::isAncestorOf(const Node& node) const
{
    for (const Node* each = node.parent_; each; each = each->parent_)
        if (each == this) return true;
    return false;
}

void Node::setZ(int z)
{
    if (z == z_) return;
    z_ = z;
    toFront();
}

void Node::toFront()
{
    if (!parent_) return;
    parent_->childrenMoved_ = true;
    auto& siblings = parent_->children_;
    const auto own = find(siblings, *this);
    const std::shared_ptr<Node> held = *own;
    siblings.erase(own);
    siblings.insert(std::upper_bound(siblings.begin(), siblings.end(), z_, [](int z, const auto& other) { return z < other->z_; }), held);
}

void Node::reset()
{
    stopActions();
    touchListeners_.clear();
    handler_ = nullptr;
    position_ = {}, anchor_ = usualAnchor_;
    scaleX_ = scaleY_ = 1, rotation_ = turn_ = 0;
    opacity_ = 255, tint_ = {}, globalOrder_ = 0;
    visible_ = true, grey_ = additive_ = false;
}

Transform Node::placeInParent() const
{
    const Size box = size();
    const double angle = radians(-rotation_), cosine = std::cos(angle), sine = std::sin(angle);
    const double width = scaleX_ * (turn_ == 0 ? 1 : std::cos(radians(turn_)));
    Transform place{cosine * width, sine * width, -sine * scaleY_, cosine * scaleY_, position_.x, position_.y};
    const Vec2 corner = place.apply({-anchor_.x * box.width, -anchor_.y * box.height});
    place.tx = corner.x, place.ty = corner.y;
    return place;
}

Transform Node::placeInScene() const
{
    Transform place = placeInParent();
    for (const Node* each = parent_; each; each = each->parent_) place = each->placeInParent() * place;
    return place;
}

bool Node::contains(Vec2 scene) const
{
    const Transform place = placeInScene();
    if (std::abs(place.a * place.d - place.b * place.c) < 1e-9) return false;
    return Rect{0, 0, size().width, size().height}.contains(place.inverse().apply(scene));
}

bool Node::shown() const
{
    for (const Node* each = this; each; each = each->parent_)
        if (!each->visible_) return false;
    return onStage_;
}

void Node::enter()
{
    onStage_ = true;
    const std::shared_ptr<Node> held = shared_from_this();
    guard([&] { onEnter(); });
    for (const auto& child : std::vector(children_))
        if (child->parent_ == this && !child->onStage_ && onStage_) child->enter();
    if (onStage_ && handler_) guard(std::function(handler_), NodeEvent::Entered);
    if (onStage_ && handler_) guard(std::function(handler_), NodeEvent::EnteringFinished);
}

void Node::leave()
{
    onStage_ = false;
    const std::shared_ptr<Node> held = shared_from_this();
    stopActions();
    for (const auto& child : std::vector(children_))
        if (child->parent_ == this && child->onStage_) child->leave();
    guard([&] { onLeave(); });
    if (handler_) guard(std::function(handler_), NodeEvent::LeavingFinished);
}

void Node::holdUntilAdded()
{
    self_ = shared_from_this();
    App::get().expect(self_);
}

void Node::dispose()
{
    if (disposed()) return;
    const std::shared_ptr<Node> held = weak_from_this().lock();
    if (App* app = App::current(); app && held) app->keep(held);
    removeFromParent();
    endLife();
}

void Node::endLife()
{
    if (disposed()) return;
    guard([&] { onDispose(); });
    lifetime_.end();
    stopActions();
    self_.reset();
    handler_ = nullptr;
    touchListeners_.clear();
    for (const auto& child : std::vector(children_))
        if (child->parent_ == this) child->endLife();
}

void Node::run(const Action& action) { App::get().actions().run(*this, action); }

void Node::stopActions()
{
    if (App* app = App::current()) app->actions().stop(*this);
}

bool Node::acting() const { return App::get().actions().acting(*this); }

void Node::addTouchListener(std::shared_ptr<TouchListener> listener) { touchListeners_.push_back(std::move(listener)); }

void Node::removeTouchListener(const TouchListener* listener)
{
    std::erase_if(touchListeners_, [&](const auto& each) { return each.get() == listener; });
}

struct Node::Later {
    Node* node;
    Transform place;
    double opacity;
    Rect clip;
};

void Node::visit(Canvas& canvas, const Transform& parent, double opacity, int order, std::vector<Later>& later)
{
    if (!visible_) return;
    arrange();
    const Transform place = parent * placeInParent();
    if (globalOrder_ > order) later.push_back({this, place, opacity, canvas.clip()});
    else visitNow(canvas, place, opacity, order, later);
}

void Node::visitNow(Canvas& canvas, const Transform& place, double opacity, int order, std::vector<Later>& later)
{
    const double own = opacity * opacity_ / 255;
    if (clipping_) {
        const Rect shown = place.box({0, 0, size().width, size().height});
        if (const Rect rest = shown.meet(canvas.clip()); rest.width <= 0 || rest.height <= 0) return;
        canvas.pushClip(shown);
    }
    if (own > 0) draw(canvas, {place, own, tint_, grey_, additive_});
    const double passed = !drawsChildren() ? 0 : opacityReachesChildren_ ? own : opacity;
    // By number: a cell that a list makes just now may add windows, if only that of an error.
    for (std::size_t i = 0; passed > 0 && i < children_.size(); ++i) {
        Node& child = *children_[i];
        const Rect box{0, 0, child.size().width, child.size().height};
        if (!narrow_ || nearTo(canvas.clip(), (place * child.placeInParent()).box(box))) child.visit(canvas, place, passed, order, later);
    }
    if (!clipping_) return;
    canvas.popClip();
    if (own > 0) drawOverEdge(canvas, {place, own, tint_, grey_, additive_});
}

void drawTree(Canvas& canvas, Node& root)
{
    std::vector<Node::Later> later;
    root.visit(canvas, {}, 1, 0, later);
    while (!later.empty()) {
        const auto next =
            std::min_element(later.begin(), later.end(), [](const auto& a, const auto& b) { return a.node->globalOrder_ < b.node->globalOrder_; });
        const Node::Later one = *next;
        const auto place = later.erase(next);
        std::vector<Node::Later> inside;  // stands where it stood, so that equal orders keep that of the tree
        canvas.pushClip(one.clip);
        one.node->visitNow(canvas, one.place, one.opacity, one.node->globalOrder_, inside);
        canvas.popClip();
        later.insert(place, inside.begin(), inside.end());
    }
}

ColorLayer::ColorLayer(Color color, int alpha, Size size) : color_(color)
{
    setSize(size);
    setOpacity(alpha);
    setOpacityReachesChildren(false);
}

void ColorLayer::draw(Canvas& canvas, const Brush& brush) { canvas.fill({0, 0, size().width, size().height}, color_, brush); }

}  // namespace stage
