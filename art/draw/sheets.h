// Contact sheets: all pictures of a family side by side, to be judged by eye.
#pragma once
#include "art/draw/plan.h"

namespace art {

void drawSheets(const std::vector<Picture>& plan, const std::string& folder);

/// The city, the battle grounds and the login screen as players see them.
void drawScenes(const std::vector<Picture>& plan, const std::string& folder);

}  // namespace art
