#pragma once
#include <optional>
#include <string>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/athletics.h"

/// What the server last told of the arena.
class SportsModel : public Singleton<SportsModel>, public PlayerState {
public:
    static constexpr Event<> SPORTS_INFO_UPDATE{"SPORTS_INFO_UPDATE"};
    static constexpr int noRank = 1'000'000'000;

    void setSportsVo(protocol::AthleticsInfoVo record);
    /// Nothing before the first answer.
    const protocol::Optional<protocol::AthleticsInfoVo>& getSportsVo() const { return record_; }
    std::int64_t untilSettlement() const;  // in ms, by the clock

    /// The place of a player in the list of rivals, `noRank` when he is not there. It may bring the list to his entry.
    enum class List { Stays, Follows };
    int getPlayerRank(const protocol::Id& playerId, List list = List::Stays);
    /// As it was found last.
    std::optional<int> getPlayerRank2() const { return rank_; }

    // Where the list of rivals is to be scrolled, in percent.
    int getListViewPercent() const { return percent_; }
    void setListViewPercent(int position);  // of the row from which the player starts a fight, from 1

    /// The place that the window showed last, 0 before that.
    int getPlayerCacheRank() const { return shownRank_; }
    void setPlayerCacheRank(int rank) { shownRank_ = rank; }

    /// The rival whom the player challenged last.
    const protocol::Optional<protocol::AthleticsRivalVo>& getSportPlayer() const { return rival_; }
    void setSportPlayer(protocol::AthleticsRivalVo rival) { rival_ = std::move(rival); }

    void setExchangeRecords(std::vector<protocol::AthleticsExchangeRecordVo> records);
    struct Exchanges {
        std::string text;
        int left = 0;
    };
    Exchanges updateExchangeTimes(const AthleticsExchangeData& row) const;

    void forget() override;

private:
    protocol::Optional<protocol::AthleticsInfoVo> record_;
    std::int64_t settlementAt_ = 0;
    std::optional<int> rank_;
    int percent_ = 80, shownRank_ = 0;
    protocol::Optional<protocol::AthleticsRivalVo> rival_;
};
