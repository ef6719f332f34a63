#include "modules/hero/HeroModule.h"

#include "stage/log.h"

void HeroModule::openHeroView() { stage::log("HeroView"); }
void HeroModule::showHeroInfo(const protocol::PlayerHeroPtr& hero, HeroLineUpMainView::DATA_TYPE) { stage::log("HeroInfoView: " + hero->name); }
