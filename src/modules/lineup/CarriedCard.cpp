#include "modules/lineup/CarriedCard.h"

#include "modules/lineup/model/LineUpModel.h"

void CarriedCard::offerChange(int carrySlot, CarriedActions carried)
{
    setVisibleOf("icon_tishi", !LineUpModel::getInstance().getSuitableEquip(carrySlot).none());
    setVisibleOf("Label_tishino", false);
    if (!carried.takeOff || !carried.change) return;
    onTap("btn_xiexia", [this, takeOff = std::move(carried.takeOff)] { takeOff(*this); });
    onTap("btn_genghuan", [this, change = std::move(carried.change)] {
        change();
        close();
    });
}
