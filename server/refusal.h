#pragma once

#include "game/rules/Errors.h"
#include "protocol/value.h"

namespace server {

using enum rules::Error;

/// Thrown by a handler: the action is refused, and the player reads why. Whatever it has changed is undone.
struct Refusal {
    int sn;
    protocol::List params = {};
    std::string text = {};  // shown in place of the text of `sn`; for faults of the client itself
};

inline void require(bool condition, int sn, protocol::List params = {})
{
    if (!condition) throw Refusal{sn, std::move(params)};
}

}  // namespace server
