// What a graphics card is asked to draw, kept until all of it is known: a picture that is there already need not be drawn again.
#pragma once
#include <SDL.h>
#include <array>
#include <vector>

namespace stage {

class Strokes {
public:
    /// Corners in a circle. Without a texture the box has the corners' colour.
    void add(SDL_Texture* texture, SDL_BlendMode blend, const SDL_Rect& clip, const std::array<SDL_Vertex, 4>& corners);
    void play(SDL_Renderer* renderer) const;
    bool sameAs(const Strokes& other) const;
    void clear();

private:
    /// What lies one above the other and differs in its corners alone goes to the card together.
    struct Run {
        SDL_Texture* texture;
        SDL_BlendMode blend;
        SDL_Rect clip;
        int corners;
    };
    std::vector<Run> runs_;
    std::vector<SDL_Vertex> corners_;
};

}  // namespace stage
