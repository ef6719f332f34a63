/*
 * Enters the windows of the store and of buying VIP levels. Some samples only open a view; others
 * first put values into StoreModel or change the player through openAs, so that the view finds
 * them when it is made. The ten heroes of a draw are picked from the tables, not asked of the
 * server.
 */
#include <algorithm>

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/HeroColumns.h"
#include "modules/buyVip/BuyViewModule.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModel.h"
#include "modules/store/StoreModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/PackVo.h"
#include "samples.h"

namespace {

using Const = protocol::GameModelConst;

/// Ten heroes, those with the longest names first.
protocol::RecruitedResultVo ten(int nextCount)
{
    // Pointers into the table, so sorting moves no hero data; the entries stay owned by DataCache.
    std::vector<const HeroData*> heroes;
    for (const HeroData& hero : DataCache::getDataList<HeroData>())
        if (hero.kind() == "HeroData" && !hero.hero().player && hero.rarity() > 2) heroes.push_back(&hero);
    // Longest first, in bytes; heroes with equally long names keep the order of the table, which
    // makes the choice the same each time.
    std::ranges::stable_sort(heroes, std::ranges::greater(), [](const HeroData* hero) { return hero->name().size(); });
    protocol::RecruitedResultVo recruited{Const::PlayerShopVo_CONSTSTAR, {}, 0, nextCount, 0, 0};
    // Takes the first ten without a check, so at least ten heroes must pass the filter above.
    for (std::size_t i = 0; i < 10; ++i) recruited.playerHeroVos.push_back(PackVo::createHeroVo(*heroes[i]));
    return recruited;
}

void withVip(int level, std::int64_t paid)
{
    // The view is opened inside openAs, before the player's own level and payments are put back.
    openAs([&](auto& player) { player.vipLevel = level, player.totalPayGold = paid; }, BuyViewModule::openBuyVipView);
}

/// As the server would tell it.
void starGenerals(int nextCount, std::int64_t untilFree)
{
    // The model comes first, then the view. Both entries of the list get the same time, so neither
    // differs from the other.
    StoreModel::getInstance().setStoreVo({{{untilFree}, {untilFree}}, nextCount, 0, 0, {}, {}});
    StoreFactory::openEnlistStarWillView();
}

// The level must have an entry in the table, since the result is dereferenced unchecked.
const VipGiftBagData& bag(int level) { return *DataCache::getVipGiftBagData(level); }

// ten(9) and ten(0) show the same heroes and differ only in nextCount.
const Samples shop([] {
    return std::vector<Sample>{
        {"StoreView", "recruits", [] { StoreModule::openStoreView(); }},
        {"StoreView", "props", [] { StoreModule::openStoreView(StoreModule::VIEW_TYPE_PROPS); }},
        {"StoreView", "gift bags", [] { StoreModule::openStoreView(StoreModule::VIEW_TYPE_GIFT); }},
        {"StarWillEnlistView", "free", [] { starGenerals(0, 0); }},
        {"StarWillEnlistView", "waiting", [] { starGenerals(9, 259'199'000); }},
        {"EnlistOutcome10View", "next", [] { StoreFactory::openEnlistOutcome10View(ten(9)); }},
        {"EnlistOutcome10View", "sure", [] { StoreFactory::openEnlistOutcome10View(ten(0)); }},
        {"EnlistPreviewView", "", StoreFactory::openEnlistPreviewView},
        {"VipBuyWindow", "short", [] { StoreFactory::openBuyVipGiftView(bag(0)); }},
        {"VipBuyWindow", "long", [] { StoreFactory::openBuyVipGiftView(bag(14)); }},
        {"VipGiftPreviewView", "short", [] { StoreFactory::openBuyVipGiftPreviewView(bag(0)); }},
        {"VipGiftPreviewView", "long", [] { StoreFactory::openBuyVipGiftPreviewView(bag(14)); }},
        {"BuyVipView", "first", [] { withVip(0, 0); }},
        {"BuyVipView", "some", [] { withVip(3, 1200); }},
        {"BuyVipView", "all", [] { withVip(14, 2'345'678); }},
    };
});

}  // namespace
