#include "modules/qiu/QiuModule.h"

#include "stage/log.h"

void QiuModule::openQiuView() { stage::log("QiuView"); }
