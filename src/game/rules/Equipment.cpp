#include "game/rules/Equipment.h"

#include "game/data/ItemData.h"
#include "protocol/game_model_const.h"

namespace rules {

using Const = protocol::GameModelConst;

namespace {

double byRarity(int rarity)
{
    switch (rarity) {
    case Const::ItemData_RARITY_GREEN: return 2;
    case Const::ItemData_RARITY_BLUE: return 4;
    case Const::ItemData_RARITY_PURPLE: return 7;
    default: return 1;
    }
}

double byKind(int type)
{
    switch (type) {
    case Const::ItemData_EQUIP_TYPE_WEAPON: return 2.5;
    case Const::ItemData_EQUIP_TYPE_ACC: return 1.5;
    default: return 1;
    }
}

}  // namespace

std::int64_t strengthenPrice(const EquipData& piece, int level)
{
    constexpr int dearFrom = 101;
    const double atLevel = double(level) * level + 5.0 * level + 9;
    return std::int64_t(atLevel * byRarity(piece.rarity()) * byKind(piece.type()) * (level >= dearFrom ? 1.5 : 1));
}

std::int64_t strengthenPrice(const EquipData& piece, int level, int to)
{
    std::int64_t sum = 0;
    for (; level < to; ++level) sum += strengthenPrice(piece, level);
    return sum;
}

}  // namespace rules
