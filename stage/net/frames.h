// How messages are parted on the line to the gateway: four bytes for the length of the body, one for its kind, then the body.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace stage {

enum class FrameKind : unsigned char {
    queryServices = 1,
    selectService = 2,
    message = 3,
    alive = 4,
    services = 11,
    gatewayMessage = 12,
    gatewayAlive = 13,
    leave = 14,
};

struct Frame {
    FrameKind kind;
    std::string body;
};

constexpr std::size_t frameHead = 5;
constexpr std::size_t longestFrame = 4 << 20;

void appendFrame(std::string& bytes, FrameKind kind, std::string_view body = {});

class FrameReader {
public:
    std::string bytes;  // what has come and is not read yet

    /// The next whole frame from the gateway. After a wrong one nothing more can be read.
    std::optional<Frame> next();
    bool broken() const { return broken_; }

private:
    std::size_t read_ = 0;
    bool broken_ = false;
};

}  // namespace stage
