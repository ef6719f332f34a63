// What nodes draw on: one SDL_Renderer, on the graphics card where there is one, else on a plain surface in memory.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/geometry.h"

struct SDL_Texture;

namespace stage {

class Picture;
struct Pixels;

/// How a node's own drawing is placed on the scene and coloured.
struct Brush {
    Transform place;     // from the node's points to those of the scene
    double opacity = 1;  // 0 to 1, that of the parents counted in
    Color tint;
    bool grey = false, additive = false;
};

/// In points: the borders that keep their size while the middle stretches, and what hangs over the widget's box (shadow, ornament), which
/// the borders do not count. A direction without borders scales as a whole.
struct Slices {
    double left = 0, right = 0, top = 0, bottom = 0;
    double bleedLeft = 0, bleedRight = 0, bleedTop = 0, bleedBottom = 0;
};

class Canvas {
public:
    struct Device;  // the SDL side, see stage/draw/sdl.h
    explicit Canvas(std::unique_ptr<Device> device);
    ~Canvas();

    /// The scene's size in points; it is scaled as a whole to the output, and the rest is black.
    void begin(Size scene);
    void end();
    /// Draws, but leaves out the pictures that nobody has read yet, and names them; and the texts that nobody has painted yet, and paints them.
    /// Whether there were any.
    bool draft(const std::function<void()>& draw, const std::function<void(const Picture&)>& unread);
    void setIcon(const Pixels& icon);           // of the window
    bool card() const;                          // a graphics card draws, for which many pictures are no more than one
    bool seen() const;                          // not while the window is minimised
    Size output() const;                        // in pixels
    Rect outputInScene() const;                 // with the black rims
    Vec2 fromShare(Vec2 share) const;           // the point of the scene at these shares of the window, from its upper left corner
    Vec2 fromWindow(double x, double y) const;  // the same in the window's own units, of which sharp screens have fewer than pixels
    Rect toWindow(const Rect& box) const;       // y downward

    /// `source` is in points of the picture, from its upper left corner; `target` in points of the node.
    void picture(const Picture& picture, const Rect& source, const Rect& target, const Brush& brush);
    void sliced(const Picture& picture, const Slices& slices, const Rect& target, const Brush& brush);
    void fill(const Rect& target, Color color, const Brush& brush);
    void segment(Vec2 from, Vec2 to, double radius, Color color, const Brush& brush);

    /// Clipping to upright boxes in scene points; nested ones meet.
    void pushClip(const Rect& box);
    void popClip();
    const Rect& clip() const { return clips_.back(); }

    int drawCount() const { return drawCount_; }
    /// What was drawn last; with a graphics card only before `end`.
    Pixels read() const;
    void savePng(const std::string& file) const;

    /// What `draw` puts on an empty canvas of this size, with this place as its scene. The picture under way goes on as if nothing had been.
    Pixels apart(const Transform& place, const std::function<void()>& draw);
    /// The same as a picture of the whole scene. `draw` is kept: a card may lose the picture.
    std::shared_ptr<const Picture> take(const std::function<void()>& draw);
    /// Draws for nobody to see: what that needs is there from then on.
    void rehearse(const std::function<void()>& draw);

    void texturesLost();  // the card has forgotten them, as on a phone that slept
    void uncovered();     // the window may show something else than what was drawn

private:
    /// Into `seen`, if somebody wants to look, and on a card into a texture, which the caller gets.
    SDL_Texture* elsewhere(const Transform& place, const std::function<void()>& draw, Pixels* seen);

    std::unique_ptr<Device> device_;
    std::vector<Rect> clips_;
    int drawCount_ = 0;
};

/// Draws with the graphics card, or in memory if there is none. Throws without a display.
std::unique_ptr<Canvas> openWindow(const std::string& title, int width, int height);
std::unique_ptr<Canvas> openMemory(int width, int height);  // in pixels

}  // namespace stage
