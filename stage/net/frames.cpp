#include "stage/net/frames.h"

#include <utility>

namespace stage {
namespace {

std::size_t lengthAt(const std::string& bytes, std::size_t place)
{
    std::size_t length = 0;
    for (std::size_t i = 0; i < 4; ++i) length = length << 8 | static_cast<unsigned char>(bytes[place + i]);
    return length;
}

}  // namespace

void appendFrame(std::string& bytes, FrameKind kind, std::string_view body)
{
    for (int shift = 24; shift >= 0; shift -= 8) bytes += char(body.size() >> shift);
    bytes += char(kind);
    bytes += body;
}

std::optional<Frame> FrameReader::next()
{
    const auto later = [this] {
        bytes.erase(0, std::exchange(read_, 0));  // else they would fill up in the end, and the line would bring nothing more
        return std::nullopt;
    };
    if (broken_ || bytes.size() - read_ < frameHead) return later();
    const std::size_t length = lengthAt(bytes, read_);
    const auto kind = FrameKind(bytes[read_ + 4]);
    broken_ = length > longestFrame || kind < FrameKind::services || kind > FrameKind::leave;
    if (broken_ || bytes.size() - read_ - frameHead < length) return later();
    Frame frame{kind, bytes.substr(read_ + frameHead, length)};
    read_ += frameHead + length;
    return frame;
}

}  // namespace stage
