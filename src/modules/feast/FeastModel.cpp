#include "modules/feast/FeastModel.h"

#include <algorithm>
#include <charconv>

#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/PropsColumns.h"
#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"

using Const = protocol::GameModelConst;

void FeastModel::setUpgradeFeastData(const protocol::FeastUpgradeVo& fed)
{
    if (!feast_) return;
    feast_->totalFriendlyLevel += fed.addLevel;
    const auto guest = std::ranges::find(feast_->feastHeroListVo, fed.heroId, &protocol::FeastHeroVo::heroId);
    if (guest != feast_->feastHeroListVo.end()) *guest = {fed.heroId, fed.friendlyLevel, fed.nowExperience, fed.odds};
}

int FeastModel::getNeededExperience(const protocol::FeastHeroVo& guest, const HeroData& hero)
{
    const auto& levels = DataCache::getDataList<FeastUpgradeData>();
    if (levels.empty()) return 0;
    const std::size_t next = std::min(std::size_t(std::max(0, guest.friendlyLevel)), levels.size() - 1);
    return levels[next].experience[hero.rarity() == Const::ItemData_RARITY_PURPLE ? 0 : 1];
}

std::string FeastModel::getName(const HeroData& hero)
{
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    return hero.hero().player && player ? player->name : hero.name();
}

std::vector<const FeastAdditionData*> FeastModel::getAdditions(const HeroData& hero)
{
    std::vector<const FeastAdditionData*> additions;
    for (const FeastAdditionData& row : DataCache::getDataList<FeastAdditionData>())
        if (row.occupation == hero.hero().occupation && row.rarity == hero.rarity()) additions.push_back(&row);
    return additions;
}

std::vector<AttrChange> FeastModel::getGained(const protocol::FeastUpgradeVo& fed)
{
    std::vector<AttrChange> gained;
    const auto hero = DataCache::getHeroData(fed.heroId);
    if (!hero) return gained;
    const auto additions = getAdditions(*hero);
    for (int level = std::max(1, fed.friendlyLevel - fed.addLevel + 1); level <= std::min(fed.friendlyLevel, int(additions.size())); ++level) {
        const FeastAdditionData& bonus = *additions[std::size_t(level) - 1];
        const auto same = std::ranges::find(gained, double(bonus.type), [](const AttrChange& change) { return change[0]; });
        if (same == gained.end()) gained.push_back({double(bonus.type), 0, double(bonus.value)});
        else (*same)[2] += bonus.value;
    }
    return gained;
}

PackItems FeastModel::getFood(const PackItems& props)
{
    PackItems food;
    std::ranges::copy_if(props, std::back_inserter(food), [](const auto& item) {
        const auto row = DataCache::getPropsData(item->itemId);
        return row && row->props().logicId == Const::PropsData_PROPS_LOGIC_ID_FEAST;
    });
    sortByKey(food, [](const protocol::PackItemVo& item) {
        const PropsData& row = *DataCache::getPropsData(item.itemId);
        return row.rarity() * getFavour(row);
    });
    return food;
}

int FeastModel::getFavour(const PropsData& food)
{
    const std::string& text = food.props().logicParams[0];
    int favour = 0;
    std::from_chars(text.data(), text.data() + text.size(), favour);
    return favour;
}
