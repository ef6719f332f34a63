// The SDL side of a canvas, for the few files of this layer that need it.
#pragma once
#include <SDL.h>
#include <array>
#include <map>
#include <memory>
#include <string>

#include "stage/canvas.h"
#include "stage/draw/copies.h"
#include "stage/draw/strokes.h"

namespace stage {

struct Canvas::Device {
    SDL_Window* window = nullptr;    // none without a display
    SDL_Surface* surface = nullptr;  // drawn on where there is no graphics card
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<Copies> copies;
    Transform view;                              // from the scene to pixels, whose y runs downward
    SDL_Rect clip{};                             // in pixels
    Strokes strokes, shown;                      // still to be drawn; those of the last frame
    bool outdated = true;                        // the window may show something else
    std::function<void(const Picture&)> unread;  // of a draft
    bool lacking = false;

    Device() = default;
    Device(const Device&) = delete;
    Device& operator=(const Device&) = delete;
    ~Device();
    bool card() const { return !surface; }
    Size windowSize() const;
    bool openCard();
    void clear(std::uint8_t alpha);
    void drawStrokes();
    /// Shows the strokes in the window, unless they are there already.
    void present();
    void openMemory(int width, int height);
    void close();
    /// Before pixels are written directly: what came earlier must lie below. Leaves of the area what may be drawn on; false for nothing.
    bool ready(SDL_Rect& area);

    /// In memory a stretched frame is put together once: one plain copy in place of nine scaled ones.
    struct Frame {
        PictureRef picture;
        long seen = 0;
    };
    std::map<std::array<double, 11>, Frame> frames;
    long frame = 0;
};

/// Before anything is asked of the display. Throws where there is none.
void startDisplay();

}  // namespace stage
