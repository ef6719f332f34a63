// More places in a pack, for gold.
#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "publicUi/CentralErrorWindows.h"
#include "scenes/BusyScene.h"

using Const = protocol::GameModelConst;

protocol::PackSizeVo PackageManager::getPackSize(int packType) const
{
    if (packType == Const::GridPackVo_PACK_TYPE_HERO) {
        const auto heroes = PlayerHeroManager::getInstance().getHeroListWithoutSort();
        return heroes ? protocol::PackSizeVo{heroes->heroPackMaxSize, heroes->expandTimes} : protocol::PackSizeVo{};
    }
    const PackPtr held = pack(packType);
    return held ? protocol::PackSizeVo{held->size, held->expandTimes} : protocol::PackSizeVo{};
}

void PackageManager::expand(int packType, std::function<void(const protocol::PackSizeVo*)> done)
{
    const bool heroes = packType == Const::GridPackVo_PACK_TYPE_HERO;
    expansion_.ask(
        heroes ? protocol::PlayerService::expandHeroPackRequest() : protocol::ItemService::expandRequest(packType),
        [this, packType, done](const protocol::PackSizeVo& size) {
            updateSize(packType, size);
            done(&size);
            ErrorMessageManager::showTip("扩充成功！");
            dispatchEvent(UPDATE_PACKAGE_EXPAND_INFO);
        },
        [done](const protocol::AppException* error) {
            done(nullptr);
            ErrorMessageManager::showError(error);
        },
        BusyScene::hold());
}

void PackageManager::packExpandRequest(int packType, int expandTimes, std::function<void(const protocol::PackSizeVo&)> expanded)
{
    const rules::Expansion terms = rules::expansion(packType, expandTimes);
    if (terms.slots == 0) return;
    const auto buy = [this, packType, expanded = std::move(expanded)] {
        expand(packType, [expanded](const protocol::PackSizeVo* size) {
            if (size && expanded) expanded(*size);
        });
    };
    PackExpandWindow::showWindow(buy, {}, terms.slots, terms.gold);
}
