#pragma once
#include <memory>
#include <vector>

#include "game/data/DataCache.h"
#include "publicUi/IconPanel.h"

/// What a section may leave behind: icons with names.
std::vector<std::shared_ptr<IconPanel>> dropsOf(const SectionData& section);
