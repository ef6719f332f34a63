#include "art/puppets/keys.h"

#include <algorithm>
#include <cmath>

namespace puppets {
namespace {

/// How far the eye would see the frame `at` from the line between two keys: 1 is just too much.
double away(const Place& from, const Place& to, double share, const Place& at)
{
    const auto part = [share](double a, double b, double real, double much) { return std::abs(a + (b - a) * share - real) / much; };
    return std::max({part(from.x, to.x, at.x, 0.3), part(from.y, to.y, at.y, 0.3), part(from.turn, to.turn, at.turn, 0.7),
        part(from.scaleX, to.scaleX, at.scaleX, 0.008), part(from.scaleY, to.scaleY, at.scaleY, 0.008),
        part(from.opacity, to.opacity, at.opacity, 0.015)});
}

void split(const std::vector<Place>& places, int from, int to, std::vector<int>& keys)
{
    double worst = 1;
    int where = -1;
    for (int i = from + 1; i < to; ++i)
        if (const double d = away(places[std::size_t(from)], places[std::size_t(to)], double(i - from) / (to - from), places[std::size_t(i)]);
            d > worst)
            worst = d, where = i;
    if (where < 0) return;
    split(places, from, where, keys);
    keys.push_back(where);
    split(places, where, to, keys);
}

}  // namespace

std::vector<int> keysOf(const std::vector<Place>& places)
{
    const int last = int(places.size()) - 1;
    std::vector<int> keys{0};
    split(places, 0, last, keys);
    if (keys.size() > 1 || away(places[0], places[0], 0, places.back()) > 0.2) keys.push_back(last);
    return keys;
}

}  // namespace puppets
