#pragma once
#include "scenes/View.h"

/// Stands while the client tries to connect again.
class ReconnectUI : public Window {
public:
    ReconnectUI();
    void start();

private:
    void timer();
    void giveUp();

    int seconds_ = 0;
};
