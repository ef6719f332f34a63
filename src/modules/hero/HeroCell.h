#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"
#include "scenes/View.h"

/// What all lists of heroes show of one: picture, name on the plate of his rarity, occupation and level.
class HeroCell : protected ViewPart {
protected:
    /// What these are called in the layout.
    struct Names {
        const char *picture, *name, *plate, *level;
    };
    HeroCell(stage::Widget& cell, const Names& names) : ViewPart(cell), names_(names) {}

    void show(const protocol::PlayerHeroVo& hero, const HeroData& row);

private:
    const Names names_;
};
