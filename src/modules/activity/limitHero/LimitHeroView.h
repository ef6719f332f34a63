#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/activite.h"
#include "publicUi/Cell.h"
#include "publicUi/CountDown.h"

/// The draw in which star heroes can be won: free ones, others for gold, and a ranking with prizes.
class LimitHeroView : public Cell {
public:
    LimitHeroView();

private:
    void updateUIData(const protocol::LimitHeroVo& draw);
    void showFreeDraws(const protocol::LimitHeroVo& draw);
    void showRanking(const protocol::LimitHeroVo& draw);
    void showPrizes(const TimeLimitHeroData& prizes);
    void showHeroes(const std::vector<int>& heroIds);
    void showHero(int page);
    void drawHero(bool forGold);

    stage::PageView& pages_;
    stage::ListView& ranking_;
    CountDown end_, free_;
    std::vector<int> heroes_;
};
