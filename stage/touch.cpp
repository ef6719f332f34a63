#include "stage/touch.h"

#include <algorithm>
#include <utility>

#include "stage/log.h"
#include "stage/node.h"

namespace stage {
namespace {

struct Candidate {
    std::shared_ptr<Node> node;
    std::shared_ptr<TouchListener> listener;
};

/// Topmost drawn first: children before their parent, the last sibling first.
void gather(Node& node, Vec2 at, bool within, std::vector<Candidate>& found)
{
    if (!node.visible()) return;
    const bool inside = within && (!node.clipping() || node.contains(at));
    const auto& children = node.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) gather(**child, at, inside, found);
    for (const auto& listener : node.touchListeners())
        if (!listener->widget || (within && !listener->asleep && node.contains(at))) found.push_back({node.shared_from_this(), listener});
}

bool attached(Node& node, const TouchListener* listener)
{
    if (auto* scroller = dynamic_cast<Scroller*>(&node); scroller && &scroller->scrolling() == listener) return true;
    const auto& all = node.touchListeners();
    return std::any_of(all.begin(), all.end(), [&](const auto& each) { return each.get() == listener; });
}

bool asked(const std::function<bool(const Touch&)>& began, const Touch& touch)
{
    bool yes = false;
    if (began) guard([&] { yes = std::function(began)(touch); });
    return yes;
}

void tell(const std::function<void(const Touch&)>& phase, const Touch& touch)
{
    if (phase) guard(std::function(phase), touch);
}

}  // namespace

/// Removed listeners and disposed nodes hear nothing more: what they would call may be gone.
bool TouchDispatcher::reachable(const Holder& holder) const
{
    if (holder.fixed) return isFixed(holder.listener.get());
    const std::shared_ptr<Node> node = holder.node.lock();
    return node && !node->disposed() && attached(*node, holder.listener.get());
}

bool TouchDispatcher::isFixed(const TouchListener* listener) const
{
    return std::any_of(fixed_.begin(), fixed_.end(), [&](const Fixed& each) { return each.listener.get() == listener && !each.owner.gone(); });
}

void TouchDispatcher::addFixed(int priority, std::shared_ptr<TouchListener> listener, Owner owner)
{
    const auto behind = std::upper_bound(fixed_.begin(), fixed_.end(), priority, [](int own, const Fixed& other) { return own < other.priority; });
    fixed_.insert(behind, {priority, std::move(listener), std::move(owner)});
}

void TouchDispatcher::removeFixed(const TouchListener* listener)
{
    std::erase_if(fixed_, [&](const Fixed& each) { return each.listener.get() == listener; });
}

void TouchDispatcher::begin(Node& scene, int id, Vec2 at)
{
    if (find(id)) end(id, at);
    again_ = false;
    const auto held = std::make_shared<Held>(Held{{id, at, at}, {}, {}});
    std::erase_if(fixed_, [](const Fixed& each) { return each.owner.gone(); });
    std::vector<Candidate> candidates;
    gather(scene, at, true, candidates);
    held_.push_back(held);

    for (const Fixed& each : std::vector(fixed_)) {
        if (!isFixed(each.listener.get()) || each.listener->asleep || !asked(each.listener->began, held->touch)) continue;
        held->holders.push_back({each.listener, {}, true});
        if (each.listener->swallow) return;
    }
    for (const Candidate& each : candidates) {
        if (!each.node->shown() || !attached(*each.node, each.listener.get()) || each.listener->asleep) continue;
        if (!asked(each.listener->began, held->touch)) continue;
        held->holders.push_back({each.listener, each.node, false});
        if (each.listener->widget && held->scrollers.empty())
            for (Node* around = each.node.get(); around; around = around->parent())
                if (dynamic_cast<Scroller*>(around)) held->scrollers.push_back(around->weak_from_this());
        if (each.listener->swallow) return;
    }
}

