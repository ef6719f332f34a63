// What gifts, fights and tasks give, shown as icons.
#pragma once
#include <vector>

#include "game/data/DataCache.h"
#include "protocol/services/common.h"
#include "stage/widgets/list_view.h"
#include "stage/widgets/scroll_view.h"

struct Rewards {
    using Items = std::vector<protocol::DropItemVo>;

    /// What a gift bag or a chest holds.
    static Items inBag(const PropsData& bag);
    /// Icons with count and name, side by side: each has its share of the row's width.
    static void fillRow(stage::Widget& row, const Items& items, int inRow);
    /// In rows, block under block from the top; a block may begin with a heading of its own.
    struct Block {
        std::shared_ptr<stage::Widget> heading;
        Items items;
    };
    static void fillScroll(stage::ScrollView& scroll, const std::vector<Block>& blocks, int inRow);
    /// A few, larger and in the middle: what a fight has brought is to be seen at once.
    static void showLarge(stage::ScrollView& scroll, const Items& items);
    /// One after the other in a list that runs sideways.
    static void append(stage::ListView& list, const Items& items);
};
