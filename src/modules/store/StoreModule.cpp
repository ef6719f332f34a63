#include "modules/store/StoreModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void StoreModule::openStoreView(Tab tab) { stage::log(fmt::format("StoreView: {}", int(tab))); }
