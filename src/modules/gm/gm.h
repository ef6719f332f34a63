#pragma once
#include <memory>

class View;

/// Where a game master types commands for the server. No button leads here.
struct gm {
    /// A new console each time; the caller adds it.
    static std::shared_ptr<View> getInstance();
};
