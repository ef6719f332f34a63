#include "stage/widgets/widget.h"

#include <stdexcept>
#include <typeinfo>

#include "stage/layout/origin.h"
#include "stage/layout/timeline.h"
#include "stage/log.h"

namespace stage {

Widget::Widget() : listener_(std::make_shared<TouchListener>())
{
    listener_->widget = true;
    listener_->asleep = true;
}

Widget::~Widget() = default;

void Widget::onTap(std::function<void()> handler)
{
    onTap_ = std::move(handler);
    if (onTap_) setTouchable(true);
}

void Widget::onTouch(std::function<void(Widget&, Phase, const Touch&)> handler)
{
    onTouch_ = std::move(handler);
    if (onTouch_) setTouchable(true);
}

void Widget::setTouchable(bool touchable)
{
    touchable_ = touchable;
    wake();
}

void Widget::setEnabled(bool enabled)
{
    enabled_ = enabled;
    wake();
}

void Widget::setBright(bool bright) { bright_ = bright; }

void Widget::setPassing(bool passing) { listener_->swallow = !passing; }

void Widget::reset()
{
    Node::reset();
    onTap_ = nullptr, onTouch_ = nullptr;
    if (listener_->began) addTouchListener(listener_);
}

void Widget::setCard(bool card)
{
    card_ = card;
    wake();
}

void Widget::wake()
{
    listener_->asleep = !takesTouches() && !card_;
    if (listener_->asleep || listener_->began) return;
    const auto answering = [this] { return std::static_pointer_cast<Widget>(answering_.lock()); };
    listener_->began = [this](const Touch& touch) {
        Widget* widget = takesTouches() ? this : heartOfCard();
        if (!widget) return false;
        answering_ = widget->weak_from_this();
        widget->began(touch);
        return true;
    };
    listener_->moved = [answering](const Touch& touch) {
        if (const auto widget = answering()) widget->touched(Phase::Moved, touch);
    };
    listener_->ended = [this, answering](const Touch& touch) {
        if (const auto widget = answering()) widget->released(touch, this);
    };
    listener_->cancelled = [answering](const Touch& touch) {
        if (const auto widget = answering()) widget->released(touch, nullptr);
    };
    addTouchListener(listener_);
}

Widget* Widget::heartOfCard() const
{
    Widget* heart = nullptr;
    int equals = 0;
    const auto look = [&](const auto& again, const Node& node) -> void {
        for (const auto& child : node.children()) {
            if (!child->visible()) continue;
            auto* widget = dynamic_cast<Widget*>(child.get());
            if (widget && widget != this && widget->takesTouches() && widget->heart() != Heart::No && contains(widget->boxInScene().centre())) {
                if (!heart || widget->heart() > heart->heart()) heart = widget, equals = 0;
                else if (widget->heart() == heart->heart()) ++equals;
            }
            again(again, *child);
        }
    };
    if (parent()) look(look, *parent());  // what a layout puts on a card without a name lies beside it
    return equals ? nullptr : heart;
}

void Widget::began(const Touch& touch)
{
    pressed(true);
    for (const auto& each : around())
        if (const auto widget = each.lock()) widget->reached(touch);
    touched(Phase::Began, touch);
}

void Widget::touched(Phase phase, const Touch& touch)
{
    if (onTouch_ && !disposed()) guard(std::function(onTouch_), *this, phase, touch);  // a copy: the handler may replace itself
}

/// Itself and the widgets that it is in, from the inside out.
std::vector<Weak<Widget>> Widget::around()
{
    std::vector<Weak<Widget>> widgets;
    for (Node* each = this; each; each = each->parent())
        if (auto* widget = dynamic_cast<Widget*>(each)) widgets.push_back(widget);
    return widgets;
}

void Widget::released(const Touch& touch, const Widget* within)
{
    pressed(false);
    if (!within || !within->contains(touch.now)) return touched(Phase::Cancelled, touch);
    const auto widgets = around();  // as they are now: the handler may take this widget out of there
    tapped(*this, touch);
    touched(Phase::Ended, touch);
    if (onTap_ && !disposed()) guard(std::function(onTap_));
    for (std::size_t i = 1; i < widgets.size(); ++i)
        if (const auto widget = widgets[i].lock()) widget->tapped(*this, touch);
}

Timelines& Widget::timelines()
{
    if (!timelines_) timelines_ = std::make_unique<Timelines>(*this);
    return *timelines_;
}

const std::string& Widget::file() const
{
    static const std::string none;
    return origin_ ? *origin_->file : none;
}

std::shared_ptr<Widget> Widget::twin() const { return like(std::make_shared<Widget>()); }

void Widget::imprint(Widget& fresh) const
{
    fresh.setName(name());
    fresh.setTag(tag());
    fresh.setAnchor(anchor());
    fresh.Node::setSize(size());
    fresh.Node::setPosition(position());
    fresh.setScale(scaleX(), scaleY());
    fresh.setRotation(rotation());
    fresh.setTurn(turn());
    fresh.setGlobalOrder(globalOrder());
    fresh.setClipping(clipping());
    fresh.Node::setVisible(visible());
    fresh.Node::setOpacity(opacity());
    fresh.Node::setTint(tint());
    fresh.Node::setGrey(grey());
    fresh.origin_ = origin_;
    fresh.bright_ = bright_;
    fresh.enabled_ = enabled_;
    fresh.setPassing(passing());
    fresh.setTouchable(touchable_);
    fresh.setCard(card_);
    fresh.back_ = back_;
}

std::shared_ptr<Widget> copyWidget(const Widget& widget)
{
    const std::shared_ptr<Widget> fresh = widget.twin();
    const Widget& copy = *fresh;
    if (typeid(copy) != typeid(widget)) throw std::logic_error("\"" + widget.name() + "\" is of a kind that cannot be copied");
    for (const auto& child : const_cast<Widget&>(widget).content().children())
        if (const auto* inner = dynamic_cast<const Widget*>(child.get())) fresh->content().addChild(copyWidget(*inner), inner->z());
    return fresh;
}

}  // namespace stage
