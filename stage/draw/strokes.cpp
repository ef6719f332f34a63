/*
 * Gathers boxes into runs that share texture, blend mode and clip, and later sends each run to SDL
 * with one call. Boxes are added one by one, the whole can be compared with another collection,
 * and playing it changes nothing in it. A run holds just a count of corners, so runs and corners
 * must stay in the same order.
 */
#include "stage/draw/strokes.h"

#include <cstring>

namespace stage {
namespace {

/// Byte by byte: what differs in no more than the sign of a zero is only drawn once more.
template <class Item> bool alike(const std::vector<Item>& one, const std::vector<Item>& other)
{
    return one.size() == other.size() && std::memcmp(one.data(), other.data(), one.size() * sizeof(Item)) == 0;
}

}  // namespace

void Strokes::add(SDL_Texture* texture, SDL_BlendMode blend, const SDL_Rect& clip, const std::array<SDL_Vertex, 4>& corners)
{
    // Only the last run may grow: joining an earlier one would draw this box beneath what came in
    // between.
    if (runs_.empty() || runs_.back().texture != texture || runs_.back().blend != blend || !SDL_RectEquals(&runs_.back().clip, &clip))
        runs_.push_back({texture, blend, clip, 0});
    runs_.back().corners += int(corners.size());
    corners_.insert(corners_.end(), corners.begin(), corners.end());
}

void Strokes::play(SDL_Renderer* renderer) const
{
    static_assert(std::has_unique_object_representations_v<Run>, "bytes between its members would be compared");
    if (runs_.empty()) return;
    std::vector<int> triangles;
    const SDL_Vertex* from = corners_.data();
    for (const Run& run : runs_) {
        // Indices count from a run's own first corner, so all runs share one list that grows as
        // needed: 12 indices stand for 2 boxes, and the next box begins at corner 8.
        for (int corner = int(triangles.size()) / 6 * 4; corner < run.corners; corner += 4)
            for (const int next : {0, 1, 2, 0, 2, 3}) triangles.push_back(corner + next);
        SDL_RenderSetClipRect(renderer, &run.clip);
        if (run.texture) SDL_SetTextureBlendMode(run.texture, run.blend);
        else SDL_SetRenderDrawBlendMode(renderer, run.blend);
        SDL_RenderGeometry(renderer, run.texture, from, run.corners, triangles.data(), run.corners / 4 * 6);
        from += run.corners;
    }
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_RenderFlush(renderer);
}

bool Strokes::sameAs(const Strokes& other) const { return alike(runs_, other.runs_) && alike(corners_, other.corners_); }

void Strokes::clear()
{
    runs_.clear();
    corners_.clear();
}

}  // namespace stage
