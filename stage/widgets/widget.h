// What all widgets share: touches, the three switches, and copies of whole subtrees.
#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <string>

#include "stage/node.h"
#include "stage/touch.h"

namespace stage {

class Timelines;

enum class Phase { Began, Moved, Ended, Cancelled };  // Ended: released inside. Cancelled: released outside, or taken away

class Widget : public Node {
public:
    Widget();
    ~Widget() override;

    /// When a finger is released on it. A new handler replaces the old one, and from now on the widget takes touches.
    void onTap(std::function<void()> handler);
    /// The same for every phase.
    void onTouch(std::function<void(Widget& sender, Phase phase, const Touch& touch)> handler);

    // Three switches that do not change each other. Touches go through a widget that takes none, or is not enabled, to what
    // lies below; its children keep switches of their own.
    void setTouchable(bool touchable);
    bool touchable() const { return touchable_; }
    void setEnabled(bool enabled);
    bool enabled() const { return enabled_; }
    virtual void setBright(bool bright);  // the look only: the picture for "switched off", or the usual one in grey
    bool bright() const { return bright_; }

    /// Where nothing on a card takes a touch, it goes to what the card is for: the one box to tick that lies on it, or the button that its
    /// layout names, or else the one picture that answers.
    void setCard(bool card);

    /// The key that leads back, Escape on a keyboard, taps there.
    void setBack(bool back) { back_ = back; }
    bool back() const { return back_; }

    /// What lies below hears of its touches too.
    void setPassing(bool passing);
    bool passing() const { return !listener_->swallow; }

    void reset() override;

    /// Where its children hang: scrolling areas have an inner one.
    virtual Widget& content() { return *this; }

    /// The movements that its layout brings along, for this copy of it.
    Timelines& timelines();

    /// The layout file that it comes from, for messages.
    const std::string& file() const;

protected:
    /// A new widget of the same kind that looks the same, without children.
    virtual std::shared_ptr<Widget> twin() const;
    /// Makes a new one look like this one.
    template <class T> std::shared_ptr<T> like(std::shared_ptr<T> fresh) const
    {
        imprint(*fresh);
        return fresh;
    }
    virtual void pressed(bool) {}
    /// What it is on a card.
    enum class Heart { No, Picture, Choice };
    virtual Heart heart() const { return onTap_ || onTouch_ ? Heart::Picture : Heart::No; }
    /// A touch begins on it or on a widget inside.
    virtual void reached(const Touch&) {}
    /// A tap on it, before its handler is called, or on a widget inside, after that.
    virtual void tapped(Widget& /*widget*/, const Touch&) {}

private:
    friend class Builder;
    friend class Timelines;
    friend std::shared_ptr<Widget> copyWidget(const Widget& widget);
    friend std::vector<Node*> inFileOrder(const Node& node);
    struct Origin;  // what the layout said of it

    void imprint(Widget& fresh) const;
    bool takesTouches() const { return touchable_ && enabled_; }
    Widget* heartOfCard() const;
    void began(const Touch& touch);
    void touched(Phase phase, const Touch& touch);
    void released(const Touch& touch, const Widget* within);
    std::vector<Weak<Widget>> around();
    void wake();

    std::function<void()> onTap_;
    std::function<void(Widget&, Phase, const Touch&)> onTouch_;
    std::shared_ptr<TouchListener> listener_;
    std::shared_ptr<const Origin> origin_;
    std::unique_ptr<Timelines> timelines_;
    std::weak_ptr<Node> answering_;  // to the touch that it has
    bool touchable_ = false, enabled_ = true, bright_ = true, card_ = false, back_ = false;
};

std::shared_ptr<Widget> copyWidget(const Widget& widget);

/// The widget with everything below it: names, tags, look and timelines, but no handlers and no actions.
template <class T> std::shared_ptr<T> copy(const T& widget) { return std::static_pointer_cast<T>(copyWidget(widget)); }

/// Takes a widget out of its window, to hold it as a template for copies.
template <class T> std::shared_ptr<T> takeOut(T& widget)
{
    auto held = std::static_pointer_cast<T>(widget.shared_from_this());
    widget.removeFromParent();
    return held;
}

}  // namespace stage
