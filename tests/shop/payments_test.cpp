// A payment passes through three hands, and any of them may fail: the gold comes exactly once.
#include <gmock/gmock.h>

#include "manager/PlayerManager.h"
#include "modules/buyVip/BuyViewModule.h"
#include "modules/buyVip/Payments.h"
#include "protocol/services/player.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"
#include "stage/devices.h"
#include "stage/native/desktop.h"
#include "test_app.h"

namespace {

using testing::IsEmpty;
using testing::SizeIs;

class PaymentsTest : public testing::Test {
protected:
    PaymentsTest()
    {
        enter("宋江");
        before = gold();
    }

    void enter(const std::string& name)
    {
        app.login(name, "new");
        app.wait("MainView3");
    }
    stage::DesktopIAPHelper& store() { return static_cast<stage::DesktopNative&>(*app.app().devices().native).iapHelper; }
    static std::int64_t gold() { return PlayerManager::getInstance().getPlayerInfo()->gold; }

    /// The store takes the order, and says nothing yet.
    void order(const std::string& goods = "gold_100")
    {
        store().ordered = nullptr;
        Payments::getInstance().buy(goods);
        EXPECT_TRUE(BusyScene::shown());
    }
    /// A receipt comes, and whatever follows from it.
    void receive(const std::string& receipt)
    {
        store().complete(receipt);
        settle();
    }
    void settle()
    {
        app.step(0.2);
        app.until([this] { return app.app().devices().http->underWay() == 0; });
        app.step(0.2);
    }
    /// The account service answers so.
    void answer(stage::HttpAnswer answer)
    {
        app.app().devices().http = std::make_unique<stage::ScriptedHttp>(app.app().queue(), [answer](const auto&) { return answer; });
    }

    TestApp app;
    std::int64_t before = 0;
};

TEST_F(PaymentsTest, BringGoldOnceHoweverOftenTheReceiptComes)
{
    order();
    receive("gold_100 1");
    EXPECT_FALSE(BusyScene::shown());
    EXPECT_EQ(gold(), before + 200) << "the first one is doubled";
    EXPECT_THAT(store().open, IsEmpty());
    receive("gold_100 1");
    EXPECT_EQ(gold(), before + 200);
    EXPECT_THAT(store().open, IsEmpty()) << "accepted again, or the store would offer it for ever";
    EXPECT_EQ(app.log.find("gold_100 1"), app.log.npos) << "a receipt is worth money";
}

TEST_F(PaymentsTest, BringWhatTheWindowPromises)
{
    for (const int bonus : {500, 25}) {  // for the first one, and later by the VIP level
        BuyViewModule::openBuyVipView();
        app.wait("Text_YuanBaoShu02#2");
        EXPECT_EQ(app.textOf("Text_YuanBaoShu02#2"), std::to_string(bonus) + " ");
        const std::int64_t had = gold();
        order("gold_500");
        receive("gold_500 " + std::to_string(bonus));
        EXPECT_EQ(gold(), had + 500 + bonus);
        SceneManager::removeAllUI();
    }
}

TEST_F(PaymentsTest, EndTheVeilWhenTheStoreTakesNoMoney)
{
    for (const bool cancelled : {true, false}) {
        order();
        store().fail(cancelled);
        app.step(0.1);
        EXPECT_FALSE(BusyScene::shown());
    }
    order();
    app.step(61);
    EXPECT_FALSE(BusyScene::shown()) << "a store that says nothing";
    receive("gold_100 late");
    EXPECT_EQ(gold(), before + 200);
}

TEST_F(PaymentsTest, StayOpenUntilTheAccountServiceHasAcceptedThem)
{
    const stage::HttpAnswer answers[] = {{stage::HttpError::timeout, 0, ""}, {stage::HttpError::none, 200, "<html>"},
        {stage::HttpError::none, 200, "{}"}, {stage::HttpError::none, 200, "[0]"}, {stage::HttpError::none, 200, R"({"status": 7})"},
        {stage::HttpError::status, 503, R"({"code": 503, "msg": "维护中"})"}};
    order();
    auto service = std::move(app.app().devices().http);
    for (const stage::HttpAnswer& each : answers) {
        answer(each);
        receive("gold_100 1");
        store().open.resize(1);
        EXPECT_FALSE(BusyScene::shown());
        EXPECT_EQ(gold(), before) << each.body;
        ASSERT_THAT(store().open, SizeIs(1)) << each.body;
    }
    order();
    app.step(31);
    EXPECT_TRUE(BusyScene::shown()) << "another try of the first says nothing about the second";
    store().fail(true);
    app.app().devices().http = std::move(service);
    app.step(30);  // he need not ask for it
    settle();
    EXPECT_EQ(gold(), before + 200);
    EXPECT_THAT(store().open, IsEmpty());
}

TEST_F(PaymentsTest, AreForTheirBuyerAlone)
{
    order();
    enter("李逵");
    const std::int64_t others = gold();
    order();
    receive("gold_100 2");
    EXPECT_EQ(gold(), others + 200) << "the other's may have been broken off";
    receive("gold_100 1");
    auto service = std::move(app.app().devices().http);
    answer({stage::HttpError::noConnection, 0, ""});
    receive("gold_500 new device");  // nobody has noted whose it is
    app.app().devices().http = std::move(service);

    enter("宋江");
    app.step(31);
    settle();
    EXPECT_EQ(gold(), before + 200);
    EXPECT_THAT(store().open, SizeIs(1));
    enter("李逵");
    app.step(31);
    settle();
    EXPECT_EQ(gold(), others + 200 + 500 + 25);
    EXPECT_THAT(store().open, IsEmpty());
}

TEST_F(PaymentsTest, SurviveTheEndOfGameAndServer)
{
    order();
    app.restart();
    store().ordered = nullptr;
    store().open = {"gold_100 1"};  // the store remembers what it has sold
    app.login("宋江", "new");
    app.wait("MainView3");
    Payments::restore();
    settle();
    EXPECT_EQ(gold(), before + 200);

    order();
    store().complete("gold_100 2");
    app.until([this] { return app.app().devices().http->underWay() > 0; }, 1);
    app.restart();  // the receipt may have been accepted, and its answer not heard
    store().ordered = nullptr;
    store().open = {"gold_100 2"};
    app.login("宋江", "new");
    app.wait("MainView3");
    Payments::restore();
    settle();
    EXPECT_EQ(gold(), before + 300) << "without a bonus for so little";
}

}  // namespace
