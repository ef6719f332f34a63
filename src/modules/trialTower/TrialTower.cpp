#include "modules/trialTower/TrialTower.h"

#include "stage/log.h"

void TrialTower::show() { stage::log("TrialTower"); }
