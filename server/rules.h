#pragma once

#include "game/rules/Items.h"
#include "game/rules/Rules.h"

namespace server {

using rules::constant, rules::numbersIn, rules::openLevels, rules::giftContents, rules::expansion, rules::Expansion;

/// The ids of a text such as "12,15,", each of them once. Refuses when there are more than what they are chosen from.
std::vector<protocol::Id> idsIn(const std::string& text, std::size_t most);
std::vector<protocol::EntryId> entriesIn(const std::string& text, std::size_t most);

/// Whether players of this level have a feature: GameModelConst's ModuleOpenData_ID_.
bool isOpen(int feature, int level);

}  // namespace server
