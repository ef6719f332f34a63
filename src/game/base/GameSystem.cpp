#include "game/base/GameSystem.h"

#include "stage/clock.h"

const std::string& GameSystem::platform()
{
    static const std::string name = stage::platformName();
    return name;
}
