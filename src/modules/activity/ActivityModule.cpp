#include "modules/activity/ActivityModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void ActivityModule::openView(int page) { stage::log(fmt::format("ActivityView: {}", page)); }
void ActivityModule::setHero(const protocol::GetHeroNotify& notice) { stage::log(fmt::format("ActivityModule: setHero {}", notice.heroId)); }
