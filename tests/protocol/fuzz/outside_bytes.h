#pragma once

#include <stdexcept>

#include "protocol/amf3.h"
#include "protocol/frame.h"
#include "protocol/json.h"
#include "protocol/message.h"
#include "protocol/notifications.h"
#include "protocol/services/fight.h"

/// Does with bytes from outside what client and server do. What decodes has to survive being written and read again.
inline void takeOutsideBytes(std::string_view bytes)
{
    protocol::FrameReader frames;
    frames.add(bytes);
    while (frames.next()) {}

    auto value = protocol::decodeAmf3(bytes);
    if (!value) return;
    protocol::fromValue<protocol::Amf3Request>(*value);
    protocol::fromValue<protocol::HeroPackVo>(*value);
    protocol::fromValue<protocol::FightVo>(*value);
    protocol::fromValue<protocol::ChapterUpdateNotify>(*value);
    protocol::jsonText(*value);

    std::string written = protocol::encodeAmf3(*value);
    if (written.size() > protocol::longestFrame) return;
    auto again = protocol::decodeAmf3(written);
    if (!again || protocol::encodeAmf3(*again) != written) throw std::logic_error("changed by being written and read again");
}
