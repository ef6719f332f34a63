// For figures of windows: somebody rich in his city, and a clock.
#pragma once
#include <chrono>

#include "scenes/SceneManager.h"
#include "stage/draw/pictures.h"
#include "test_app.h"

template <class Work> double secondsOf(Work work)
{
    const auto begun = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begun).count();
}

struct City {
    City()
    {
        app.login("城里人", "rich");
        app.wait("MainView3");
        app.step(1);
    }
    void clear()
    {
        SceneManager::removeAllUI();
        app.step(0.2);
        app.app().pictures().dropUnused();
    }
    TestApp app;
};
