#include "modules/starGuy/StarGuyModule.h"

#include "stage/log.h"

void StarGuyModule::openStarGuyView() { stage::log("StarGuyView"); }
