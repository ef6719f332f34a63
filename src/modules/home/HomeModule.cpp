#include "modules/home/HomeModule.h"

#include "manager/ModuleOpenManager.h"
#include "protocol/game_model_const.h"
#include "stage/log.h"

void HomeModule::openHomeView()
{
    if (ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_HOME)) stage::log("HomeView");
}
