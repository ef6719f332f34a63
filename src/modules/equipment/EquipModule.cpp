/*
 * Logs which equipment window was asked for, and for a single piece also its item id.
 */
#include "modules/equipment/EquipModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void EquipModule::showEquipView() { stage::log("EquipmentView"); }
void EquipModule::showEquipInfoView(const protocol::PackItemPtr& equipment, HeroLineUpMainView::DATA_TYPE, CarriedActions)
{
    stage::log(fmt::format("EquipmentInfoView: {}", equipment->itemId));
}
