#include "samples.h"

#include <algorithm>
#include <stdexcept>

#include "conf.h"
#include "game/base/GameSystem.h"
#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemTables.h"
#include "game/data/ShopTables.h"
#include "manager/PlayerManager.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "modules/playerUpdate/HeroFightUpgradeView.h"
#include "modules/reconnect/view/ReconnectHintUI.h"
#include "modules/reconnect/view/ReconnectUI.h"
#include "modules/splitPacket/splitPacket.h"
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
#include "scenes/SceneManager.h"

namespace {

using protocol::DropItemVo;
using Const = protocol::GameModelConst;
using Attain = AttainPropsWindow;
using Missing = NeedMoreStaminaAndEnergyWindow;

/// The item with the longest name of all that fit, and the longest description among those.
template <class Fits> const ItemData& longestOf(Fits fits)
{
    const auto length = [&](const ItemData& item) { return fits(item) ? item.name.size() * 1000 + item.intro.size() : 0; };
    return *std::ranges::max_element(DataCache::getDataList<ItemData>(), {}, length);
}
const ItemData& longest(std::string_view kind)
{
    return longestOf([kind](const ItemData& item) { return item._class == kind; });
}

std::vector<DropItemVo> drops(std::size_t amount, int count)
{
    std::vector<DropItemVo> list;
    if (amount > 1) list.push_back({longestOf([](const ItemData& item) { return item.suitDataId > 0; }).id, count});  // it glows
    for (const char* kind : {"HeroDebrisData", "PetDebrisData", "PropsData", "PetData", "HeroData", "EquipDebrisData", "WarSoulData"})
        if (list.size() < amount) list.push_back({longest(kind).id, count});
    return list;
}

protocol::RecruitedResultVo recruit(int kind, const HeroData& hero, int nextCount)
{
    return {kind, {PackVo::createHeroVo(hero)}, 0, nextCount, 0, 0};
}

/// What one hero says of himself.
const HeroData& talkativeHero()
{
    const auto length = [](const ItemData& item) { return item._class == "HeroData" ? item.nickname.size() + item.starIntro.size() : 0; };
    return *std::ranges::max_element(DataCache::getDataList<ItemData>(), {}, length);
}

int longestOnSale()
{
    const auto length = [](const ShopPropsData& goods) { return goods.shopItemName.size(); };
    return std::ranges::max_element(DataCache::getDataList<ShopPropsData>(), {}, length)->id;
}

const ItemData& foundEverywhere()
{
    const auto ways = [](const ItemObtainData& row) {
        return 5 - std::ranges::count(row.sectionDataIds, 0) + 5 - std::ranges::count(row.dropTypes, 0);
    };
    return *DataCache::getItemData(std::ranges::max_element(DataCache::getDataList<ItemObtainData>(), {}, ways)->id);
}

/// As another player would see it.
void as(const std::function<void(protocol::PlayerInfo&)>& change, const std::function<void()>& open)
{
    protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    const protocol::PlayerInfo before = player;
    change(player);
    open();
    player = before;
}
void withVip(int level, std::int64_t paid, int error)
{
    as([&](auto& player) { player.vipLevel = level, player.totalPayGold = paid; }, [error] { NeedMoreGoldWindow::showWindow(error); });
}
void withLevel(int level)
{
    as([level](auto& player) { player.level = level; }, [] { HeroFightUpgradeView::show(); });
}

void offerSecondPack()
{
    const std::string platform = GameSystem::platform();
    GameSystem::pretend("android");
    conf::getCurrent().split = 0;  // a build that came without it
    splitPacket::offer();
    GameSystem::pretend(platform);
}

}  // namespace

std::vector<Sample> windowSamples()
{
    const auto nothing = [](int) {};
    const ItemData &pill = *DataCache::getItemData(1001), &prop = longest("PropsData");
    const auto& exchange = DataCache::getDataList<AthleticsExchangeData>();
    return {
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
        {"GetHeroWindow", "drawn", [] { GetHeroWindow::showDrawn(talkativeHero().id, false); }},
        {"FetchWayView", "none", [] { FetchWayView::show(*DataCache::getItemData(1)); }},
        {"FetchWayView", "many", [] { FetchWayView::show(foundEverywhere()); }},
        {"NeedMoreGoldWindow", "first", [] { withVip(0, 0, NeedMoreGoldWindow::NEED_MORE_GOLD); }},
        {"NeedMoreGoldWindow", "vip", [] { withVip(13, 1, NeedMoreGoldWindow::NEED_MORE_VIP_LEVEL); }},
        {"NeedMoreStaminaAndEnergyWindow", "stamina", [] { Missing::showWindow(Missing::NEED_MORE_STAMINA); }},
        {"NeedMoreStaminaAndEnergyWindow", "prop", [&] { Missing::showWindow(Missing::NEED_MORE_PROPS, longestOnSale()); }},
        {"PackFullTipWindow", "heroes", [] { PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_HERO); }},
        {"PackFullTipWindow", "equipment", [] { PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_EQUIP); }},
        {"FriendFullTipWindow", "", FriendFullTipWindow::showWindow},
        {"PackExpandWindow", "short", [] { PackExpandWindow::showWindow({}, {}, 5, 25); }},
        {"PackExpandWindow", "long", [] { PackExpandWindow::showWindow({}, {}, 50, 9'876'543); }},
        {"HeroFightUpgradeView", "short", [] { withLevel(2); }},
        {"HeroFightUpgradeView", "long", [] { withLevel(100); }},
        {"ReconnectHintUI", "", [] { SceneManager::addUI(std::make_shared<ReconnectHintUI>()); }},
        {"ReconnectUI", "", [] { SceneManager::addUI(std::make_shared<ReconnectUI>()); }},
        {"splitPacket", "", offerSecondPack},
    };
}

void openSample(const std::string& window, const std::string& values)
{
    for (const Sample& sample : windowSamples())
        if (sample.window == window && (values.empty() || sample.values == values)) return sample.open();
    throw std::invalid_argument("no sample of " + window + " " + values);
}
