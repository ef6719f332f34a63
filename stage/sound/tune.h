// Tune: a piece of music without an end.
#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace stage {

class Tune {
public:
    /// Nothing for what cannot be played.
    static std::unique_ptr<Tune> open(const std::string& place);
    virtual ~Tune() = default;
    /// The next pairs of samples, left and right; after the last comes the first.
    virtual void read(float* samples, std::size_t pairs) = 0;
};

/// Samples, left and right in turn: half as large as those that are added up.
using Recording = std::vector<std::int16_t>;
constexpr float fullScale = 32768;

/// A whole recording, or nothing.
std::shared_ptr<const Recording> decode(const std::string& bytes);

}  // namespace stage
