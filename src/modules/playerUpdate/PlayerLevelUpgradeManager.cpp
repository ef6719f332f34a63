#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"

#include "stage/log.h"

void PlayerLevelUpgradeManager::levelUpgrade() { stage::log("PlayerLevelUpgradeManager: levelUpgrade"); }
void PlayerLevelUpgradeManager::checkUpgradeView() {}
