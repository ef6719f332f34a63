// Tune: a piece of music without an end.
#pragma once
#include <cstddef>
#include <memory>
#include <string>

struct Mix_Chunk;

namespace stage {

class Tune {
public:
    /// Nothing for what cannot be played.
    static std::unique_ptr<Tune> open(const std::string& place);
    virtual ~Tune() = default;
    /// The next pairs of samples, left and right; after the last comes the first.
    virtual void read(float* samples, std::size_t pairs) = 0;
};

/// A whole recording, or nothing. Closes the memory itself: the library forgets to when it does not know the format.
std::shared_ptr<Mix_Chunk> decode(const std::string& bytes);

}  // namespace stage
