#include "modules/chat/ChatModule.h"

#include "stage/log.h"

void ChatModule::openChatView() { stage::log("ChatView"); }
