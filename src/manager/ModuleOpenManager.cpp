#include "manager/ModuleOpenManager.h"

#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"

bool ModuleOpenManager::isModuleOpen(int featureId)
{
    const auto feature = DataCache::getModuleOpenData(featureId);
    return feature && me::level() >= feature->openLevel;
}

void ModuleOpenManager::showTip(int featureId)
{
    if (const auto feature = DataCache::getModuleOpenData(featureId))
        ErrorMessageManager::showTip(fmt::format("{}级就会开放这个有趣的玩法哦！请加油升级吧！", feature->openLevel));
}

bool ModuleOpenManager::checkOpen(int featureId)
{
    if (isModuleOpen(featureId)) return true;
    showTip(featureId);
    return false;
}

int ModuleOpenManager::getOpenMOduleLevel(int featureId)
{
    const auto feature = DataCache::getModuleOpenData(featureId);
    return feature ? feature->openLevel : 1;
}
