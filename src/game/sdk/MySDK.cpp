#include "game/sdk/MySDK.h"

#include "stage/log.h"

void MySDK::initSDK() { stage::log("MySDK: no channel"); }
void MySDK::close() {}
void MySDK::hideToolBar() {}
