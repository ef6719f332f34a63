// Fingers on widgets.
#pragma once
#include "stage/widgets/widgets.h"
#include "tests/stage/stage_test.h"

class WidgetsTest : public StageTest {
protected:
    template <class T> std::shared_ptr<T> put(std::shared_ptr<T> widget, stage::Rect box)
    {
        scene->addChild(widget);
        widget->setAnchor({0, 0});
        widget->setPosition(box.x, box.y);
        widget->setSize({box.width, box.height});
        return widget;
    }
    void tap(stage::Vec2 at)
    {
        app.touches().begin(*scene, 1, at);
        app.touches().end(1, at);
    }
    /// Moves over `count` frames, and lets go at the end.
    void drag(stage::Vec2 from, stage::Vec2 to, int count = 10)
    {
        app.touches().begin(*scene, 1, from);
        for (int i = 1; i <= count; ++i) {
            app.touches().move(1, from + (to - from) * (double(i) / count));
            app.frame();
        }
        app.touches().end(1, to);
    }
    static std::shared_ptr<stage::Button> button(double width, double height)
    {
        const auto made = std::make_shared<stage::Button>();
        made->setSize({width, height});
        return made;
    }
};