void TouchDispatcher::press(Node& scene, int id, Vec2 at, std::int64_t now)
{
    constexpr std::int64_t doubleTap = 350;
    constexpr double fingertip = 40;
    const bool third = again_;  // counts again
    begin(scene, id, at);
    const auto held = find(id);
    if (!held || held->holders.empty() || held->holders.back().fixed) return;
    const std::weak_ptr<TouchListener> hit = held->holders.back().listener;
    const bool soon = now >= last_.time && now - last_.time < doubleTap && (at - last_.place).length() < fingertip;
    const bool other = hit.owner_before(last_.hit) || last_.hit.owner_before(hit);  // also when that is gone
    if (soon && other) return cancel(held);
    again_ = soon && !third;
    last_ = {now, at, hit};
}

/// The innermost area that wants the touch takes it from the widgets inside, and keeps it.
void TouchDispatcher::handOver(Held& held)
{
    for (const auto& weak : std::vector(held.scrollers)) {
        const std::shared_ptr<Node> node = weak.lock();
        auto* scroller = node && node->shown() ? dynamic_cast<Scroller*>(node.get()) : nullptr;
        if (!scroller || !scroller->wantsTouch(held.touch)) continue;
        held.scrollers.clear();
        last_ = {};  // no tap
        TouchListener& scrolling = scroller->scrolling();
        bool holds = false;
        for (const Holder& each : std::vector(held.holders)) {
            if (each.listener.get() == &scrolling) holds = true;
            else if (each.listener->widget) {
                std::erase_if(held.holders, [&](const Holder& now) { return now.listener == each.listener; });
                if (reachable(each)) tell(each.listener->cancelled, held.touch);
            }
        }
        if (!holds && asked(scrolling.began, held.touch)) held.holders.push_back({std::shared_ptr<TouchListener>(node, &scrolling), node, false});
        return;
    }
}

void TouchDispatcher::move(int id, Vec2 at)
{
    const auto held = find(id);
    if (!held) return;
    held->touch.now = at;
    handOver(*held);
    for (const Holder& each : std::vector(held->holders))
        if (reachable(each)) tell(each.listener->moved, held->touch);
}

void TouchDispatcher::end(int id, Vec2 at)
{
    review();
    const auto held = find(id);
    if (!held) return;
    std::erase(held_, held);
    held->touch.now = at;
    for (const Holder& each : held->holders)
        if (reachable(each)) tell(each.listener->ended, held->touch);
}

/// Whoever would take a touch there answers, so that nothing below a mask or a closed window moves.
void TouchDispatcher::roll(Node& scene, Vec2 at, double way)
{
    begin(scene, Touch::wheel, at);
    const auto held = find(Touch::wheel);
    cancel(held);
    for (const auto& weak : held->scrollers) {
        const std::shared_ptr<Node> node = weak.lock();
        if (auto* scroller = dynamic_cast<Scroller*>(node.get()); scroller && node->shown() && scroller->roll(way)) return;
    }
}

void TouchDispatcher::cancel(const std::shared_ptr<Held>& held)
{
    std::erase(held_, held);
    for (const Holder& each : held->holders)
        if (reachable(each)) tell(each.listener->cancelled, held->touch);
}

void TouchDispatcher::cancelAll()
{
    for (const auto& held : std::vector(held_)) cancel(held);
}

void TouchDispatcher::review()
{
    for (const auto& held : std::vector(held_))
        for (const Holder& each : std::vector(held->holders)) {
            if (each.fixed) continue;
            const std::shared_ptr<Node> node = each.node.lock();
            if (node && node->shown() && !each.listener->asleep) continue;
            std::erase_if(held->holders, [&](const Holder& now) { return now.listener == each.listener; });
            if (reachable(each)) tell(each.listener->cancelled, held->touch);
        }
}

std::shared_ptr<TouchDispatcher::Held> TouchDispatcher::find(int id) const
{
    const auto place = std::find_if(held_.begin(), held_.end(), [&](const auto& each) { return each->touch.id == id; });
    return place == held_.end() ? nullptr : *place;
}

std::vector<const Node*> TouchDispatcher::holders(int id) const
{
    std::vector<const Node*> nodes;
    if (const auto held = find(id))
        for (const Holder& each : held->holders) nodes.push_back(each.node.lock().get());
    return nodes;
}

}  // namespace stage
