#pragma once
#include <vector>

#include "game/data/DataCache.h"
#include "manager/pack_merge.h"
#include "protocol/services/common.h"

/// Whom and what the furnace takes. It works on lists of its own: those of heroes and packs stay in their order.
struct DecomposeModel {
    enum Page { VIEW_TYPE_DECOMPOSE, VIEW_TYPE_REBORM };
    enum Kind { VIEW_TYPE_SELECT_HERO, VIEW_TYPE_SELECT_EQUIP, VIEW_TYPE_SELECT_PET };

    // What is worth least comes first.
    static std::vector<protocol::PlayerHeroPtr> getHeroes(Page page);
    static PackItems getPieces(Kind kind);

    /// What is in a slot.
    struct Material {
        protocol::Id id;  // the hero's, or the own one of a piece
        const ItemData* row = nullptr;
        protocol::PlayerHeroPtr hero;
    };
    static std::vector<Material> getMaterials(Page page, Kind kind);
    /// The player is asked before it is melted down.
    static bool precious(const ItemData& row, Kind kind);
};
