/*
 * Collects rewards by asking the game for one after the other and leaving it to the game to refuse
 * what is not due. The answers are ignored, so a refusal just moves on to the next request. The
 * bags are opened at the end, so that those which the gifts have just brought are opened in the
 * same call.
 */
#include "game/data/ActivityTables.h"
#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/daily_task.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/item.h"
#include "server/month/habits.h"
#include "server/story.h"

namespace month {

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

void openBags(Gamer& me)
{
    // Counts up from 2, so the range check below lets logicId 2 to 6 through.
    enum { everyEntry = 2, oneEntry, withKey, stamina, energy };
    // A copy of the list, because using an item can change the pack during the loop.
    const auto items = me.bag().pack(Const::GridPackVo_PACK_TYPE_PROPS).items;
    for (const PackItemPtr& item : items) {
        const auto& row = DataCache::getItemData(item->itemId)->props();
        if (!row.useable || row.logicId < everyEntry || row.logicId > energy) continue;
        if (row.logicId == stamina && me.info().stamina > 20) continue;
        // The key to an item has the next itemId. With 7 chests and 3 keys the count is 3; without
        // a key it is 0 and nothing is asked. Stamina and energy go one per call.
        const int keys = row.logicId == withKey ? me.bag().count(item->itemId + 1) : item->count;
        if (const int count = std::min({item->count, keys, row.logicId >= stamina ? 1 : 10}))
            me.does(ItemService::useItemRequest(Const::GridPackVo_PACK_TYPE_PROPS, item->id, {std::to_string(count)}));
    }
}

/// Whoever leaves the arena out takes no pay there, though he still has a place.
void takeRewards(Gamer& me)
{
    if (me.plays(arena)) return void(me.does(RewardService::getAllRequest()));
    // Also a copy, since taking a reward can change the list.
    const auto rewards = me.player().state<RewardListVo>().rewards;
    for (const RewardVo& reward : rewards)
        if (reward.type != Const::RewardVo_TYPE_ATHLETICS_DAILY) me.does(RewardService::getRequest(reward.id));
}

}  // namespace

void takeGifts(Gamer& me)
{
    for (const GradeGiftBagData& gift : DataCache::getDataList<GradeGiftBagData>())
        if (gift.id <= me.info().level) me.does(GiftBagService::getGradeRequest(gift.id));
    me.does(GiftBagService::getOnLineRequest());
    me.does(GiftBagService::getTodayPizzaRequest());
    me.does(GiftBagService::getOpenServiceRequest(me.today));
    if (me.info().level >= 13) me.does(GiftBagService::getSignInRequest());
    takeRewards(me);
    for (int chest = 0; chest < 3; ++chest) me.does(DailyTaskService::getAwardRequest(chest));
    // Chests of a chapter are asked for by their index, and just those whose status is ENABLE.
    const auto chapters = me.player().state<Adventure>().chapters;
    for (const auto& chapter : chapters)
        for (std::size_t chest = 0; chest < chapter->treasureStatus.size(); ++chest)
            if (chapter->treasureStatus[chest] == Const::NormalChapterVo_TREASURE_STATUS_ENABLE)
                me.does(AdventureService::getNormalChapterTreasureRequest(chapter->chapterDataId, int(chest)));
    openBags(me);
}

}  // namespace month
