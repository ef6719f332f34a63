#include "chapters_test.h"
#include "modules/pve/view/SceneryView.h"

namespace {

class MapTest : public ChaptersTest {
protected:
    SceneryView& open(int chapter, int section = 0)
    {
        PVEManager::openScenery(chapter, section);
        return dynamic_cast<SceneryView&>(app.wait("SceneryView"));
    }
    double scrolled() { return dynamic_cast<stage::ScrollView&>(*app.look("ScrollView_judian")).percent(); }
    int arrowsLit()
    {
        int lit = 0;
        for (int i = 1; app.look("judianjiantou02#" + std::to_string(i)); ++i) ++lit;
        return lit;
    }
};

TEST_F(MapTest, BeginsAtTheSectionThatWaits)
{
    enter();
    open(5);
    EXPECT_EQ(scrolled(), 0);
    EXPECT_EQ(arrowsLit(), 0);

    // The first two sections are won.
    say(R"(push ChapterUpdateNotify {"chapters": [{"_class": "NormalChapterVo", "chapterDataId": 5, "status": 1, "star": 4, "treasureStatus": [0, 0, 0], )"
        R"("sections": [{"_class": "SectionVo", "sectionDataId": 41, "star": 3}, {"_class": "SectionVo", "sectionDataId": 42, "star": 1}, )"
        R"({"_class": "SectionVo", "sectionDataId": 43, "star": 0}]}]})");
    EXPECT_THAT(app.textOf("text_xingxing01"), "4/30 ");
    EXPECT_TRUE(shown("Panel_judian#3"));
    EXPECT_FALSE(shown("Panel_judian#4"));
    EXPECT_EQ(arrowsLit(), 1) << "the way to the new one";
    SceneManager::removeAllUI();

    open(4, 31);
    EXPECT_EQ(scrolled(), 0);
    SceneManager::removeAllUI();
    SceneryView& map = open(4);
    EXPECT_EQ(scrolled(), 100);
    EXPECT_EQ(arrowsLit(), 0) << "all are won";
    EXPECT_TRUE(map.checkGuideSection(31));
    EXPECT_EQ(scrolled(), 0);
    EXPECT_FALSE(map.checkGuideSection(41));
}

TEST_F(MapTest, OneMapAtATimeAndNoneWithoutItsChapter)
{
    enter();
    PVEManager::openScenery(8);
    PVEManager::openScenery(3);
    PVEManager::openScenery(4);
    app.step(0.5);
    EXPECT_EQ(SceneManager::uiCount(), 1);
    EXPECT_EQ(dynamic_cast<SceneryView&>(*app.look("SceneryView")).checkGuideSection(31), nullptr) << "the first one stays";
    app.tap("btn_fanhui");
    EXPECT_TRUE(shown("AdventureList"));
    EXPECT_FALSE(shown("SceneryView"));
}

TEST_F(MapTest, AStarChestIsTakenOnce)
{
    enter();
    open(3);
    EXPECT_FALSE(shown("Panel_redbaoxiang")) << "this chapter has two";
    EXPECT_THAT(app.textOf("Panel_greedbaoxiang") + app.textOf("Panel_purplebaoxiang"), "8 16 ");
    app.server().command("refuse adventure.getNormalChapterTreasure 20013 1");
    app.tap("Panel_purplebaoxiang/btn_baoxiang02");
    app.tap("btn_lingqu");
    app.step(0.5);
    app.tap("PackFullTipWindow/Btn_GuanBi");
    PlayerAdventureManager::getInstance().reload();  // as after a cut
    app.step(0.2);
    app.tap("btn_lingqu");
    app.waitGone("SeneryBoxRewardView");
    EXPECT_THAT(tip(), HasSubstr("成功领取宝箱奖励"));
    app.tap("Panel_purplebaoxiang/btn_baoxiang03");
    EXPECT_TRUE(shown("txt_yilingqu"));
    EXPECT_FALSE(shown("btn_lingqu"));
    EXPECT_TRUE(shown("Panel_greedbaoxiang/btn_baoxiang02"));
    SceneManager::removeAllUI();
    open(3);
    EXPECT_TRUE(shown("Panel_purplebaoxiang/btn_baoxiang03"));
}

TEST_F(MapTest, ANewDayBringsNewFightsWhileItIsOpen)
{
    enter();
    say("clock Mon 12:00");
    open(4, 31);
    say(R"(push SectionNotify {"section": {"_class": "SectionVo", "sectionDataId": 31, "star": 3, "dailyTimes": 10}})");
    app.tap("Panel_judian");
    EXPECT_EQ(app.textOf("NewSectionInfoView/text_nlzhi"), "0/10 ");
    say("clock Tue 12:00");
    EXPECT_EQ(app.textOf("NewSectionInfoView/text_nlzhi"), "10/10 ");
    app.tap("NewSectionInfoView/btn_close_nor");
    app.tap("Panel_judian");
    EXPECT_EQ(app.textOf("NewSectionInfoView/text_nlzhi"), "10/10 ");
}

TEST_F(MapTest, ASceneLeadsIntoTheFirstFight)
{
    enter("new");
    open(1);
    app.tap("Panel_judian");
    app.wait("FightScene");
    EXPECT_FALSE(app.opened("NewSectionInfoView", 0));
}

}  // namespace
