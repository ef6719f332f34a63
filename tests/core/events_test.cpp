/*
 * Checks that listeners can be removed, closed and called again in the middle of a dispatch, and
 * that none outlives the Lifetime it was added with.
 */
#include <gmock/gmock.h>

#include "stage/events.h"
#include "sys/eventSystem/event_dispatcher.h"

TEST(EventDispatcher, ListenersComeAndGoWhileTheyAreCalled)
{
    // The names differ by a leading blank alone and must stay two separate events.
    constexpr Event<int> changed{"CHANGED"}, withBlank{" CHANGED"};
    EventDispatcher events;
    std::vector<std::string> heard;
    auto window = std::make_unique<stage::Lifetime>();
    // Declared before the listener, which captures it by reference and removes itself through it.
    EventDispatcher::Handle once;
    once = events.addEventListener(changed, [&](int value) {
        heard.push_back("once " + std::to_string(value));
        events.removeEventListener(once);
        window.reset();
        events.dispatchEvent(withBlank, value + 1);
    });
    events.addEventListener(
        changed, [&](int) { heard.push_back("closed"); }, *window);
    events.addEventListener(changed, [&](int value) { heard.push_back("always " + std::to_string(value)); });
    events.addEventListener(withBlank, [&](int value) { heard.push_back("nested " + std::to_string(value)); });

    // The first listener removes itself, closes the window and sends 2 to the other event, so
    // "closed" is skipped within this same dispatch. The second dispatch finds just "always".
    events.dispatchEvent(changed, 1);
    events.dispatchEvent(changed, 5);
    EXPECT_THAT(heard, testing::ElementsAre("once 1", "nested 2", "always 1", "always 5"));
    // Removing a handle twice is accepted, while an empty handle throws.
    events.removeEventListener(once);
    EXPECT_THROW(events.removeEventListener({}), std::invalid_argument);
}

/// All day windows open and close, and what they listen to may never be told.
TEST(EventDispatcher, KeepsNoListenersOfClosedWindows)
{
    EventDispatcher manager;
    stage::NamedEvents line;
    const auto listeners = [] { return stage::Counted<EventDispatcher>::count() + stage::Counted<stage::NamedEvents::Listener>::count(); };
    const int before = listeners();
    for (int opened = 0; opened < 10; ++opened) {
        const stage::Lifetime window;
        manager.addEventListener(
            Event<>{"CHANGED"}, [] {}, window);
        line.listen(
            "CUT", [](const std::any&) {}, window);
        // A listener left over from the turn before would make this before + 3 or more.
        EXPECT_EQ(listeners(), before + 2);
    }
}
