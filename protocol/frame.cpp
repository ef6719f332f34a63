/*
 * Builds frames, and cuts them out of a byte stream that may arrive in pieces. After add, next
 * gives one frame per call until it has no whole one left; once broken, neither does anything
 * more.
 */
#include "protocol/frame.h"

namespace protocol {
namespace {

constexpr std::size_t headSize = 5;

bool known(FrameKind kind)
{
    // The numbers 5 to 10 lie between the two ranges and are refused.
    return (kind >= FrameKind::queryServices && kind <= FrameKind::clientAlive) || (kind >= FrameKind::services && kind <= FrameKind::leave);
}

}  // namespace

std::string frameBytes(FrameKind kind, std::string_view body)
{
    std::string bytes;
    bytes.reserve(headSize + body.size());
    for (int shift = 24; shift >= 0; shift -= 8) bytes.push_back(static_cast<char>(body.size() >> shift));
    bytes.push_back(static_cast<char>(kind));
    return bytes.append(body);
}

void FrameReader::add(std::string_view bytes)
{
    if (broken_) return;
    // Drops what next has already handed out.
    bytes_.erase(0, read_);
    read_ = 0;
    bytes_.append(bytes);
}

std::optional<Frame> FrameReader::next()
{
    std::string_view rest = std::string_view(bytes_).substr(read_);
    if (broken_ || rest.size() < headSize) return {};
    std::size_t length = 0;
    for (int place = 0; place < 4; ++place) length = length << 8 | static_cast<std::uint8_t>(rest[place]);
    auto kind = static_cast<FrameKind>(rest[4]);
    // Judged by the head alone, so a frame that is too long is refused without waiting for its
    // body.
    if (length > (kind <= FrameKind::clientAlive ? longestRequest : longestFrame) || !known(kind)) {
        broken_ = true;
        bytes_.clear();
        read_ = 0;
        return {};
    }
    if (rest.size() < headSize + length) return {};
    read_ += headSize + length;
    return Frame{kind, std::string(rest.substr(headSize, length))};
}

}  // namespace protocol
