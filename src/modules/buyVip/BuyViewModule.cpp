#include "modules/buyVip/BuyViewModule.h"

#include "stage/log.h"

void BuyViewModule::openBuyVipView() { stage::log("BuyVipView"); }
