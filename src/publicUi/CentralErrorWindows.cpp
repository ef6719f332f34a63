#include "publicUi/CentralErrorWindows.h"

#include <fmt/format.h>

#include "stage/log.h"

void NeedMoreGoldWindow::showWindow(int sn) { stage::log(fmt::format("NeedMoreGoldWindow: {}", sn)); }
void NeedMoreStaminaAndEnergyWindow::showWindow(int sn, int itemId) { stage::log(fmt::format("NeedMoreStaminaAndEnergyWindow: {} {}", sn, itemId)); }
void PackFullTipWindow::showWindow(int packType) { stage::log(fmt::format("PackFullTipWindow: {}", packType)); }
void FriendFullTipWindow::showWindow() { stage::log("FriendFullTipWindow"); }
void PackExpandWindow::showWindow(std::function<void()>, std::function<void()>, int slots, std::int64_t gold)
{
    stage::log(fmt::format("PackExpandWindow: {} slots for {}", slots, gold));
}
