#pragma once

#include "game/rules/Items.h"
#include "game/rules/Rules.h"

namespace server {

using rules::constant, rules::numbersIn, rules::openLevels, rules::giftContents, rules::expansion, rules::Expansion;

/// The ids of a text such as "12,15,", each of them once.
std::vector<protocol::Id> idsIn(const std::string& text);
std::vector<protocol::EntryId> entriesIn(const std::string& text);

/// The day of the calendar, counted in local time.
std::int64_t localDay(std::int64_t milliseconds);
int localHour(std::int64_t milliseconds);
std::string localDate(std::int64_t milliseconds);  // such as 2027-02-28

/// Whether players of this level have a feature: GameModelConst's ModuleOpenData_ID_.
bool isOpen(int feature, int level);

}  // namespace server
