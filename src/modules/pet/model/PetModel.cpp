#include "modules/pet/model/PetModel.h"

#include "manager/PackageManager.h"
#include "protocol/game_model_const.h"
#include "stage/app.h"

void PetModel::updataPetVo(int entryId, const protocol::PackItemPtr& item)
{
    PackageManager& packs = PackageManager::getInstance();
    if (!packs.getPetPackVo()) return;
    packs.updateItem(protocol::GameModelConst::GridPackVo_PACK_TYPE_PET, entryId, item);
    stage::App::get().events().send(PET_DATA_UPDATA);
}
