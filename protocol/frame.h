#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace protocol {

/// What the gateway and its clients send each other: 4 bytes length of the body (big-endian), 1 byte kind, the body.
enum class FrameKind : std::uint8_t {
    // from the client
    queryServices = 1,  // a text
    selectService = 2,  // the id in decimal digits
    request = 3,        // one AMF3 message
    clientAlive = 4,
    // from the gateway
    services = 11,  // JSON, a list of records with `id`
    message = 12,   // one AMF3 message
    gatewayAlive = 13,
    leave = 14,  // why it closes now
};

constexpr std::size_t longestFrame = 4 << 20;     // from the gateway
constexpr std::size_t longestRequest = 64 << 10;  // from a client: ten times what it ever asks
constexpr int aliveAfterSeconds = 10;             // of silence
constexpr int closedAfterSeconds = 30;

struct Frame {
    FrameKind kind;
    std::string body;
};

std::string frameBytes(FrameKind kind, std::string_view body);

/// Cuts what arrives into frames.
class FrameReader {
public:
    void add(std::string_view bytes);
    /// The next whole frame, if there is one.
    std::optional<Frame> next();
    /// True once a frame was too long or of an unknown kind: nothing after it can be understood, so the connection has to go.
    bool broken() const { return broken_; }

private:
    std::string bytes_;
    std::size_t read_ = 0;
    bool broken_ = false;
};

}  // namespace protocol
