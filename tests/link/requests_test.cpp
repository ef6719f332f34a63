#include "link_test.h"
#include "manager/ErrorMessageManager.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "publicUi/CentralErrorWindows.h"
#include "scenes/View.h"

using protocol::AppException;

namespace {

constexpr const char* tip = "text_tishineirong";
const auto askName = [] { return protocol::PlayerService::randomNameRequest(Const::HeroData_HERO_MALE); };

TEST_F(LinkTest, AnswersFindTheirCallersInAnyOrder)
{
    enter();
    std::vector<std::string> order;
    app.server().command("delay item.getPack 3");
    ServiceAction::makeRequest(protocol::ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_PROPS), [&](const protocol::GridPackVo& pack) {
        EXPECT_EQ(pack.type, Const::GridPackVo_PACK_TYPE_PROPS);
        order.push_back("pack");
    });
    ServiceAction::makeRequest(askName(), [&](const protocol::RandomNameVo& answer) {
        EXPECT_FALSE(answer.name.empty());
        order.push_back("name");
    });
    EXPECT_TRUE(app.until([&] { return order.size() == 2; }));
    EXPECT_THAT(order, testing::ElementsAre("name", "pack"));
}

TEST_F(LinkTest, ASlowAnswerShowsThatTheClientWaits)
{
    enter();
    bool answered = false;
    const auto ask = [&] { ServiceAction::makeRequest(askName(), [&](const protocol::RandomNameVo&) { answered = true; }); };
    ask();
    EXPECT_TRUE(app.until([&] { return answered; }, 0.9));
    EXPECT_FALSE(app.look(tip));

    app.server().command("delay player.randomName 3");
    answered = false;
    ask();
    app.step(0.9);
    EXPECT_FALSE(app.look(tip));
    app.step(0.3);
    EXPECT_THAT(app.textOf(tip), testing::StartsWith("正在连接中"));
    EXPECT_TRUE(app.until([&] { return answered; }));
    EXPECT_FALSE(app.look(tip));

    app.server().command("delay player.randomName 9");
    ask();
    app.step(1.5);
    EXPECT_TRUE(app.look(tip));
    ServiceManager::getInstance().closeSocket();
    EXPECT_FALSE(app.look(tip)) << "it would block the login view";
}

TEST_F(LinkTest, WithoutAConnectionARequestFailsAtOnceAndQuietly)
{
    std::optional<const AppException*> error;
    ServiceAction::makeRequest(askName(), {}, [&](const AppException* told) { error = told; });
    EXPECT_FALSE(error) << "callers do not expect it before their call returns";
    app.frame();
    app.frame();
    ASSERT_TRUE(error);
    EXPECT_EQ(*error, nullptr);
    app.step(1.5);
    EXPECT_FALSE(app.look(tip));
}

TEST_F(LinkTest, WhoeverStillWaitsHearsOfTheEndOfTheLine)
{
    for (const bool closes : {true, false}) {
        SCOPED_TRACE(closes ? "it closes" : "it falls silent");
        enter();
        std::optional<const AppException*> error;
        app.server().command("delay player.randomName 600");
        ServiceAction::makeRequest(askName(), {}, [&](const AppException* told) { error = told; });
        app.step(1);
        if (closes) app.server().command("drop");
        EXPECT_TRUE(app.until([&] { return error.has_value(); }, closes ? 1 : 95));
        EXPECT_EQ(error, nullptr);
        app.tap("ReconnectHintUI/Btn_FanHuiDengLu");
    }
}

/// One that asks on a tap.
class Asking : public Window {
public:
    Asking() : Window("Asking", "TiShi04")
    {
        onTap("Btn_GouMai", [this] {
            ++taps;
            askOnce("Btn_GouMai", askName(), [this](const protocol::RandomNameVo&) { ++answers; });
        });
        onTap("Btn_ShiYong", [this] { askBusy(askName(), [this](const protocol::RandomNameVo&) { ++answers; }); });
        closeOn("Btn_GuanBi");
    }
    int taps = 0, answers = 0;
};

