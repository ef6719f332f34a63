#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"
#include "scenes/View.h"

/// One of three stocks of fragments in a row: with enough of them the player composes the whole thing, else he is told where to get more.
class DebrisItem : ViewPart {
public:
    /// `compound` makes it out of an entry of the pack; a tap on the picture leads to `inspect`, if there is any.
    DebrisItem(stage::Widget& cell, std::function<void(protocol::EntryId entryId)> compound, std::function<void(const ItemData&)> inspect)
        : ViewPart(cell), compound_(std::move(compound)), inspect_(std::move(inspect))
    {
    }
    void setData(const protocol::PackItemPtr& entry);

private:
    const std::function<void(protocol::EntryId)> compound_;
    const std::function<void(const ItemData&)> inspect_;
};
