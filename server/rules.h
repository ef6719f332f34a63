#pragma once

#include "game/rules/Items.h"
#include "game/rules/Rules.h"

namespace server {

using rules::constant, rules::numbersIn, rules::openLevels, rules::giftContents, rules::expansion, rules::Expansion;

/// The ids of a text such as "12,15,", each of them once.
std::vector<protocol::Id> idsIn(const std::string& text);

/// The day of the calendar, counted in local time.
std::int64_t localDay(std::int64_t milliseconds);
int localHour(std::int64_t milliseconds);

}  // namespace server
