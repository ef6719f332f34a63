#include "stage/main.h"

#include <SDL.h>
#include <filesystem>

#include "stage/draw/sdl.h"

namespace stage {

namespace {

namespace fs = std::filesystem;

/// Older versions kept their files in a folder with the title as its name. What is in the new one already stays.
void takeOver(const fs::path& old, const fs::path& home)
{
    std::error_code failed;
    for (const auto& entry : fs::directory_iterator(old, failed))
        if (const fs::path place = home / entry.path().filename(); !fs::exists(place, failed)) fs::rename(entry.path(), place, failed);
    fs::remove(old, failed);
}

}  // namespace

AppSettings windowSettings(const std::string& id, const std::string& title)
{
    AppSettings settings;
    settings.title = title;
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", id.c_str(), 0);
    SDL_setenv("SDL_VIDEO_WAYLAND_WMCLASS", id.c_str(), 0);
    startDisplay();
    SDL_Rect display{0, 0, settings.width, settings.height};
    SDL_GetDisplayUsableBounds(0, &display);
    const double scale = std::min(display.w / 1280.0, display.h / 720.0) * 0.9;
    settings.width = int(1280 * scale), settings.height = int(720 * scale);
    if (char* home = SDL_GetPrefPath("", id.c_str())) {
        settings.home = home;
        takeOver(fs::path(home).parent_path().parent_path() / title, home);
        SDL_free(home);
    } else {
        settings.home = ".";
    }
    return settings;
}

std::string programFolder()
{
    char* folder = SDL_GetBasePath();
    const std::string path = folder ? folder : "./";
    SDL_free(folder);
    return path;
}

}  // namespace stage
