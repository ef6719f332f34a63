// Motion: poses by name, and how a figure gets from one to the next.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "art/figure.h"

namespace puppets {

struct Stance {
    art::Pose pose = art::stand;
    double forward = 0;  // of the hips, in units
    double sink = 0;     // how far a figure with planted feet goes into its knees
    double hold = 1;     // 0: the weapon has fallen to the ground
    double toss = 0;     // how far the weapon flies over the hand
    double mask = 0;     // 1: the other face shows
    double shut = 0;     // 1: his eyes are shut
    double spark = 0;    // 1: what is drawn for this moment shows
    double flash = 0;    // light that his trunk and head add to themselves
    double size = 1;
};

/// A value that passes given points. "!" arrives at full speed and stops there, "." comes to rest.
struct Stop {
    double at = 0, value = 0;
    char how = '~';
};
double along(const std::vector<Stop>& stops, double at, bool loop);

struct Move {
    struct Key {
        double at = 0;
        Stance stance;
        char how = '~';
    };
    std::vector<Key> keys;
    bool planted = false;  // the feet keep their places
    double wind = 0;       // degrees by which it lifts a cape

    double length() const { return keys.back().at; }
    Stance stance(double at, bool loop) const;
};

/// What poses.txt tells: poses, moves, and the blows of each kind of weapon.
class Motions {
public:
    explicit Motions(const std::string& file);

    /// The move for this weapon if it has one of its own: "idle-bow", then "idle".
    const Move& move(const std::string& name, const std::string& weapon) const;
    /// Strikes so that a blow lands on each of the frames. `style` is "" or "great-". Who has no blows of his own strikes as his weapon asks.
    Move blows(const std::string& style, const std::string& own, const std::string& weapon, int length, const std::vector<int>& frames) const;
    const Stance& stance(const std::string& name) const;

private:
    struct Blow {
        Stance wind, impact;
    };
    void read(const std::string& line);

    std::map<std::string, Stance> stances_;
    std::map<std::string, Move> moves_;
    std::map<std::string, std::vector<Blow>> styles_;
};

}  // namespace puppets
