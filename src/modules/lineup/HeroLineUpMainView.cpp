#include "modules/lineup/HeroLineUpMainView.h"

#include "stage/log.h"

void HeroLineUpMainView::show() { stage::log("HeroLineUpMainView"); }
void HeroLineUpMainView::showOtherPlayer(const protocol::ShowPlayerVo& player) { stage::log("HeroLineUpMainView: " + player.name); }
