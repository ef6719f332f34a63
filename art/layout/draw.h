// Draws a layout, with samples in its lists, from the same numbers that the client gets.
#pragma once
#include <cairo.h>

#include "art/layout/folder.h"

namespace tool {

struct View {
    std::vector<std::string> show, hide;  // names of panels to switch on or off
    bool longest = false;                 // with the longest texts to expect
    std::vector<std::string> play;        // timelines to show, at this frame; none by default, as before their first play
    double frame = 1e9;
    double width = 960;  // of the screen, in points
};

void drawLayout(cairo_t* cr, const Folder& folder, const std::string& name, const View& view);

}  // namespace tool
