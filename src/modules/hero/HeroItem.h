#pragma once
#include "modules/hero/HeroCell.h"

/// One of three heroes in a row of the hero list. A tap on his picture opens his card.
class HeroItem : HeroCell {
public:
    explicit HeroItem(stage::Widget& cell);
    void setData(const protocol::PlayerHeroPtr& hero);

private:
    const std::shared_ptr<stage::Image> newMark_;
    const stage::Vec2 arrowPlace_;
};
