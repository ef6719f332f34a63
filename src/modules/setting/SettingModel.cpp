#include "modules/setting/SettingModel.h"

#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/services/player.h"

namespace {

template <class Fits> SettingModel::Items illustrated(Fits fits)
{
    SettingModel::Items items;
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.illustrated() && fits(row)) items.push_back(&row);
    return items;
}

}  // namespace

SettingModel::Items SettingModel::getTypeHeros(int occupation)
{
    return illustrated(
        [occupation](const ItemData& row) { return row.kind() == "HeroData" && !row.hero().player && row.hero().occupation == occupation; });
}

SettingModel::Items SettingModel::getTypeItems(int type)
{
    return illustrated([type](const ItemData& row) { return (row.kind() == "EquipData" || row.kind() == "PetData") && row.type() == type; });
}

SettingModel::Items SettingModel::getRarityItems(const Items& items, int rarity)
{
    Items chosen;
    std::ranges::copy_if(items, std::back_inserter(chosen), [rarity](const ItemData* item) { return item->rarity() == rarity; });
    return chosen;
}

void SettingModel::setPlayerSettingsVo(const protocol::PlayerSettingsVo& settings)
{
    illustrateProgress_ = settings.illustrateProgress;
    gotItems_ = settings.gotItems;
}

SettingModel::Progress SettingModel::getCurrentHandbookCount(int packType) const
{
    for (const auto& row : illustrateProgress_)
        if (row.size() == 3 && row[0] == packType) return {row[1], row[2]};
    return {};
}
