#pragma once
#include "game/data/DataCache.h"
#include "publicUi/Cell.h"

/// One way to an item: a section of the story that drops it, or a feature that sells or awards it.
class FetchWayItem : public Cell {
public:
    explicit FetchWayItem(const SectionData& section);
    /// `dropType` as in ItemObtainData.
    FetchWayItem(int dropType, int itemId);

private:
    FetchWayItem(const std::string& icon, const std::string& text, std::function<void()> go);
    void lock(const std::string& condition);
};
