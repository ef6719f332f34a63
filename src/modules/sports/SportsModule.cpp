#include "modules/sports/SportsModule.h"

#include "manager/ModuleOpenManager.h"
#include "protocol/game_model_const.h"
#include "stage/log.h"

void SportsModule::openSports(Page page, std::int64_t)
{
    using protocol::GameModelConst;
    if (!ModuleOpenManager::isModuleOpen(GameModelConst::ModuleOpenData_ID_ATHLETICS))
        return ModuleOpenManager::showTip(GameModelConst::ModuleOpenData_ID_ATHLETICS);
    stage::log(page == Page::Exchange ? "SportsView: exchange" : "SportsView");
}
