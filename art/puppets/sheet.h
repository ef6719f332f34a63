// A sheet: many small pictures packed onto one.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "art/paint.h"

namespace puppets {

/// On the sheet, in pixels from its upper left corner, with the joint from the upper left corner of the box.
struct Box {
    int x = 0, y = 0, width = 0, height = 0;
    double jointX = 0, jointY = 0;
};

class Sheet {
public:
    explicit Sheet(double density) : density_(density) {}
    /// `draw` paints around 0,0 and nothing farther than `reach` from it.
    void add(const std::string& name, const std::function<void(cairo_t*)>& draw, double reach);
    /// All of it on one canvas; after that the boxes hold.
    std::unique_ptr<art::Canvas> pack();
    const std::map<std::string, Box>& boxes() const { return boxes_; }

private:
    double density_;
    std::map<std::string, Box> boxes_;
    std::map<std::string, std::unique_ptr<art::Canvas>> canvases_;  // each as it was drawn, with all the room around it
    std::map<std::string, std::pair<int, int>> corners_;            // of what is not empty, there
};

}  // namespace puppets
