#include "samples.h"

#include <algorithm>
#include <stdexcept>

#include "game/data/DataCache.h"
#include "manager/PlayerManager.h"
#include "modules/fetchWayShow/FetchWayView.h"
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

namespace {

using protocol::DropItemVo;
using Const = protocol::GameModelConst;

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
    for (const char* kind : {"EquipData", "HeroDebrisData", "PetDebrisData", "PropsData", "PetData", "HeroData", "EquipDebrisData", "WarSoulData"})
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

void withVip(int level, std::int64_t paid, const std::function<void()>& open)
{
    protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    const protocol::PlayerInfo before = player;
    player.vipLevel = level, player.totalPayGold = paid;
    open();
    player = before;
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
        {"AttainPropsWindow", "one",
            [] {
                AttainPropsWindow::showWindow({{1001, 1}});
            }},
        {"AttainPropsWindow", "claimed",
            [] { AttainPropsWindow::showWindow(drops(8, 1'234'567), AttainPropsWindow::TITLE_TYPE_REBORM, {}, AttainPropsWindow::AWARD_STATE_GOT); }},
        {"AttainPropsWindow", "to claim",
            [] {
                AttainPropsWindow::showWindow(drops(5, 9999), AttainPropsWindow::TITLE_TYPE_DAILYTASK, {}, AttainPropsWindow::AWARD_STATE_CANGET);
            }},
        {"UsePropGetAwardWindow", "one",
            [] {
                UsePropGetAwardWindow::showView({{1001, 1}});
            }},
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
        {"NeedMoreGoldWindow", "first", [] { withVip(0, 0, [] { NeedMoreGoldWindow::showWindow(NeedMoreGoldWindow::NEED_MORE_GOLD); }); }},
        {"NeedMoreGoldWindow", "vip", [] { withVip(13, 1, [] { NeedMoreGoldWindow::showWindow(NeedMoreGoldWindow::NEED_MORE_VIP_LEVEL); }); }},
        {"NeedMoreStaminaAndEnergyWindow", "stamina",
            [] { NeedMoreStaminaAndEnergyWindow::showWindow(NeedMoreStaminaAndEnergyWindow::NEED_MORE_STAMINA); }},
        {"NeedMoreStaminaAndEnergyWindow", "prop",
            [&] { NeedMoreStaminaAndEnergyWindow::showWindow(NeedMoreStaminaAndEnergyWindow::NEED_MORE_PROPS, longestOnSale()); }},
        {"PackFullTipWindow", "heroes", [] { PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_HERO); }},
        {"PackFullTipWindow", "equipment", [] { PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_EQUIP); }},
        {"FriendFullTipWindow", "", FriendFullTipWindow::showWindow},
        {"PackExpandWindow", "short", [] { PackExpandWindow::showWindow({}, {}, 5, 25); }},
        {"PackExpandWindow", "long", [] { PackExpandWindow::showWindow({}, {}, 50, 9'876'543); }},
    };
}

void openSample(const std::string& window, const std::string& values)
{
    for (const Sample& sample : windowSamples())
        if (sample.window == window && (values.empty() || sample.values == values)) return sample.open();
    throw std::invalid_argument("no sample of " + window + " " + values);
}
