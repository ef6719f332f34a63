#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"
#include "scenes/View.h"

/// What the rows of bags and pickers show of anything: picture, name on the plate of its rarity, stars, level, grade and the glow of a suit.
/// The widgets have the same names in all rows; what a row leaves out is not shown.
class ItemCell : protected ViewPart {
public:
    /// On the picture of a piece. Rarity 0 takes it away.
    static void showSuitGlow(stage::Widget& picture, int rarity);

protected:
    explicit ItemCell(stage::Widget& cell) : ViewPart(cell) {}

    void show(const ItemData& row, int level = 0);
    /// Of the pack; gives the row of the table.
    const ItemData& show(const protocol::PackItemVo& item);
    /// His occupation and advance, too.
    const ItemData& show(const protocol::PlayerHeroVo& hero);
};
