#include "modules/sell/SellModel.h"

#include "game/rules/Selling.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

namespace {

template <class Thing> std::vector<protocol::Shared<Thing>> offered(std::vector<protocol::Shared<Thing>> things)
{
    std::erase_if(things, [](const auto& thing) { return !rules::sellable(*thing); });
    std::ranges::reverse(things);
    return things;
}

}  // namespace

std::vector<protocol::PlayerHeroPtr> SellModel::heroes()
{
    const auto pack = PlayerHeroManager::getInstance().getHeroList();
    return pack ? offered(pack->heroVos) : std::vector<protocol::PlayerHeroPtr>{};
}

PackItems SellModel::equipment()
{
    const PackPtr pack = PackageManager::getInstance().getEquipListData();
    PackItems items = pack ? pack->items : PackItems{};
    EquipmentModel::sort(items);
    return offered(std::move(items));
}

PackItems SellModel::props()
{
    const PackPtr pack = PackageManager::getInstance().getPropListData();
    return pack ? offered(pack->items) : PackItems{};
}
