#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/PropsColumns.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "publicUi/BuyAndExchangeWindow.h"
#include "publicUi/CentralErrorWindows.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/PropInfoWindow.h"
#include "windows_test.h"

namespace {

using Const = protocol::GameModelConst;
using Stamina = NeedMoreStaminaAndEnergyWindow;

constexpr int staminaPill = 1001;

TEST_F(WindowsTest, TheBackKeyClosesWhatLiesOnTop)
{
    const auto back = [this] {
        app.app().keys().release(stage::Key::Back);
        app.frame();
    };
    back();
    Stamina::showWindow(Stamina::NEED_MORE_STAMINA);
    PropInfoWindow::showWindow(*DataCache::getPropsData(staminaPill));
    CommonHintWindow::showWindow({}, {}, "?");
    back();
    EXPECT_FALSE(shown("CommonHintWindow"));
    EXPECT_TRUE(shown("PropInfoWindow"));
    back();
    EXPECT_FALSE(shown("PropInfoWindow"));
    EXPECT_TRUE(shown("NeedMoreStaminaAndEnergyWindow"));
    back();
    EXPECT_FALSE(shown("NeedMoreStaminaAndEnergyWindow"));
}

TEST_F(WindowsTest, StaminaIsBoughtAndUsedWhereItIsMissing)
{
    const auto number = [&](const char* name) { return std::stoi(app.textOf(name)); };
    const auto& packs = PackageManager::getInstance();
    const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    Stamina::showWindow(Stamina::NEED_MORE_STAMINA);
    app.step(0.5);
    const ShopPropsData& goods = *DataCache::getShopPropsData(staminaPill);
    EXPECT_EQ(number("Text_YuanBao"), goods.initPrice);
    const int owned = number("Text_YongYouShu"), today = goods.vipBuyTimes[std::size_t(player.vipLevel)];
    for (int bought = 1; bought <= today; ++bought) {
        app.server().command("delay shop.buy 0.3");
        app.tap("Btn_GouMai");
        app.tap("Btn_GouMai");  // ignored while the first is under way
        ASSERT_TRUE(app.until([&] { return number("Text_YongYouShu") == owned + bought; }));
        app.step(0.2);
        EXPECT_EQ(number("Text_YuanBao"), goods.initPrice + goods.addPrice * std::min(bought, goods.limitPriceCount));
        EXPECT_EQ(player.staminaBuyTimes, bought);
    }
    app.tap("Btn_GouMai");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("购买次数达到上限"));
    EXPECT_FALSE(shown("NeedMoreStaminaAndEnergyWindow"));
    app.tap("Button_QueDing");
    EXPECT_TRUE(app.opened("BuyVipView"));

    Stamina::showWindow(Stamina::NEED_MORE_STAMINA);
    const int before = player.stamina;
    app.tap("Btn_ShiYong");
    app.waitGone("NeedMoreStaminaAndEnergyWindow");
    EXPECT_EQ(player.stamina, before + 30);
    EXPECT_EQ(packs.getPropsNum(staminaPill), owned + today - 1);
}

class RichWindowsTest : public WindowsTest {
protected:
    RichWindowsTest() : WindowsTest("rich") {}
};

/// Once the price has stopped rising this window tells one step more than the picker; what is paid is the picker's price.
TEST_F(RichWindowsTest, TheServerChargesThePriceOfThePicker)
{
    const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    const ShopPropsData& goods = *DataCache::getShopPropsData(staminaPill);
    Stamina::showWindow(Stamina::NEED_MORE_STAMINA);
    app.step(0.5);
    for (int bought = 0; bought <= goods.limitPriceCount; ++bought) {
        const auto gold = player.gold;
        app.tap("Btn_GouMai");
        ASSERT_TRUE(app.until([&] { return player.staminaBuyTimes == bought + 1; }));
        EXPECT_EQ(gold - player.gold, BuyAndExchangeWindow::getPrice(goods, 1, bought)) << bought;
    }
    EXPECT_EQ(std::stoi(app.textOf("Text_YuanBao")), BuyAndExchangeWindow::getPrice(goods, 1, goods.limitPriceCount) + goods.addPrice);
}

TEST_F(WindowsTest, AFullPackIsExpanded)
{
    const auto size = [] { return PackageManager::getInstance().getEquipListData()->size; };
    const int before = size();
    PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_WAR_SOUL);
    EXPECT_FALSE(shown("PackFullTipWindow"));
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("背包已满"));
    app.waitGone("text_tishineirong");
    PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_EQUIP);
    PackFullTipWindow::showWindow(Const::GridPackVo_PACK_TYPE_PROPS);
    EXPECT_EQ(SceneManager::uiCount(), 1);
    EXPECT_FALSE(shown("Button_QiangHua"));
    app.tap("Button_KuoChong");
    app.waitGone("PackFullTipWindow");
    EXPECT_EQ(size(), before + 5);
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("扩充成功"));

    int asked = 0;
    PackExpandWindow::showWindow(
        {}, [&] { ++asked; }, 5, 25);
    app.tap("btn_quxiao");
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(SceneManager::uiCount(), 0);
}

TEST_F(WindowsTest, WhatIsMissingToTheNextVipLevel)
{
    const struct {
        int vip;
        std::int64_t paid;
        int gift;
        std::string missing;
    } cases[] = {
        {0, 0, 1087, std::to_string(DataCache::getVipData(1)->totalGold) + "元宝"},
        {3, 1200, DataCache::getVipGiftBagData(4)->vipGiftBagId, std::to_string(DataCache::getVipData(4)->totalGold - 1200) + "元宝"},
        {14, 9'999'999, 1214, "您已是最高等级"},
    };
    for (const auto& each : cases) {
        protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        player.vipLevel = each.vip, player.totalPayGold = each.paid;
        NeedMoreGoldWindow::showWindow(NeedMoreGoldWindow::NEED_MORE_GOLD);
        EXPECT_THAT(app.textOf("NeedMoreGoldWindow"), HasSubstr(each.missing));
        EXPECT_EQ(shown("Txt_ShouChongDaLiBao"), each.vip == 0);
        const std::string first = DataCache::getItemData(each.gift)->props().logicParams[0];
        EXPECT_THAT(app.textOf("ListView_LieBiao"), HasSubstr(DataCache::getItemData(std::stoi(first))->name()));
        SceneManager::removeAllUI();
    }
}

}  // namespace
