#pragma once
#include "protocol/services/common.h"

/// What a hero has gained by his advance. A touch leads to the next one.
struct JinJieSuccesView {
    static void show(const protocol::PlayerHeroVo& before, const protocol::PlayerHeroVo& after);
};
