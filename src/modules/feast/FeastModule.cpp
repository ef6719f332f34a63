#include "modules/feast/FeastModule.h"

#include "stage/log.h"

void FeastModule::openFeastView() { stage::log("FeastView"); }
