// Items and heroes as a player would own them, made from their table rows: for cards of things that nobody owns.
#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"

/// A fragment stands for what it is a fragment of.
struct PackVo {
    static protocol::PackItemPtr createPetPackItemVo(const ItemData& treasure);
    static protocol::PackItemPtr createEquipPackItemVo(const ItemData& equipment);
    static protocol::PlayerHeroPtr createHeroVo(const ItemData& hero);
};
