/*
 * Enters the windows that several features share, mostly once with little content and once with as
 * much as the tables give. The list is built when windowSamples asks for it, and each window opens
 * only when its own function is called, so tables are read at both moments. Small helpers find the
 * longest texts, build a recruiting result around one hero, or open the gold window under another
 * VIP level by way of openAs.
 */
#include <algorithm>

#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/HeroLooks.h"
#include "protocol/game_model_const.h"
#include "publicUi/AttainPropsWindow.h"
#include "publicUi/BuyAndExchangeWindow.h"
#include "publicUi/CentralErrorWindows.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/DescribleWindow.h"
#include "publicUi/GetHeroWindow.h"
#include "publicUi/PackVo.h"
#include "publicUi/PropInfoWindow.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "publicUi/UsePropWindow.h"
#include "samples.h"

namespace {

using Const = protocol::GameModelConst;
using Attain = AttainPropsWindow;
using Missing = NeedMoreStaminaAndEnergyWindow;

// The result holds exactly one hero; nextCount is the only other value that the samples vary, and
// the rest stays 0.
protocol::RecruitedResultVo recruit(int kind, const HeroData& hero, int nextCount)
{
    return {kind, {PackVo::createHeroVo(hero)}, 0, nextCount, 0, 0};
}

/// What one hero says of himself.
const HeroData& talkativeHero()
{
    // Looks are read for heroes only; any other item counts 0 and can win only if no hero has a
    // text.
    const auto length = [](const ItemData& item) {
        return item.kind() == "HeroData" ? item.looks().nickname.size() + item.looks().starIntro.size() : 0;
    };
    return *std::ranges::max_element(DataCache::getDataList<ItemData>(), {}, length);
}

int longestOnSale()
{
    // Counted in bytes, not characters; of equally long names the first in the table wins. The
    // table must have an entry, as the result is dereferenced at once.
    const auto length = [](const ShopPropsData& goods) { return goods.shopItemName.size(); };
    return std::ranges::max_element(DataCache::getDataList<ShopPropsData>(), {}, length)->id;
}

void withVip(int level, std::int64_t paid, int error)
{
    // openAs restores the record as soon as showWindow returns, so the level and the sum paid are
    // there only while the window is being made.
    openAs([&](auto& player) { player.vipLevel = level, player.totalPayGold = paid; }, [error] { NeedMoreGoldWindow::showWindow(error); });
}

const Samples shared([] {
    // Stands in for the callbacks that the buying and using windows demand; whatever number they
    // pass is dropped.
    const auto nothing = [](int) {};
    // The sample functions outlive this lambda. Capturing these references with [&] binds to the
    // items in DataCache, not to the locals, and so stays valid after the return. The callback
    // above is a real local, so it has to be captured by copy.
    const ItemData &pill = *DataCache::getItemData(1001), &prop = longestItem("PropsData");
    // Only the reference is taken here; front() runs when the exchange sample is opened and needs
    // at least one entry then.
    const auto& exchange = DataCache::getDataList<AthleticsExchangeData>();
    // The amounts decide what drops returns: 1 gives a single HeroDebrisData item, 5 the glowing
    // item and four kinds, 6 the glowing item and five, 8 the glowing item and all seven kinds.
    // The count is the same for every item of a list.
    return std::vector<Sample>{
        {"CommonHintWindow", "short", [] { CommonHintWindow::showNotice("好"); }},
        {"CommonHintWindow", "long",
            [] { CommonHintWindow::showWindow({}, {}, "您的账号在其他设备上登录，如果这不是您本人的操作，请尽快修改密码！是否重新登录？"); }},
        {"DescribleWindow", "short", [] { DescribleWindow::showWindow("每天五次"); }},
        {"DescribleWindow", "draw",
            [] {
                DescribleWindow::showTimeLimitHero({504, 531, 511});
            }},
        {"PropInfoWindow", "short", [&] { PropInfoWindow::showWindow(pill); }},
        {"PropInfoWindow", "long", [&] { PropInfoWindow::showWindow(prop); }},
        {"AttainPropsWindow", "one", [] { Attain::showWindow(drops(1, 1)); }},
        {"AttainPropsWindow", "level", [] { Attain::showWindow(drops(6, 10), Attain::TITLE_TYPE_LEVEL); }},
        {"AttainPropsWindow", "claimed", [] { Attain::showWindow(drops(8, 1'234'567), Attain::TITLE_TYPE_REBORM, {}, Attain::AWARD_STATE_GOT); }},
        {"AttainPropsWindow", "to claim", [] { Attain::showWindow(drops(5, 9999), Attain::TITLE_TYPE_DAILYTASK, {}, Attain::AWARD_STATE_CANGET); }},
        {"UsePropGetAwardWindow", "one", [] { UsePropGetAwardWindow::showView(drops(1, 1)); }},
        {"UsePropGetAwardWindow", "many", [] { UsePropGetAwardWindow::showView(drops(8, 1'234'567)); }},
        {"BuyAndExchangeWindow", "buy", [nothing] { BuyAndExchangeWindow::showView(*DataCache::getShopPropsData(1001), nothing, 0); }},
        {"BuyAndExchangeWindow", "exchange", [&exchange, nothing] { BuyAndExchangeWindow::showView(exchange.front(), nothing, 1); }},
        {"UsePropWindow", "short", [&, nothing] { UsePropWindow::showWindow(pill, nothing, 2); }},
        {"UsePropWindow", "long", [&, nothing] { UsePropWindow::showWindow(prop, nothing, 999); }},
        {"GetHeroWindow", "token", [] { GetHeroWindow::showRecruited(recruit(Const::PlayerShopVo_CONSTHAOHAN, *DataCache::getHeroData(214), 0)); }},
        {"GetHeroWindow", "star", [] { GetHeroWindow::showRecruited(recruit(Const::PlayerShopVo_CONSTSTAR, talkativeHero(), 10)); }},
        {"GetHeroWindow", "drawn", [] { GetHeroWindow::showDrawn(talkativeHero().id(), false); }},
        {"NeedMoreGoldWindow", "first", [] { withVip(0, 0, NeedMoreGoldWindow::NEED_MORE_GOLD); }},
        {"NeedMoreGoldWindow", "vip", [] { withVip(13, 1, NeedMoreGoldWindow::NEED_MORE_VIP_LEVEL); }},
        {"NeedMoreGoldWindow", "highest", [] { withVip(14, 2'345'678, NeedMoreGoldWindow::NEED_MORE_GOLD); }},
        {"NeedMoreStaminaAndEnergyWindow", "stamina", [] { Missing::showWindow(Missing::NEED_MORE_STAMINA); }},
        {"NeedMoreStaminaAndEnergyWindow", "prop", [&] { Missing::showWindow(Missing::NEED_MORE_PROPS, longestOnSale()); }},
        {"PackFullTipWindow", "heroes", [] { PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_HERO); }},
        {"PackFullTipWindow", "equipment", [] { PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_EQUIP); }},
        {"FriendFullTipWindow", "", FriendFullTipWindow::showWindow},
        {"PackExpandWindow", "short", [] { PackExpandWindow::showWindow({}, {}, 5, 25); }},
        {"PackExpandWindow", "long", [] { PackExpandWindow::showWindow({}, {}, 50, 9'876'543); }},
    };
});

}  // namespace
