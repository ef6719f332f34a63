#include <gmock/gmock.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/DescribleWindow.h"
#include "publicUi/PropInfoWindow.h"
#include "stage/widgets/list_view.h"
#include "test_app.h"

using testing::HasSubstr;

namespace {

struct WindowsTest : testing::Test {
    WindowsTest()
    {
        app.login("wu");
        app.wait("MainView3");
    }
    void touchBeside()
    {
        app.app().touches().begin(*app.app().scene(), 1, {5, 5});
        app.app().touches().end(1, {5, 5});
        app.frame();
    }
    TestApp app;
};

TEST_F(WindowsTest, theHintBoxIsAnsweredByItsButtons)
{
    std::string heard;
    const auto hear = [&](const char* word) { return [&heard, word] { heard += word; }; };
    using Buttons = CommonHintWindow::Buttons;
    const struct {
        std::function<void()> confirm;
        Buttons buttons;
        const char* tap;  // none: beside the box
        const char* heard;
        bool stays;
    } cases[] = {
        {hear("yes"), Buttons::Two, "Button_QueDing", "yes", false}, {hear("yes"), Buttons::Two, "Button_QuXiao", "no", false},
        {hear("yes"), Buttons::Two, nullptr, "", true}, {{}, Buttons::One, "Button_QueDing", "", false}, {{}, Buttons::One, nullptr, "", false},
        {hear("yes"), Buttons::One, nullptr, "", true},  // it waits for the answer
    };
    for (const auto& each : cases) {
        heard.clear();
        CommonHintWindow::showWindow(each.confirm, hear("no"), "确定吗？", each.buttons);
        EXPECT_EQ(app.look("Button_QuXiao") != nullptr, each.buttons == Buttons::Two);
        if (each.tap) app.tap(each.tap);
        else touchBeside();
        EXPECT_EQ(heard, each.heard);
        EXPECT_EQ(app.look("CommonHintWindow") != nullptr, each.stays);
        if (each.stays) app.tap("Button_QueDing");
    }
}

TEST_F(WindowsTest, explanationsAndItems)
{
    DescribleWindow::showWindow("每天五次");
    EXPECT_THAT(app.textOf("DescribleWindow"), HasSubstr("每天五次"));
    app.tap("Btn_QueDing");

    DescribleWindow::showTimeLimitHero({526, 0});
    app.show("describle");
    EXPECT_EQ(dynamic_cast<stage::ListView&>(app.wait("ListView_NeiRong")).count(), 3);
    EXPECT_THAT(app.textOf("DescribleWindow"), Not(HasSubstr("每天五次")));
    app.tap("Btn_QueDing");
    EXPECT_FALSE(app.look("DescribleWindow"));

    const ItemData& item = DataCache::getDataList<ItemData>().back();
    PropInfoWindow::showWindow(item);
    app.show("prop-info");
    EXPECT_THAT(app.textOf("PropInfoWindow"), testing::AllOf(HasSubstr(item.name()), HasSubstr(item.intro())));
    app.tap("btn_close_nor");
    EXPECT_FALSE(app.look("PropInfoWindow"));
}

}  // namespace
