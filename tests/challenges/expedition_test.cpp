#include "modules/expedition/ExpeditionFactory.h"
#include "modules/expedition/model/ExpeditionModel.h"
#include "tests/city/city_test.h"

namespace {

class ExpeditionTest : public CityTest {
protected:
    void open()
    {
        ExpeditionFactory::openExpeditionView();
        app.wait("icon_guanka");
    }
    bool touchable(const std::string& name) { return dynamic_cast<stage::Widget&>(*app.look(name)).touchable(); }
};

TEST_F(ExpeditionTest, AResetWaitsForTheLastChest)
{
    enter("rich");  // four stages won, two chests opened
    open();
    for (int stage = 1; stage <= 6; ++stage) {
        EXPECT_EQ(touchable("icon_guanka#" + std::to_string(stage)), stage <= 5) << stage;
        EXPECT_EQ(touchable("icon_baoxiang#" + std::to_string(stage)), stage == 3 || stage == 4) << stage;
    }
    for (const char* chest : {"icon_baoxiang#3", "icon_baoxiang#4"}) {
        app.tap("Btn_ChongXin");
        EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("远征奖励没有领完"));
        app.tap("CommonHintWindow/Button_QueDing");
        app.tap(chest);
        app.wait("AttainPropsWindow");
        app.tap("AttainPropsWindow/Btn_QueDing");
    }
    app.tap("Btn_ChongXin");
    app.tap("CommonHintWindow/Button_QueDing");
    app.until([] { return ExpeditionModel::getInstance().getExpeditionVo()->expeditionLevel == 1; });
    EXPECT_EQ(app.textOf("text_cishu"), "1 ");
    EXPECT_FALSE(touchable("icon_guanka#2"));
}

TEST_F(ExpeditionTest, PaidOffersAreThereAlsoWhenThePosthouseWasClosed)
{
    enter("middle");
    say("give 10 1000");
    open();
    const auto offers = [] { return ExpeditionModel::getInstance().getExpeditionVo()->stageVo.allStages; };
    const auto before = offers();
    app.tap("Btn_DuiHuan");
    app.tap("Btn_duihuan");
    app.wait("text_shouwan");
    app.server().command("delay expedition.refreshStage 1");
    app.tap("Btn_ShuaXin");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("本次刷新将会消耗远征令牌20"));
    app.tap("CommonHintWindow/Button_QueDing");
    app.tap("PosthouseView/Btn_BuanBi");
    app.step(2);
    EXPECT_NE(offers(), before);
    app.tap("Btn_DuiHuan");
    EXPECT_FALSE(shown("text_shouwan"));
}

}  // namespace
