#pragma once
#include "stage/puppets/figure.h"

/// The light about the section that is to be fought next: a ring on the ground, a beam and sparks before the point.
class FocusEffectView {
public:
    /// The ring lies on one layer of the map, the rest on another.
    FocusEffectView(stage::Node& map, int ringLayer, int lightLayer);
    void setPosition(stage::Vec2 ground, stage::Vec2 middle);
    void setVisible(bool visible);

private:
    const std::shared_ptr<stage::Figure> ring_, beam_, sparks_;
};
