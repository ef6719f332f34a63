#pragma once
#include <algorithm>

#include "game/data/AdventureTables.h"

/// How many star chests a chapter has.
inline int chestCount(const ChapterData& chapter)
{
    return int(std::ranges::count_if(chapter.treasureItemIds, [](int id) { return id != 0; }));
}

/// The stars that one of them needs, counted from 0. Where the stars cannot be shared evenly, the last one needs fewer than there are.
inline int starsForChest(const ChapterData& chapter, int index) { return chapter.starTotal / chestCount(chapter) * (index + 1); }
