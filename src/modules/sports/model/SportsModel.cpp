#include "modules/sports/model/SportsModel.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/ArenaTables.h"
#include "stage/app.h"

using protocol::AthleticsExchangeRecordVo;
using protocol::AthleticsRivalVo;

void SportsModel::setSportsVo(protocol::AthleticsInfoVo record)
{
    record_ = std::move(record);
    std::ranges::sort(record_->athleticsRivals, {}, &AthleticsRivalVo::rank);
    settlementAt_ = stage::App::get().clock().milliseconds() + record_->countDown;
    dispatchEvent(SPORTS_INFO_UPDATE);
}

std::int64_t SportsModel::untilSettlement() const { return std::max<std::int64_t>(0, settlementAt_ - stage::App::get().clock().milliseconds()); }

int SportsModel::getPlayerRank(const protocol::Id& playerId, List list)
{
    if (!record_) return noRank;
    const auto& rivals = record_->athleticsRivals;
    const auto own = std::ranges::find(rivals, playerId, &AthleticsRivalVo::id);
    if (own == rivals.end()) return noRank;
    if (list == List::Follows) {
        constexpr int inSight = 10;
        const int count = int(rivals.size()), before = int(own - rivals.begin());
        percent_ = (count > inSight ? before + 1 : before) * 100 / count;
    }
    rank_ = own->rank;
    return own->rank;
}

void SportsModel::setListViewPercent(int position)
{
    if (position > 2 && record_ && !record_->athleticsRivals.empty()) percent_ = position * 100 / int(record_->athleticsRivals.size());
}

void SportsModel::setExchangeRecords(std::vector<AthleticsExchangeRecordVo> records)
{
    if (record_) record_->exchangeRecords = std::move(records);
}

SportsModel::Exchanges SportsModel::updateExchangeTimes(const AthleticsExchangeData& row) const
{
    int times = 0;
    if (record_) {
        const auto made = std::ranges::find(record_->exchangeRecords, row.id, &AthleticsExchangeRecordVo::recordId);
        if (made != record_->exchangeRecords.end()) times = made->times;
    }
    const int left = (row.dayLimitTimes ? row.dayLimitTimes : row.allLimitTimes) - times;
    return {fmt::format("{}可兑换{}次", row.dayLimitTimes ? "今日" : "总共", left), left};
}

void SportsModel::forget()
{
    record_.reset(), rank_.reset(), rival_.reset();
    settlementAt_ = 0, percent_ = 80, shownRank_ = 0;
}
