#include <gmock/gmock.h>

#include "modules/store/StoreControl.h"
#include "modules/store/StoreModule.h"
#include "protocol/game_model_const.h"
#include "test_app.h"

TEST(StoreTest, LimitsRiseWithAPaymentAndRecruitsGoOnWhenTheDeviceIsSetBack)
{
    TestApp app;
    app.login("宋江", "new");
    app.wait("MainView3");
    StoreModule::openStoreView(StoreModule::VIEW_TYPE_PROPS);
    const auto shown = [&](const char* words) { return app.textOf("StoreView").find(words) != std::string::npos; };
    ASSERT_TRUE(app.until([&] { return shown("(今日可以购买1次)"); }));
    app.server().command("pay gold_10000");
    EXPECT_TRUE(app.until([&] { return !shown("(今日可以购买1次)"); }));

    int recruits = 0;
    app.heard = [&](const std::string& action) { recruits += action == "shop.recruited"; };
    const auto recruit = [&] {
        StoreControl::getInstance().recruitedRequest(protocol::GameModelConst::PlayerShopVo_CONSTHERO, 1);
        app.step(0.1);
    };
    recruit();
    recruit();
    EXPECT_EQ(recruits, 1) << "a hasty tap";
    app.app().clock().step(-3600);
    recruit();
    EXPECT_EQ(recruits, 2);
}
