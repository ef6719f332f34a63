// Finds what a player would stumble over, before anybody opens the window.
#pragma once
#include "art/layout/folder.h"

namespace tool {

Problems lint(const Folder& folder, const std::string& name);

}  // namespace tool
