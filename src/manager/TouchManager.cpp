#include "manager/TouchManager.h"

#include "scenes/SceneManager.h"

void TouchManager::addTouchNode(View& window, stage::Widget& frame, std::function<void()> closed)
{
    window.layout().setTouchable(false);
    const auto listener = std::make_shared<stage::TouchListener>();
    const stage::Rect box = frame.placeInParent().box({0, 0, frame.size().width, frame.size().height});
    listener->began = [box, parent = frame.parent()](const stage::Touch& touch) { return !box.contains(parent->fromScene(touch.start)); };
    listener->ended = [&window, closed = std::move(closed)](const stage::Touch&) {
        SceneManager::removeUI(window);
        if (closed) closed();
    };
    listener->swallow = false;
    frame.addTouchListener(listener);
}
