#include "modules/runescape/RunescapeModule.h"

#include "stage/log.h"

void RunescapeModule::openRunescapeView() { stage::log("RunescapeView"); }
