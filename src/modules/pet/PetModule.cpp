#include "modules/pet/PetModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void PetModule::openPetView(Page page) { stage::log(page == Page::Props ? "PetView: props" : "PetView: treasures"); }
void PetModule::openPetInfoView(const protocol::PackItemPtr& treasure, HeroLineUpMainView::DATA_TYPE)
{
    stage::log(fmt::format("PetInfoView: {}", treasure->itemId));
}
