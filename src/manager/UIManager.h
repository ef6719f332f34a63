#pragma once
#include <memory>
#include <string>

#include "stage/app.h"
#include "stage/layout/layouts.h"

/// Layouts by their paths: each file is read once and copied for every caller.
struct UIManager {
    static std::shared_ptr<stage::Widget> getUIByName(const std::string& path) { return stage::App::get().layouts().load(path); }
    static void clearPool() { stage::App::get().layouts().dropAll(); }
};
