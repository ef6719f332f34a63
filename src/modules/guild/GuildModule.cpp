/*
 * Answers a wish for the guild adventure with a notice that it is not open yet.
 */
#include "modules/guild/GuildModule.h"

#include "manager/ErrorMessageManager.h"

void GuildModule::openGuildAdventureView() { ErrorMessageManager::showError("该功能暂未开放，敬请期待！"); }
