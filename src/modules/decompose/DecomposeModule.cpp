#include "modules/decompose/DecomposeModule.h"

#include "stage/log.h"

void DecomposeModule::openDecompose() { stage::log("DecomposeView"); }
