// Strips: a finished figure as the client shows it, frame by frame, to be judged by eye.
#pragma once
#include <string>
#include <vector>

namespace puppets {

/// One row for each movement. A figure is its path without an ending, with ":movement" if it is about one alone, or "+path" for a figure or a PNG
/// behind it; `step` frames lie between two pictures.
void drawStrip(const std::vector<std::string>& figures, int step, const std::string& file);

}  // namespace puppets
