#include "modules/sell/SellModule.h"

#include "stage/log.h"

void SellModule::opeSellView(sellType type) { stage::log("SellView: " + std::to_string(int(type))); }
