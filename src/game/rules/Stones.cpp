#include "game/rules/Stones.h"

#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"

namespace rules::stones {

namespace {

struct State {
    std::int64_t step;  // each level needs so much more than the one before
    std::int64_t level, exp;
    std::int64_t born;
};

State stateOf(const protocol::PackItemVo& stone)
{
    const auto row = DataCache::getWarSoulData(stone.itemId);
    const auto* own = std::get_if<protocol::WarSoulExtensionVo>(&stone.extension);
    return {row ? row->warSoul().addLevelExp : 0, own ? own->level : 0, own ? own->exp : 0, row ? row->warSoul().provideExp : 0};
}

}  // namespace

bool isFood(const ItemData& kind) { return kind.warSoul().effectType == protocol::GameModelConst::EffectTypeData_EFFECT_TYPE_WARSOUL_EXP; }

std::int64_t toNextLevel(const protocol::PackItemVo& stone)
{
    const State now = stateOf(stone);
    return (now.level + 1) * now.step;
}

std::int64_t worth(const protocol::PackItemVo& stone)
{
    const State now = stateOf(stone);
    return now.born + now.exp + now.step * now.level * (now.level + 1) / 2;
}

Growth growth(const protocol::PackItemVo& stone, std::int64_t food)
{
    const State now = stateOf(stone);
    Growth grown{0, now.exp + food};
    if (now.step <= 0) return grown;
    for (std::int64_t need = toNextLevel(stone); grown.exp > need; need += now.step) {
        grown.exp -= need;
        ++grown.levels;
    }
    return grown;
}

}  // namespace rules::stones
