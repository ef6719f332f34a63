/*
 * Keeps the raid data that the server sent and the player's choice in it. An overview is split
 * into two sorted lists, and an event tells the windows to draw them. The choice is held both as
 * an index and as an id: the id finds the treasure again when the order has changed, the index
 * stands in when it has gone. The truce is kept as a point in time, so what is left needs no
 * timer.
 */
#include "modules/snatch/model/SnatchModel.h"

#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "protocol/game_model_const.h"
#include "stage/app.h"

using Const = protocol::GameModelConst;
using protocol::SnatchDebrisVo;
using protocol::SnatchPetVo;

void SnatchModel::setPetDebrisData(const protocol::SnatchPetsVo& overview)
{
    pets_.clear();
    // A treasure that is not in the cache, or is of neither type, is left out of both lists.
    for (const SnatchPetVo& pet : overview.pets) {
        const auto row = DataCache::getPetData(pet.petDataId);
        if (row && row->type() == Const::ItemData_EQUIP_TYPE_PET_MOUNT) pets_[List::MOUNT_TYPE].push_back(pet);
        if (row && row->type() == Const::ItemData_EQUIP_TYPE_PET_SUMMON) pets_[List::SUMMON_TYPE].push_back(pet);
    }
    for (auto& [list, pets] : pets_) std::ranges::sort(pets, {}, &SnatchPetVo::descNumber);
    setAvoidWar(overview.noFightCd);
    dispatchEvent(UPDATE_PET_DEBRIS_DATA);
}

protocol::Optional<const SnatchPetVo&> SnatchModel::getPet()
{
    const Pets& pets = getDebrisData(listType_);
    if (pets.empty()) return {};
    // The id goes first and corrects the index. If id 7 was at index 2 and is now at 0, the index
    // becomes 0. If it has gone, the index stays, or returns to 0 when it lies beyond the end.
    const auto chosen = petId_ ? std::ranges::find(pets, *petId_, &SnatchPetVo::petDataId) : pets.end();
    if (chosen != pets.end()) listIndex_ = int(chosen - pets.begin());
    if (listIndex_ >= int(pets.size())) listIndex_ = 0;
    return pets[std::size_t(listIndex_)];
}

void SnatchModel::setListIndex(int index)
{
    listIndex_ = index;
    // The old id has to go first, or getPet would find the former treasure by it and undo the new
    // index.
    petId_.reset();
    if (const auto pet = getPet()) petId_ = pet->petDataId;
}

bool SnatchModel::isComplete(const SnatchPetVo& pet)
{
    // A treasure without any fragments counts as complete, too.
    return std::ranges::all_of(pet.debrisItems, [](const SnatchDebrisVo& fragment) { return fragment.count > 0; });
}

// Works on the open list and does nothing if the treasure is not in it. Counts of 2, 1, 1 become
// 1, 0, 0, so the treasure stays; from 1, 1, 1 all reach 0, and it goes unless it can be raided
// for.
void SnatchModel::updatePetGroup(int petDataId)
{
    Pets& pets = pets_[listType_];
    const auto pet = std::ranges::find(pets, petDataId, &SnatchPetVo::petDataId);
    if (pet == pets.end()) return;
    for (SnatchDebrisVo& fragment : pet->debrisItems) fragment.count = std::max(0, fragment.count - 1);
    const auto row = DataCache::getPetData(petDataId);
    const bool empty = std::ranges::all_of(pet->debrisItems, [](const SnatchDebrisVo& fragment) { return fragment.count == 0; });
    if (!row || row->pet().snatch || !empty) return;
    pets.erase(pet);
    setListIndex(0);
}

void SnatchModel::setAvoidWar(std::int64_t milliseconds) { truceEnd_ = stage::App::get().clock().milliseconds() + milliseconds; }

std::int64_t SnatchModel::getAvoidWar() const { return std::max<std::int64_t>(0, truceEnd_ - stage::App::get().clock().milliseconds()); }

SnatchModel::Rate SnatchModel::getSnatchRate(int rateType)
{
    const auto rate = [](const char* text, const char* ground) {
        return Rate{text, std::string("images/NewUi/BackGround/bg_biaoqian") + ground + ".png"};
    };
    switch (rateType) {
    case Const::SnatchPlayerVo_RATE_TYPE_LOW: return rate("低概率", "04");
    case Const::SnatchPlayerVo_RATE_TYPE_MIDDLE: return rate("较低概率", "05");
    case Const::SnatchPlayerVo_RATE_TYPE_HIGH: return rate("中等概率", "06");
    case Const::SnatchPlayerVo_RATE_TYPE_HIGHER: return rate("较高概率", "06a");
    case Const::SnatchPlayerVo_RATE_TYPE_HIGHEST: return rate("高概率", "07");
    // An unknown type gives an empty text and an empty picture.
    default: return {};
    }
}

void SnatchModel::forget()
{
    pets_.clear(), petId_.reset(), target_.reset(), targets_.reset();
    listType_ = List::SUMMON_TYPE;
    listIndex_ = 0, truceEnd_ = 0, fragment_ = 0;
}
