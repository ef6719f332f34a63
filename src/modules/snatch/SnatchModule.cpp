#include "modules/snatch/SnatchModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void SnatchModule::openSnathcView(List list) { stage::log(fmt::format("SnatchView: {}", int(list))); }
