#include "gauge.h"

#include <SDL.h>
#include <cerrno>
#include <cstdlib>
#include <malloc.h>

#include "test_app.h"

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

void count(long bytes)
{
    if (ServersTurn::now()) served += bytes;
    const long now = held += bytes;
    for (long before = most; now > before && !most.compare_exchange_weak(before, now);) {}
}

void* taken(void* block)
{
    count(long(malloc_usable_size(block)));
    return block;
}

long bytesOf(SDL_Texture* texture)
{
    int width = 0, height = 0;
    SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
    return 4L * width * height;
}

}  // namespace

// Every library's memory is taken here, too. How much the system's own library keeps for later shows in what is resident.
extern "C" {
void* __libc_malloc(std::size_t size);
void* __libc_calloc(std::size_t count, std::size_t size);
void* __libc_realloc(void* block, std::size_t size);
void* __libc_memalign(std::size_t alignment, std::size_t size);
void __libc_free(void* block);
void* malloc(std::size_t size) { return taken(__libc_malloc(size)); }
void* calloc(std::size_t count, std::size_t size) { return taken(__libc_calloc(count, size)); }
void* realloc(void* block, std::size_t size)
{
    const long before = long(malloc_usable_size(block));
    void* made = __libc_realloc(block, size);
    if (made || size == 0) count(-before);
    return taken(made);
}
void* memalign(std::size_t alignment, std::size_t size) { return taken(__libc_memalign(alignment, size)); }
void* aligned_alloc(std::size_t alignment, std::size_t size) { return memalign(alignment, size); }
int posix_memalign(void** block, std::size_t alignment, std::size_t size) { return *block = memalign(alignment, size), *block ? 0 : ENOMEM; }
void free(void* block)
{
    count(-long(malloc_usable_size(block)));
    __libc_free(block);
}
}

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
