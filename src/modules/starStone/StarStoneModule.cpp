#include "modules/starStone/StarStoneModule.h"

#include "manager/ModuleOpenManager.h"
#include "protocol/game_model_const.h"
#include "stage/log.h"

void StarStoneModule::openWarSoulView()
{
    if (ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_STAR_STONE)) stage::log("StarStoneView");
}
