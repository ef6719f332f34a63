#pragma once
#include <functional>

#include "game/data/DataCache.h"
#include "scenes/View.h"

/// The big picture of one hero. A swipe on it, or one of the two arrows, leads to his neighbour: -1 for the one before, 1 for the next.
class FeastHeroView : ViewPart {
public:
    FeastHeroView(stage::Widget& window, std::function<bool(int way)> hasNeighbour, std::function<void(int way)> step);

    void refresh(Found<HeroData> hero);
    /// Where the picture rests, in the scene.
    stage::Vec2 centre() const { return picture_.parent()->toScene(restingPlace_); }

private:
    void slide(int way);

    const std::function<bool(int)> hasNeighbour_;
    const std::function<void(int)> step_;
    stage::Image& picture_;
    const stage::Vec2 restingPlace_;
    bool sliding_ = false;
};
