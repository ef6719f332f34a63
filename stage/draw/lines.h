// Plain lines.
#pragma once
#include <vector>

#include "stage/node.h"

namespace stage {

class Lines : public Node {
public:
    /// `radius` is half its thickness.
    void add(Vec2 from, Vec2 to, double radius, Color color) { segments_.push_back({from, to, radius, color}); }
    void clear() { segments_.clear(); }

protected:
    void draw(Canvas& canvas, const Brush& brush) override
    {
        for (const Segment& each : segments_) canvas.segment(each.from, each.to, each.radius, each.color, brush);
    }

private:
    struct Segment {
        Vec2 from, to;
        double radius;
        Color color;
    };
    std::vector<Segment> segments_;
};

}  // namespace stage
