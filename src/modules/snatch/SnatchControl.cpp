#include "modules/snatch/SnatchControl.h"

#include "stage/log.h"

void SnatchControl::snatchRequest(const protocol::SnatchPlayerVo& target, std::function<void(bool)>, bool)
{
    stage::log("SnatchControl: " + target.name);
}
