// What a figure is made of and how it moves: read once, shared by all its copies, never changed.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/draw/picture.h"
#include "stage/files/json.h"
#include "stage/geometry.h"

namespace stage {

/// Where a bone is: in its parent, turned clockwise.
struct BonePlace {
    double x = 0, y = 0, turn = 0, scaleX = 1, scaleY = 1, opacity = 255;
};
BonePlace between(const BonePlace& from, const BonePlace& to, double share);

struct Puppet {
    struct Bone {
        std::string name;
        int parent = -1;
        Rect source;  // its piece on the picture, in pixels; empty for a bare joint
        Size size;    // the same in points
        Vec2 pivot;
        bool additive = false;
    };
    struct Key {
        int frame = 0;
        BonePlace place;
    };
    struct Event {
        int frame = 0;
        std::string bone, name;
    };
    struct Movement {
        std::string name;
        int length = 1;
        bool loop = false;
        int blend = 0;                       // frames over which the pose before gives way
        std::vector<std::vector<Key>> keys;  // of each bone
        std::vector<Event> events;           // by frame

        BonePlace place(std::size_t bone, double frame) const;
    };

    static constexpr double rate = 30;
    Size size;
    Vec2 origin;
    std::vector<Bone> bones;
    std::vector<std::size_t> drawn;  // bones with a piece, the lowest first
    std::vector<Movement> movements;
    PictureRef picture;

    const Movement* movement(std::string_view name) const;  // "" is the first
    int bone(std::string_view name) const;                  // -1 if there is none
};

/// Throws for a text that does not describe a puppet.
Puppet readPuppet(const Json& json);

}  // namespace stage
