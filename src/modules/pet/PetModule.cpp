#include "modules/pet/PetModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void PetModule::openPetView(Page page) { stage::log(page == Page::Props ? "PetView: props" : "PetView: treasures"); }
void PetModule::openPetInfoView(const protocol::PackItemPtr& treasure, HeroLineUpMainView::DATA_TYPE, CarriedActions)
{
    stage::log(fmt::format("PetInfoView: {}", treasure->itemId));
}
void PetModule::openPetSelectView(int carrySlot, std::function<void(const protocol::PackItemPtr&)>)
{
    stage::log(fmt::format("PetView: choose for slot {}", carrySlot));
}
