// A figure in the making: pieces drawn from recipes, bones that carry them, and where each bone is in every frame.
#pragma once
#include <cairo.h>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace puppets {

/// Where a bone is in its parent: in points, y upward, turned clockwise.
struct Place {
    double x = 0, y = 0, turn = 0, scaleX = 1, scaleY = 1, opacity = 1;
};

/// Draws around its joint, y downward, one unit a point.
struct Piece {
    std::function<void(cairo_t*)> draw;
    double reach = 0;  // no part of it is farther from the joint, across or down
};

struct Bone {
    std::string name;
    int parent = -1;
    std::string piece;  // none for a bare joint
    int z = 0;
    bool light = false;
};

struct Movement {
    std::string name;
    int length = 1;
    bool loop = false;
    int blend = 0;
    std::vector<std::vector<Place>> places;  // of each bone, in frames 0 to length
    std::vector<int> events = {};            // frames on which something in the game hangs
};

struct Puppet {
    std::string name = {};  // if it is called by another one than its file
    double width = 0, height = 0, originX = 0, originY = 0;
    double density = 2;  // pixels to a point
    std::map<std::string, Piece> pieces;
    std::vector<Bone> bones;
    std::vector<Movement> movements;
};

/// Writes <path>.png with all pieces, and <path>.puppet.
void write(const Puppet& puppet, const std::string& path);

}  // namespace puppets
