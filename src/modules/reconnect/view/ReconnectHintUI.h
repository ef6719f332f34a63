#pragma once
#include "scenes/View.h"

/// The connection is lost: try again, or back to the login view.
class ReconnectHintUI : public Window {
public:
    ReconnectHintUI();

private:
    void reconnect();
};
