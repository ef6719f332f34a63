#pragma once
#include "publicUi/Cell.h"

/// Something that members exchange their contribution for.
struct GuildGoods {
    int id, itemId, amount, price;
    int left;             // exchanges
    int levelNeeded = 0;  // of the inn, while it is lower
    bool isTreasure = false;
};

class GuildPropsListItem : public Cell {
public:
    /// `exchange` gets what was chosen.
    explicit GuildPropsListItem(std::function<void(const GuildGoods&)> exchange) : Cell("KeZhanLB"), exchange_(std::move(exchange)) {}
    void setItemData(const GuildGoods& goods);

private:
    const std::function<void(const GuildGoods&)> exchange_;
};
