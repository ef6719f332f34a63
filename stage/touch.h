// Touches: who is asked, in which order, and who keeps them.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "stage/geometry.h"
#include "stage/lifetime.h"

namespace stage {

class Node;

struct Touch {
    static constexpr int wheel = -1;  // the id of a mouse's wheel, which begins and is cancelled at once
    static constexpr int key = -2;    // and that of a key which taps a button

    int id = 0;
    Vec2 start, now;  // in scene points
};

/// Whoever answers the beginning of a touch with yes hears of the rest of it.
struct TouchListener {
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    bool swallow = true;  // nobody further down hears of a claimed touch; may change at any time, also within `began`
    bool widget = false;  // is asked only for touches within its node's box, and gives way to a scrolling area around it
    bool asleep = false;  // is not asked
};

/// An area that takes a touch from the widgets inside once it has travelled far enough.
class Scroller {
public:
    virtual ~Scroller() = default;
    virtual bool wantsTouch(const Touch& touch) = 0;
    virtual TouchListener& scrolling() = 0;  // what the touch goes to then
    virtual bool roll(double way) = 0;       // by a mouse's wheel; no when there is nothing to scroll
};

class TouchDispatcher {
public:
    /// Before all widgets and nodes, lowest number first. Stays until the handle is given back or its owner is gone.
    void addFixed(int priority, std::shared_ptr<TouchListener> listener, Owner owner = {});
    void removeFixed(const TouchListener* listener);

    void begin(Node& scene, int id, Vec2 at);
    /// From a player's finger, in milliseconds. The second tap of a double tap reaches what the first one has hit, and nothing that has come to
    /// light there since: a question is not answered, and nothing is bought, before it is seen.
    void press(Node& scene, int id, Vec2 at, std::int64_t now);
    /// Whether the last one was such a second tap.
    bool again() const { return again_; }
    void move(int id, Vec2 at);
    void end(int id, Vec2 at);
    void cancelAll();
    /// A mouse's wheel moves what a finger there could scroll.
    void roll(Node& scene, Vec2 at, double way);

    /// Takes touches from holders that were hidden, switched off or taken off the stage meanwhile.
    void review();
    /// Who holds this touch (tests look here).
    std::vector<const Node*> holders(int id) const;

private:
    struct Fixed {
        int priority;
        std::shared_ptr<TouchListener> listener;
        Owner owner;
    };
    struct Holder {
        std::shared_ptr<TouchListener> listener;
        std::weak_ptr<Node> node;  // none for fixed ones
        bool fixed;
    };
    struct Held {
        Touch touch;
        std::vector<Holder> holders;
        std::vector<std::weak_ptr<Node>> scrollers;  // around the widget that claimed, innermost first
    };
    std::shared_ptr<Held> find(int id) const;  // nothing for a finger that is not down
    bool isFixed(const TouchListener* listener) const;
    bool reachable(const Holder& holder) const;
    void handOver(Held& held);
    void cancel(const std::shared_ptr<Held>& held);

    std::vector<Fixed> fixed_;
    std::vector<std::shared_ptr<Held>> held_;
    struct {
        std::int64_t time = 0;
        Vec2 place;
        std::weak_ptr<TouchListener> hit;
    } last_;  // press of a finger
    bool again_ = false;
};

}  // namespace stage
