#include "modules/site/SiteModule.h"

#include "stage/log.h"

void SiteModule::openSiteView(bool afterVictory) { stage::log(afterVictory ? "SiteView: after a victory" : "SiteView"); }
