#include "modules/gift/GiftModule.h"

#include "stage/log.h"

void GiftModule::updateAwardIcon(bool waiting) { stage::log(waiting ? "GiftModule: an award waits" : "GiftModule: no award waits"); }
