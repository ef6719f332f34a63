#pragma once
#include "manager/pack_merge.h"
#include "protocol/services/common.h"

/// In which order and in which rows the hero list shows things.
struct HeroModel {
    using Heroes = std::vector<protocol::PlayerHeroPtr>;

    /// Fragments that make a hero come first, then by rarity and count.
    static PackItems sorted(PackItems debris);
    /// Those in the line-up, who come first, have rows of their own.
    static std::vector<Heroes> rowsOfHeroes(const Heroes& heroes, int inRow);
};
