/*
 * Takes notice of paid goods, finds the role and the goods they are for, and credits the gold. An
 * unknown role or unknown goods are refused before anything changes.
 */
#include <algorithm>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Payments.h"
#include "protocol/game_model_const.h"
#include "server/activities.h"
#include "server/game.h"
#include "server/payments.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

const Service paymentService([](ServiceTable& table) {
    table.receive<PaidGoods>([](Game& game, const PaidGoods& paid) {
        const Player* player = game.role(paid.account, paid.serverId);
        const PaymentData* goods = goodsNamed(paid.goods);
        require(player, roleMissing);
        require(goods, noSuchGoods);
        credit(game.change(*player), *goods);
    });
});

}  // namespace

// The result points into the cached table and is not owned by the caller; it is null if no goods
// have that name.
const PaymentData* goodsNamed(std::string_view name)
{
    const auto& all = DataCache::getDataList<PaymentData>();
    const auto found = std::ranges::find(all, name, &PaymentData::theThirdGoodsId);
    return found == all.end() ? nullptr : &*found;
}

void credit(Player& player, const PaymentData& goods)
{
    PlayerInfo& info = player.info;
    recharged(player, goods.gold);
    // A total of 0 marks the first payment, so this must come before the total rises.
    if (info.totalPayGold == 0)
        player.award(Const::RewardVo_TYPE_FIRST_PAYMENT, giftContents(constant(Const::GameConstData_KEY_PAYMENT_FIRST_GIFT).value));
    // The bonus goes by the VIP level before this payment, which is raised further down.
    player.gainGold(goods.gold + rules::paymentBonus(goods, info.vipLevel));
    info.totalPayGold += goods.gold;
    // A payment can raise the level but not lower it, even if the player has a higher one than his
    // total would give.
    info.vipLevel = std::max(info.vipLevel, rules::vipLevelFor(info.totalPayGold));
}

}  // namespace server
