#include "modules/site/SiteModule.h"

#include "manager/ModuleOpenManager.h"
#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"
#include "stage/log.h"

void SiteModule::openSiteView(bool afterVictory)
{
    const protocol::PlayerInfo* player = PlayerManager::getInstance().getPlayerInfo();
    const bool opened = player && player->siteOpen;  // for this player, whatever the level
    if (!opened && !ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_SITE)) return;
    stage::log(afterVictory ? "SiteView: after a victory" : "SiteView");
}
