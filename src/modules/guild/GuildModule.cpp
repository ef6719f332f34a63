#include "modules/guild/GuildModule.h"

#include "stage/log.h"

void GuildModule::openGuildView() { stage::log("GuildView"); }
