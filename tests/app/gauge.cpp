#include "gauge.h"

#include <SDL.h>
#include <cstdlib>

namespace gauge {

std::atomic<long> held = 0, most = 0, served = 0;
long textures = 0;
int drawn = 0;

void takeCard()
{
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_RENDER_DRIVER", "software", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
}

}  // namespace gauge

using namespace gauge;

namespace {

long bytesOf(SDL_Texture* texture)
{
    int width = 0, height = 0;
    SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
    return 4L * width * height;
}

}  // namespace

// The linker leads the client's calls here.
extern "C" {
SDL_Texture* __real_SDL_CreateTexture(SDL_Renderer* renderer, Uint32 format, int access, int width, int height);
void __real_SDL_DestroyTexture(SDL_Texture* texture);
SDL_Texture* __wrap_SDL_CreateTexture(SDL_Renderer* renderer, Uint32 format, int access, int width, int height)
{
    SDL_Texture* made = __real_SDL_CreateTexture(renderer, format, access, width, height);
    textures += bytesOf(made);
    return made;
}
void __wrap_SDL_DestroyTexture(SDL_Texture* texture)
{
    textures -= bytesOf(texture);
    __real_SDL_DestroyTexture(texture);
}
void __real_SDL_RenderPresent(SDL_Renderer* renderer);
void __wrap_SDL_RenderPresent(SDL_Renderer* renderer)
{
    ++drawn;
    __real_SDL_RenderPresent(renderer);
}
int __wrap_SDL_RenderGeometry(SDL_Renderer*, SDL_Texture*, const SDL_Vertex*, int, const int*, int) { return 0; }
}
