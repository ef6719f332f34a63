#pragma once
#include "game/data/DataCache.h"
#include "scenes/View.h"

/// A thing that the arena gives for prestige.
class ExchangeListItem : ViewPart {
public:
    ExchangeListItem(stage::Widget& row, const AthleticsExchangeData& goods);
    void updateData();

private:
    void choose();

    const AthleticsExchangeData& goods_;
};

/// The page of the prestige shop.
class ExchangeListView : ViewPart {
public:
    explicit ExchangeListView(stage::Widget& page);
    void setData();

private:
    stage::ListView& list_;
    std::vector<std::unique_ptr<ExchangeListItem>> rows_;
};
