#include "chapters_test.h"
#include "game/data/AdventureTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/services/player.h"

namespace {

constexpr int section = 31;  // of three difficulties, 10 fights a day, 5 stamina each

class SectionTest : public ChaptersTest {
protected:
    SectionTest()
    {
        enter("new");  // who has no tickets
        player().level = 30;
    }

    void open(int star, int fought)
    {
        SceneManager::removeAllUI();
        NewSectionInfoView::showVo(std::make_shared<protocol::SectionVo>(protocol::SectionVo{section, star, fought}));
        app.frame();
    }
    std::string row(const char* panel)
    {
        const std::string name = std::string("NewSectionInfoView/") + panel;
        const auto* fight = dynamic_cast<stage::Widget*>(app.look(name + "/btn_zhandou"));
        return std::string(fight && fight->enabled() ? "fight" : "") + (shown(name + "/btn_lianzhan") ? " sweep" : "");
    }
};

TEST_F(SectionTest, EachDifficultyOpensTheNextAndCanBeSweptOnceItIsWon)
{
    const struct {
        int star;
        const char *first, *second, *third;
    } cases[] = {{0, "fight", "", ""}, {1, "fight sweep", "fight", ""}, {2, "fight sweep", "fight sweep", "fight"},
        {3, "fight sweep", "fight sweep", "fight sweep"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.star);
        open(each.star, 2);
        EXPECT_EQ(row("Panel_putong"), each.first);
        EXPECT_EQ(row("Panel_jingying"), each.second);
        EXPECT_EQ(row("Panel_kunnan"), each.third);
    }
    EXPECT_EQ(app.textOf("NewSectionInfoView/text_nlzhi"), "8/10 ");
    const int silver = DataCache::getSectionData(section)->rewardSilver;
    for (const auto& [panel, reward] : {std::pair("Panel_putong", silver), {"Panel_jingying", silver * 3 / 2}, {"Panel_kunnan", silver * 3 / 2}})
        EXPECT_EQ(app.textOf(std::string(panel) + "/text_yinbi"), std::to_string(reward) + " ");
}

TEST_F(SectionTest, ASweepWithoutTicketsTakesGold)
{
    PlayerAdventureManager::getInstance().getPlayerAdventureVo()->sweepFreeCount = 0;
    const struct {
        int stamina, fought;
        int sweeps;
    } cases[] = {{100, 8, 2}, {14, 0, 2}, {100, 0, rules::mostSweeps}};
    for (const auto& each : cases) {
        player().stamina = each.stamina;
        open(3, each.fought);
        EXPECT_THAT(app.textOf("Panel_putong/btn_lianzhan"), HasSubstr(fmt::format("扫荡{}次", each.sweeps)));
        app.tap("Panel_putong/btn_lianzhan");
        EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr(fmt::format("消耗{}元宝可以扫荡{}次", each.sweeps * rules::sweepPrice, each.sweeps)));
        app.tap("Button_QuXiao");
    }
    player().stamina = 4;
    open(3, 0);
    app.tap("Panel_putong/btn_lianzhan");
    EXPECT_TRUE(shown("NeedMoreStaminaAndEnergyWindow"));
}

TEST_F(SectionTest, WithoutAttemptsItOffersNewOnes)
{
    for (const char* button : {"btn_zhandou", "btn_lianzhan"}) {
        open(3, 10);
        app.tap(std::string("Panel_putong/") + button);
        EXPECT_TRUE(shown("RefreshTips"));
        app.server().command("refuse adventure.resetSectionTimes 10005");
        app.tap("Btn_QueDing");
        app.waitGone("RefreshTips");
        EXPECT_EQ(app.textOf("NewSectionInfoView/text_nlzhi"), "0/10 ");
    }
}

}  // namespace
