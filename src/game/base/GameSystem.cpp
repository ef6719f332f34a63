/*
 * Asks for the platform's name once; pretend() may overwrite it later.
 */
#include "game/base/GameSystem.h"

#include "stage/clock.h"

std::string& GameSystem::name()
{
    static std::string name = stage::platformName();
    return name;
}
