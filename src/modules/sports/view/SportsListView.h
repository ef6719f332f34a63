#pragma once
#include "modules/sports/model/SportsModel.h"
#include "protocol/services/athletics.h"
#include "publicUi/CountDown.h"
#include "scenes/View.h"

/// What every row says of somebody in the arena.
void showPlace(stage::Widget& row, const protocol::AthleticsRivalVo& entry);

using MultiDone = std::function<void(const protocol::AthleticsMultiResultVo&)>;

/// Somebody near the player's own place, to be challenged; or the player himself, with the time until he is paid for it.
class SportsListItem : ViewPart {
public:
    /// The position counts from 1.
    SportsListItem(stage::Widget& row, const protocol::AthleticsRivalVo& entry, int position, MultiDone done);

private:
    void showOwn();
    void showRival(const protocol::AthleticsRivalVo& entry, int position, MultiDone done);

    CountDown toSettlement_;
};

/// The page of the rivals.
class SportsListView : ViewPart {
public:
    SportsListView(stage::Widget& page, MultiDone done);

    void setData(const std::vector<protocol::AthleticsRivalVo>& entries);
    /// To the place that the model has stored; where that is the player's own, he is in sight whole.
    void refreshListView(SportsModel::List list);
    /// The guide finds the rivals only while they are in sight: the nearest one above is the one to challenge.
    void enterGuide();

private:
    const MultiDone done_;
    stage::ListView& list_;
    std::vector<std::unique_ptr<SportsListItem>> rows_;
    int own_ = -1;  // his row
};
