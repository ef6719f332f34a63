// How managers and models announce changes: named events with typed arguments, delivered at once.
#pragma once
#include <any>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "stage/counted.h"
#include "stage/lifetime.h"
#include "stage/log.h"

/// Names are compared exactly, blanks included.
template <class... Args> struct Event {
    std::string_view name;
};

class EventDispatcher {
public:
    /// Identifies one binding; it is only kept to remove it.
    struct Handle {
        std::string_view event_id;
        int number = 0;
    };

    EventDispatcher() = default;
    EventDispatcher(const EventDispatcher&) = delete;
    EventDispatcher& operator=(const EventDispatcher&) = delete;

    /// With an owner the listener ends with it, and the handle may be forgotten.
    template <class... Args>
    Handle addEventListener(const Event<Args...>& event, std::type_identity_t<std::function<void(Args...)>> listener, stage::Owner owner = {})
    {
        if (event.name.empty()) throw std::invalid_argument("Try to bind to a nil event_id");
        dropGone();
        bound_.push_back(std::make_shared<Bound>(Bound{{event.name, ++last_}, std::move(listener), std::move(owner)}));
        return bound_.back()->handle;
    }

    void removeEventListener(const Handle& handle)
    {
        if (handle.event_id.empty()) throw std::invalid_argument("Try to unbind a nil event_id");
        std::erase_if(bound_, [&](const auto& each) {
            each->removed = each->removed || each->handle.number == handle.number;
            return each->removed;
        });
    }

    /// All listeners have run when this returns. They may come and go, and dispatch further events, while they are called.
    template <class... Args> void dispatchEvent(const Event<Args...>& event, std::type_identity_t<Args>... args)
    {
        if (event.name.empty()) throw std::invalid_argument("Try to call EventSystem:Fire() with a nil event_id");
        dropGone();
        for (const auto& each : std::vector(bound_))
            if (each->handle.event_id == event.name && !each->removed && !each->owner.gone())
                stage::guard(std::any_cast<const std::function<void(Args...)>&>(each->listener), args...);
    }

private:
    struct Bound {
        Handle handle;
        std::any listener;
        stage::Owner owner;
        bool removed = false;
        [[no_unique_address]] stage::Counted<EventDispatcher> counted{};
    };

    /// Also before somebody listens: windows come and go all day, and some managers hardly ever speak.
    void dropGone()
    {
        std::erase_if(bound_, [](const auto& each) { return each->owner.gone(); });
    }

    std::vector<std::shared_ptr<Bound>> bound_;
    int last_ = 0;
};
