#include "modules/friends/FriendsModule.h"

#include "stage/log.h"

void FriendsModule::openFriendsView() { stage::log("FriendsView"); }
