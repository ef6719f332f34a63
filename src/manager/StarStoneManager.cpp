#include "manager/StarStoneManager.h"

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

using protocol::PackItemPtr;

void StarStoneManager::reload()
{
    ServiceAction::makeRequest(
        protocol::ItemService::getPackRequest(protocol::GameModelConst::GridPackVo_PACK_TYPE_WAR_SOUL),
        [this](const protocol::GridPackVo& pack) { pack_ = pack; },
        [](const protocol::AppException* error) {
            if (error) ErrorMessageManager::showError(error->sn);
        });
}

void StarStoneManager::updateStarStoneVo(protocol::EntryId entryId, const PackItemPtr& stone)
{
    if (pack_) mergePackItem(pack_.change().items, entryId, stone);
}

void StarStoneManager::removeStarStoneVo(const std::vector<protocol::EntryId>& entryIds)
{
    if (!pack_) return;
    std::erase_if(pack_.change().items, [&](const PackItemPtr& stone) { return std::ranges::find(entryIds, stone->id) != entryIds.end(); });
}

template <class Test> PackItemPtr StarStoneManager::find(Test test) const
{
    if (!pack_) return nullptr;
    const auto found = std::ranges::find_if(pack_->items, test);
    return found == pack_->items.end() ? nullptr : *found;
}

PackItemPtr StarStoneManager::getStarStoneVo(protocol::EntryId entryId) const
{
    return find([entryId](const PackItemPtr& stone) { return stone->id == entryId; });
}

PackItemPtr StarStoneManager::getStarStoneVo2(const protocol::Id& stoneId) const
{
    return find([&stoneId](const PackItemPtr& stone) { return stone->extension && stone->extension->id == stoneId; });
}

PackPtr StarStoneManager::getStarStonePack()
{
    if (!pack_) return nullptr;
    sortByKey(pack_.change().items, [](const protocol::PackItemVo& stone) {
        const auto row = DataCache::getWarSoulData(stone.itemId);
        std::int64_t key = row ? row->rarity() * 100 : 0;
        if (!stone.extension) return key;
        const auto wearer = stone.extension->heroId.none() ? nullptr : PlayerHeroManager::getInstance().getPlayerHeroVo(stone.extension->heroId);
        return key + stone.extension->level + (wearer ? 1000 - wearer->lineup : 0);
    });
    return pack_.get();
}
