#include "band/audio.h"

namespace band {
namespace {

struct Turn {  // the terms that all forms of the filter share
    double cosine, alpha;
    Turn(double hertz, double q) : cosine(std::cos(2 * M_PI * hertz / rate)), alpha(std::sin(2 * M_PI * hertz / rate) / (2 * q)) {}
};

}  // namespace

Filter Filter::lowPass(double hertz, double q)
{
    const Turn t(hertz, q);
    return {(1 - t.cosine) / 2, 1 - t.cosine, (1 - t.cosine) / 2, 1 + t.alpha, -2 * t.cosine, 1 - t.alpha};
}

Filter Filter::highPass(double hertz, double q)
{
    const Turn t(hertz, q);
    return {(1 + t.cosine) / 2, -1 - t.cosine, (1 + t.cosine) / 2, 1 + t.alpha, -2 * t.cosine, 1 - t.alpha};
}

Filter Filter::peak(double hertz, double q, double decibels)
{
    const Turn t(hertz, q);
    const double a = gain(decibels / 2);
    return {1 + t.alpha * a, -2 * t.cosine, 1 - t.alpha * a, 1 + t.alpha / a, -2 * t.cosine, 1 - t.alpha / a};
}

Filter Filter::highShelf(double hertz, double q, double decibels)
{
    const Turn t(hertz, q);
    const double a = gain(decibels / 2), root = 2 * std::sqrt(a) * t.alpha;
    return {a * (a + 1 + (a - 1) * t.cosine + root), -2 * a * (a - 1 + (a + 1) * t.cosine), a * (a + 1 + (a - 1) * t.cosine - root),
        a + 1 - (a - 1) * t.cosine + root, 2 * (a - 1 - (a + 1) * t.cosine), a + 1 - (a - 1) * t.cosine - root};
}

}  // namespace band
