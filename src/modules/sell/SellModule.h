#pragma once
#include "protocol/game_model_const.h"

struct SellModule {
    enum class sellType {
        hero = protocol::GameModelConst::GridPackVo_PACK_TYPE_HERO,
        equip = protocol::GameModelConst::GridPackVo_PACK_TYPE_EQUIP,
        prop = protocol::GameModelConst::GridPackVo_PACK_TYPE_PROPS
    };
    /// Where the player sells many at once.
    static void opeSellView(sellType type);
};
