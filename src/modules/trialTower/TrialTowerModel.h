// The trial tower as the server last told of it, with what the clock has changed since.
#pragma once
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/trial.h"
#include "stage/lifetime.h"
#include "stage/scheduler.h"

class TrialTowerModel : public Singleton<TrialTowerModel>, public PlayerState {
public:
    static constexpr Event<> SWEEP_OVER{"SWEEP_OVER"};
    static constexpr Event<> UPDATA_FLOOR{"UPDATA_FLOOR"};            // the sweep has passed a floor
    static constexpr Event<std::int64_t> UPDATA_TIME{"UPDATA_TIME"};  // ms until its end

    void setInfoData(const protocol::TrialInfoVo& info);
    const protocol::TrialInfoVo& getInfoData() const { return info_; }
    /// Adds the attempts that have come back since. In ms until the next one, 0 when none is missing.
    std::int64_t recover();
    /// A sweep is counted only while somebody looks; the server knows better anyway.
    void removeSchedule();

    /// The floor that was next before a sweep began; 0 when nobody looked then.
    int restedAt() const { return restedAt_; }

    // How the last fight in the tower went, until the tower has told it.
    void setIsWin(bool won) { isWin_ = won; }
    bool getIsWin() const { return isWin_; }
    /// Won, but the floor's condition was not met.
    void setIsFloorWin(bool won) { isFloorWin_ = won; }
    bool getIsFloorWin() const { return isFloorWin_; }
    /// The floor on show has not been passed before.
    void setIsFirst(bool first) { isFirst_ = first; }
    bool getIsFirst() const { return isFirst_; }

    void forget() override;

private:
    void updateTime(std::int64_t milliseconds);
    void tick();

    protocol::TrialInfoVo info_{.currentFloor = 1, .maxFloor = 1};
    std::int64_t recoverAt_ = 0, sweepEnd_ = 0;
    int restedAt_ = 0;
    stage::Scheduler::Id clock_ = 0;  // 0 while no sweep is counted
    bool isWin_ = false, isFloorWin_ = false, isFirst_ = false;
    stage::Lifetime life_;
};
