#include "stage/main.h"

#include <SDL.h>
#include <cstdio>
#include <string_view>

#include "stage/draw/sdl.h"

namespace stage {

AppSettings windowSettings(const std::string& title, int argc, char* argv[])
{
    AppSettings settings;
    settings.title = title;
    startDisplay();
    SDL_Rect display{0, 0, settings.width, settings.height};
    SDL_GetDisplayUsableBounds(0, &display);
    const double scale = std::min(display.w / 1280.0, display.h / 720.0) * 0.9;
    settings.width = int(1280 * scale), settings.height = int(720 * scale);
    for (int i = 1; i + 1 < argc; ++i)
        if (std::string_view(argv[i]) == "--size" && std::sscanf(argv[i + 1], "%dx%d", &settings.width, &settings.height) != 2)
            throw std::runtime_error("--size takes a width and a height, such as 960x640");
    char* home = SDL_GetPrefPath("", title.c_str());
    settings.home = home ? home : ".";
    SDL_free(home);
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
