#pragma once
#include "modules/starStone/StarStoneModule.h"
#include "protocol/services/common.h"
#include "scenes/View.h"

/// A hero's place for a star stone, open from some level of the player on.
class StarStoneItem : ViewPart {
public:
    StarStoneItem(stage::Widget& slot, int place, StarStoneModule::Equip equip);
    /// Without a hero nobody wears anything here.
    void setData(const protocol::PackItemPtr& stone, const protocol::Id& playerHeroId);

private:
    void click();

    const int openLevel_;
    const StarStoneModule::Equip equip_;
    protocol::PackItemPtr stone_;
    protocol::Id playerHeroId_;
};
