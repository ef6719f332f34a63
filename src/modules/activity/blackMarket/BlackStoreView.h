#pragma once
#include "protocol/services/decompose.h"
#include "publicUi/Cell.h"
#include "publicUi/CountDown.h"

/// Six goods for jade or gold. There are new ones every two hours, or when the player pays for that.
class BlackStoreView : public Cell {
public:
    BlackStoreView();

private:
    void show(const protocol::BlackMarketInfoVo& market);
    void showGoods(stage::Widget& row, const protocol::BlackMarketVo& goods);
    void showState(stage::Widget& row, const protocol::BlackMarketVo& goods);
    void showPurse();
    void startClock(std::int64_t milliseconds);
    void refresh();
    void buy(stage::Widget& row, const protocol::BlackMarketVo& goods);

    stage::ListView& list_;
    CountDown renewal_;
    int freeRefreshes_ = 0;
    int tokens_ = 0;  // when the note was written last
};
