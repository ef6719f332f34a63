/*
 * Writes the number of the list to the log, MOUNT_TYPE without one.
 */
#include "modules/snatch/SnatchModule.h"

#include <fmt/format.h>

#include "stage/log.h"

void SnatchModule::openSnathcView(std::optional<List> list, bool) { stage::log(fmt::format("SnatchView: {}", int(list.value_or(MOUNT_TYPE)))); }
