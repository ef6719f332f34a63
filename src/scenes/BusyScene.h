#pragma once
#include <memory>

#include "libs/Singleton.h"
#include "stage/node.h"
#include "stage/touch.h"

/// A dark veil with a turning figure while the client waits for the server. No touch gets past it.
class BusyScene : public Singleton<BusyScene> {
public:
    BusyScene();
    /// It stands at least until the last copy of this has gone.
    static std::shared_ptr<void> hold();
    static void show();
    static void hide();
    static bool shown();

private:
    void refresh();

    bool asked_ = false;  // by show
    std::weak_ptr<void> held_;
    std::shared_ptr<stage::ColorLayer> veil_;
    std::shared_ptr<stage::TouchListener> block_;
};
