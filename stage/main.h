// For the one file that holds `main`: phones start it in ways of their own.
#pragma once
#include <SDL_main.h>

#include "stage/app.h"

namespace stage {

/// A window as large as the display allows. By its id the machine knows the app: its windows are of that class, and its files in a folder of that
/// name.
AppSettings windowSettings(const std::string& id, const std::string& title);

/// The folder that the running program lies in.
std::string programFolder();

}  // namespace stage
