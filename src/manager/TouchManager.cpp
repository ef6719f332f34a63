#include "manager/TouchManager.h"

#include "scenes/SceneManager.h"

void TouchManager::addTouchNode(View& window, stage::Widget& frame)
{
    window.layout().setTouchable(false);
    const auto listener = std::make_shared<stage::TouchListener>();
    listener->began = [box = frame.boxInScene()](const stage::Touch& touch) { return !box.contains(touch.start); };
    listener->ended = [&window](const stage::Touch&) { SceneManager::removeUI(window); };
    listener->swallow = false;
    frame.addTouchListener(listener);
}
