/*
 * Remembers a new level in one flag until a window has shown it; several levels gained before that
 * share one window.
 */
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"

#include "modules/playerUpdate/HeroFightUpgradeView.h"
#include "scenes/SceneManager.h"

void PlayerLevelUpgradeManager::levelUpgrade()
{
    getInstance().waiting_ = true;
    const bool busy = SceneManager::getUIByName("SportsView") || SceneManager::getUIByName("SnatchListView");
    if (SceneManager::getCurrentSceneName() == "MainView3" && !busy) checkUpgradeView();
}

void PlayerLevelUpgradeManager::checkUpgradeView(std::function<void()> closed)
{
    // The flag falls before the window opens, so a second call shows nothing.
    if (std::exchange(getInstance().waiting_, false)) HeroFightUpgradeView::show(std::move(closed));
}
