#pragma once
#include <functional>
#include <vector>

#include "protocol/game_model_const.h"

struct SellModule {
    enum class sellType {
        hero = protocol::GameModelConst::GridPackVo_PACK_TYPE_HERO,
        equip = protocol::GameModelConst::GridPackVo_PACK_TYPE_EQUIP,
        prop = protocol::GameModelConst::GridPackVo_PACK_TYPE_PROPS
    };
    /// Where the player sells many at once.
    static void opeSellView(sellType type);

    /// Asks how many stars those may have that are to be chosen.
    static void opeStarLevelSellSelectView(sellType type, std::function<void(const std::vector<int>& stars)> choose);
};
