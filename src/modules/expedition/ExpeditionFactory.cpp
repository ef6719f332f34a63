#include "modules/expedition/ExpeditionFactory.h"

#include "stage/log.h"

void ExpeditionFactory::openExpeditionView() { stage::log("ExpeditionView"); }
void ExpeditionFactory::refresh() { stage::log("ExpeditionFactory: refresh"); }
