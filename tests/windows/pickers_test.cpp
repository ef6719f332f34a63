#include "game/data/ArenaTables.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Limits.h"
#include "publicUi/BuyAndExchangeWindow.h"
#include "publicUi/UsePropWindow.h"
#include "windows_test.h"

namespace {

ShopPropsData goods(int price, int rise, int until)
{
    ShopPropsData row;
    row.id = 1001, row.initPrice = price, row.addPrice = rise, row.limitPriceCount = until;
    return row;
}

TEST_F(WindowsTest, EachPurchaseOfADayCostsMore)
{
    const struct {
        int count, bought;
        std::int64_t price;
    } cases[] = {{1, 0, 10}, {3, 0, 45}, {1, 2, 20}, {3, 2, 60}, {5, 100, 100}};
    for (const auto& each : cases) EXPECT_EQ(BuyAndExchangeWindow::getPrice(goods(10, 5, 3), each.count, each.bought), each.price);
    EXPECT_EQ(BuyAndExchangeWindow::getPrice(goods(10, 0, 0), 4, 7), 40);
}

TEST_F(WindowsTest, TheNumberToBuyKeepsToTheLimit)
{
    ShopPropsData row = goods(10, 5, 3);
    row.vipBuyTimes.fill(6);
    std::vector<int> bought;
    const auto buy = [&](int count) { bought.push_back(count); };
    const auto press = [&](const char* button, const char* count) {
        app.tap(button);
        EXPECT_EQ(app.textOf("text_goumaishuliang"), std::string(count) + " ") << button;
    };
    BuyAndExchangeWindow::showView(row, buy, 2);
    press("btn_jia", "2");
    EXPECT_EQ(app.textOf("text_yuanbaoshu"), "40 ");
    EXPECT_FALSE(shown("text_tishineirong"));
    press("btn_jiashi", "4");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("已达到购买上限"));
    press("btn_jianshi", "1");
    press("btn_jian", "1");
    app.tap("btn_ok");
    EXPECT_FALSE(shown("BuyAndExchangeWindow"));

    BuyAndExchangeWindow::showView(row, buy, 6);  // nothing left today
    press("btn_jian", "0");
    app.tap("btn_ok");
    EXPECT_TRUE(shown("BuyAndExchangeWindow"));
    app.tap("btn_quxiao");

    row.vipBuyTimes.fill(0);  // no limit
    BuyAndExchangeWindow::showView(row, {}, 500);
    press("btn_jiashi", "11");
    app.tap("btn_ok");
    EXPECT_TRUE(shown("BuyAndExchangeWindow")) << "nobody waits for the number";
    app.tap("btn_close_nor");

    BuyAndExchangeWindow::showView(DataCache::getDataList<AthleticsExchangeData>().front(), buy, 1);
    app.tap("btn_ok");
    EXPECT_THAT(bought, ElementsAre(1, 1));
}

TEST_F(WindowsTest, AsManyPropsAsCanBeUsedAtOnce)
{
    const struct {
        int chests, keys, owned;
        int most;
    } cases[] = {{3, 5, 3, 3}, {60, 70, 60, rules::mostUsedAtOnce}};
    const auto& packs = PackageManager::getInstance();
    const PropsData& chest = *DataCache::getPropsData(1012);
    ASSERT_EQ(packs.getPropsNum(1013), 0);
    UsePropWindow::showWindow(chest, {}, 5);
    EXPECT_FALSE(shown("UsePropWindow"));
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("钥匙"));
    for (const auto& each : cases) {
        const auto own = [&](int item, int count) {
            app.server().command("give " + std::to_string(item) + " " + std::to_string(count - packs.getPropsNum(item)));
            ASSERT_TRUE(app.until([&] { return packs.getPropsNum(item) == count; }));
        };
        own(1012, each.chests);
        own(1013, each.keys);
        int used = 0;
        UsePropWindow::showWindow(
            chest, [&](int count) { used = count; }, each.owned);
        EXPECT_THAT(app.textOf("text_goumaitishi04"), HasSubstr(fmt::format("使用{}个", each.most)));
        for (int i = 0; i < 6; ++i) app.tap("btn_jiashi");
        app.tap("btn_ok");
        EXPECT_EQ(used, each.most);
        SceneManager::removeAllUI();
    }
    UsePropWindow::showWindow(*DataCache::getPropsData(1001), {}, 120);
    EXPECT_THAT(app.textOf("text_goumaitishi04"), HasSubstr(std::to_string(rules::mostUsedAtOnce)));
}

}  // namespace
