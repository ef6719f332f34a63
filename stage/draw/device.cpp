/*
 * Opens what a canvas draws on, either a window with a graphics card or a surface in memory, and
 * takes it down again. Each way of opening pairs a renderer with its own store of picture copies,
 * and close() ends both. Strokes are recorded first: present() plays them only when the frame has
 * to be shown anew, drawStrokes() and ready() play them at once. Opening has to come first, as
 * none of these checks for a renderer.
 */
#include <algorithm>
#include <stdexcept>
#include <utility>

#include "stage/draw/sdl.h"
#include "stage/log.h"

namespace stage {

Canvas::Device::~Device()
{
    close();
    if (window) SDL_DestroyWindow(window);
}

void Canvas::Device::close()
{
    // The copies go while their renderer still stands, as its textures end with it. The surface
    // goes last, since a software renderer draws into it.
    copies.reset();
    if (renderer) SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
    renderer = nullptr, surface = nullptr;
}

Size Canvas::Device::windowSize() const
{
    int width = 1, height = 1;
    if (window) SDL_GetWindowSize(window, &width, &height);
    return {double(width), double(height)};
}

bool Canvas::Device::openCard()
{
    renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (renderer) copies = std::make_unique<Copies>(renderer, true);
    return renderer;
}

void Canvas::Device::clear(std::uint8_t alpha)
{
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, alpha);
    SDL_RenderClear(renderer);
    SDL_RenderFlush(renderer);
}

void Canvas::Device::drawStrokes()
{
    strokes.play(renderer);
    strokes.clear();
}

void Canvas::Device::present()
{
    constexpr long framesToLast = 30;  // then it is shown again, should the system have lost it
    // renewed() stands first because asking also resets it. Frame 60 is shown in any case, frame
    // 61 only if its strokes differ, a texture is new or `outdated` was set.
    if (copies->renewed() || frame % framesToLast == 0) outdated = true;
    if (std::exchange(outdated, false) || !strokes.sameAs(shown)) {
        clear(255);
        strokes.play(renderer);
        SDL_RenderPresent(renderer);
    }
    // Kept for the next comparison, even if nothing was drawn just now.
    std::swap(strokes, shown);
    strokes.clear();
}

void Canvas::Device::openMemory(int width, int height)
{
    close();
    surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    renderer = SDL_CreateSoftwareRenderer(surface);
    copies = std::make_unique<Copies>(renderer, false);
}

void startDisplay()
{
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger is no mouse as well, or every tap counts twice
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // the key is ours, and does not close the app
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");               // the characters to choose from
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("no display: ") + SDL_GetError());
}

std::unique_ptr<Canvas> openWindow(const std::string& title, int width, int height)
{
    auto device = std::make_unique<Canvas::Device>();
    startDisplay();
    device->window = SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!device->window) throw std::runtime_error(std::string("no display: ") + SDL_GetError());
    if (!device->openCard()) {
        log(std::string("no graphics card: ") + SDL_GetError());
        device->openMemory(width, height);
    }
    return std::make_unique<Canvas>(std::move(device));
}

void Canvas::setIcon(const Pixels& icon)
{
    constexpr int side = 128;  // docks show it no larger, and some displays take no larger one
    if (!device_->window || icon.width == 0) return;
    Pixels small = resample(icon, side, side);
    std::ranges::transform(small.data, small.data.begin(), divided);
    // The surface borrows the pixels of `small`, 128 * 4 = 512 bytes to a row, so `small` must
    // outlive it. SDL keeps its own copy of the icon, so the surface can go at once.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(small.data.data(), side, side, 32, side * 4, SDL_PIXELFORMAT_ARGB8888);
    SDL_SetWindowIcon(device_->window, surface);
    SDL_FreeSurface(surface);
}

std::unique_ptr<Canvas> openMemory(int width, int height)
{
    auto device = std::make_unique<Canvas::Device>();
    device->openMemory(width, height);
    return std::make_unique<Canvas>(std::move(device));
}

bool Canvas::Device::ready(SDL_Rect& area)
{
    // What was recorded is drawn first, so that pixels written straight to the surface afterwards
    // lie above it.
    drawStrokes();
    SDL_Rect seen{0, 0, surface->w, surface->h};
    // Cuts `area` down in place to what lies within clip and surface. On false nothing of it is
    // left to draw.
    return SDL_IntersectRect(&clip, &seen, &seen) && SDL_IntersectRect(&area, &seen, &area);
}

}  // namespace stage