TEST_F(LinkTest, AWindowAsksOneThingAtATime)
{
    enter();
    SceneManager::addUI(std::make_shared<Asking>());
    auto* window = dynamic_cast<Asking*>(app.look("Asking"));
    const auto slowly = [this] { app.server().command("delay player.randomName 0.5"); };
    slowly();
    for (int i = 0; i < 3; ++i) app.tap("Asking/Btn_GouMai");
    EXPECT_EQ(window->taps, 1) << "the button waits";
    app.tap("Asking/Btn_ShiYong");
    EXPECT_FALSE(BusyScene::shown()) << "one request at a time";
    EXPECT_TRUE(app.until([&] { return window->answers == 1; }, 2));

    app.server().command("refuse player.randomName 10006");
    app.tap("Asking/Btn_GouMai");
    app.step(0.2);
    slowly();
    app.tap("Asking/Btn_ShiYong");
    EXPECT_TRUE(BusyScene::shown());
    EXPECT_TRUE(app.until([&] { return window->answers == 2; }, 2));
    EXPECT_FALSE(BusyScene::shown());

    slowly();
    app.tap("Asking/Btn_ShiYong");
    window->close();
    app.frame();
    EXPECT_FALSE(BusyScene::shown()) << "the veil goes with its window";
}

TEST_F(LinkTest, SomeErrorsHaveAWindowOfTheirOwn)
{
    enter();
    const struct {
        const char *error, *window;
    } cases[] = {
        {"10005", "NeedMoreGoldWindow"},
        {"50002", "NeedMoreGoldWindow"},
        {"20012 1001 1", "NeedMoreStaminaAndEnergyWindow"},
        {"20012 1001 0", nullptr},
        {"10009", "NeedMoreStaminaAndEnergyWindow"},
        {"10008", "NeedMoreStaminaAndEnergyWindow"},
        {"20013 2", "PackFullTipWindow"},
        {"40001", "FriendFullTipWindow"},
        {"10006", nullptr},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.error);
        app.server().command(std::string("refuse player.randomName ") + each.error);
        std::optional<int> told;  // the number that reaches the caller
        ServiceAction::makeRequest(askName(), {}, [&](const AppException* error) { told = error ? error->sn : 0; });
        ASSERT_TRUE(app.until([&] { return told.has_value(); }));
        if (each.window) {
            EXPECT_EQ(*told, 0);
            EXPECT_TRUE(app.opened(each.window));
        } else {
            EXPECT_EQ(*told, std::stoi(each.error));
        }
    }
    PackFullTipWindow::showWindow(protocol::GameModelConst::GridPackVo_PACK_TYPE_WAR_SOUL);  // nothing helps but reading why
    EXPECT_THAT(app.textOf("text_tishineirong"), testing::StartsWith("背包已满"));
}

TEST_F(LinkTest, AMissingServiceForgetsTheLink)
{
    std::vector<std::string> reasons;
    std::optional<bool> found;
    ServiceManager::getInstance().addDisconnectedEventListener([&](const std::string& reason) { reasons.push_back(reason); });
    const auto start = [&] {
        ServerData server;
        server.accessId = 1, server.host = "127.0.0.1", server.port = app.server().port();
        found.reset();
        ServiceManager::getInstance().start(server, [&](bool isThere) { found = isThere; });
        EXPECT_TRUE(app.until([&] { return found.has_value(); }));
    };
    app.server().command("hide");
    start();
    EXPECT_FALSE(*found);
    EXPECT_FALSE(ServiceManager::getInstance().connected());
    EXPECT_THAT(reasons, testing::ElementsAre(ServiceManager::SERVICE_NOT_EXIST));

    start();
    EXPECT_TRUE(*found);
    app.server().command("drop");
    app.step(0.2);
    EXPECT_EQ(reasons.size(), 1) << "its listeners are forgotten too";
}

}  // namespace
