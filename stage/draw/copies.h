// What a canvas keeps of the pictures that it draws: their pixels at the sizes at which they are seen.
#pragma once
#include <SDL.h>
#include <unordered_map>
#include <utility>
#include <vector>

#include "stage/draw/picture.h"

namespace stage {

struct Copy {
    int width = 0, height = 0;
    bool grey = false, opaque = false;
    SDL_Texture* texture = nullptr;          // on a graphics card
    std::shared_ptr<const Pixels> pixels{};  // in memory
    long seen = 0;
    int asked = 0;       // in how many frames on end, before it was made
    bool noted = false;  // to be painted
    bool made() const { return texture || pixels; }
};

class Copies {
public:
    Copies(SDL_Renderer* renderer, bool card);
    ~Copies();

    enum class Painting { Now, Later };
    /// At just this size, for copying pixel by pixel. Nothing while the picture's size changes from frame to frame. What is to be painted later is
    /// not made yet.
    const Copy* exact(const Picture& picture, int width, int height, bool grey, Painting when);
    /// Paints what was to be painted later, on several threads side by side. Whether there was anything.
    bool paint();
    /// About as large as this, to be drawn through a filter.
    const Copy& loose(const Picture& picture, double width, double height, bool grey);
    /// Whether its file has to be read again for that.
    bool lacks(const Picture& picture, double width, double height, bool grey);

    /// A texture that was drawn on is the picture's own.
    void take(const Picture& picture, SDL_Texture* texture);

    /// Whether textures have been made since this was last asked. One may stand where a lost one stood, and be taken for it.
    bool renewed() { return std::exchange(renewed_, false); }

    void endFrame();
    void clear();  // the card has lost them

private:
    struct Kept {
        const Picture* picture = nullptr;
        Owner owner;
        std::vector<Copy> exact, loose;
    };
    struct Noted {
        std::uint64_t picture;
        int width, height;
        bool grey;
        Picture::Painter painter;
        Pixels pixels{};
    };
    struct Fit {
        int width, height;
        Copy* copy;  // if there is one
    };
    Kept& kept(const Picture& picture);
    Fit fit(const Picture& picture, double width, double height, bool grey);
    std::shared_ptr<const Pixels> pixelsOf(const Picture& picture);
    void make(Copy& copy, std::shared_ptr<const Pixels> pixels);
    void drop(std::vector<Copy>& copies, long before);

    SDL_Renderer* renderer_;
    bool card_, renewed_ = false;
    std::unordered_map<std::uint64_t, Kept> kept_;
    std::vector<Noted> noted_;
    int painted_ = 0;  // in this frame
    std::size_t bytes_ = 0;
    long frame_ = 0;
    std::vector<std::shared_ptr<const Pixels>> read_;  // again, in this frame: a sheet has many parts
};

}  // namespace stage
