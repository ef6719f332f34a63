// Tune: a piece of music without an end.
#pragma once
#include <cstddef>
#include <memory>
#include <string>

namespace stage {

class Tune {
public:
    /// Nothing for what cannot be played.
    static std::unique_ptr<Tune> open(const std::string& place);
    virtual ~Tune() = default;
    /// The next pairs of samples, left and right; after the last comes the first.
    virtual void read(float* samples, std::size_t pairs) = 0;
};

}  // namespace stage
