#pragma once
#include "protocol/services/item.h"
#include "scenes/View.h"

/// One of three stocks of fragments in a row: with enough of them the player composes the hero, else he is told where to get more.
class HeroDebrisItem : ViewPart {
public:
    /// `compound` makes the hero out of an entry of the pack.
    HeroDebrisItem(stage::Widget& cell, std::function<void(int entryId)> compound) : ViewPart(cell), compound_(std::move(compound)) {}
    void setData(const protocol::PackItemPtr& entry);

private:
    const std::function<void(int)> compound_;
};
