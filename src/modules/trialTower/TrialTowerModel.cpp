#include "modules/trialTower/TrialTowerModel.h"

#include "game/rules/Tower.h"
#include "stage/app.h"

using namespace rules::tower;

namespace {

constexpr std::int64_t second = 1000;

std::int64_t now() { return stage::App::get().clock().milliseconds(); }

}  // namespace

void TrialTowerModel::setInfoData(const protocol::TrialInfoVo& info)
{
    info_ = info;
    if (info.sweepStatus != 1) restedAt_ = info.currentFloor;
    recoverAt_ = now() + info.recoverCountDown;
    updateTime(info.countDown);
}

std::int64_t TrialTowerModel::recover()
{
    const bool sweeping = info_.sweepStatus == 1;  // which takes whatever comes back
    for (; recoverAt_ <= now() && info_.challengeTimes < mostAttempts; recoverAt_ += period)
        if (!sweeping) ++info_.challengeTimes;
    return info_.challengeTimes < mostAttempts ? recoverAt_ - now() : 0;
}

/// A further time stops a running clock: the next look at the tower starts it again.
void TrialTowerModel::updateTime(std::int64_t milliseconds)
{
    const bool running = clock_;
    removeSchedule();
    if (milliseconds <= 0 || running) return;
    info_.countDown = milliseconds;
    sweepEnd_ = now() + milliseconds;
    clock_ = stage::App::get().scheduler().every(
        1, [this] { tick(); }, life_);
}

void TrialTowerModel::removeSchedule()
{
    if (stage::App* app = stage::App::current(); app && clock_) app->scheduler().remove(std::exchange(clock_, 0));
    info_.countDown = 0;
}

void TrialTowerModel::tick()
{
    const auto floorsLeft = [](std::int64_t time) { return int((time - second) / period); };
    const std::int64_t before = std::exchange(info_.countDown, sweepEnd_ - now());
    if (info_.countDown < second) {
        removeSchedule();
        dispatchEvent(SWEEP_OVER);
    } else if (const int passed = floorsLeft(before) - floorsLeft(info_.countDown); passed > 0) {
        info_.currentFloor += passed;
        info_.challengeTimes = 0;
        dispatchEvent(UPDATA_FLOOR);
    }
    dispatchEvent(UPDATA_TIME, info_.countDown);
}

void TrialTowerModel::forget()
{
    removeSchedule();
    restedAt_ = 0;
    info_ = {.currentFloor = 1, .maxFloor = 1};
    isWin_ = isFloorWin_ = isFirst_ = false;
}
