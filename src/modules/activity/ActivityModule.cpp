#include "modules/activity/ActivityModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void ActivityModule::setHero(const protocol::GetHeroNotify& notice) { stage::log(fmt::format("ActivityModule: setHero {}", notice.heroId)); }
