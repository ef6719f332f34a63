#include "chapters_test.h"
#include "game/data/AdventureTables.h"
#include "game/rules/Prices.h"
#include "protocol/services/player.h"

TEST_F(ChaptersTest, TheListTellsHowFarThePlayerIs)
{
    enter();
    app.tap("btn_fuben02_nor");
    app.wait("AdventureList");
    EXPECT_THAT(app.textOf("AdventureList/Panel_liebiao#1/text_yiyou"), "0 ") << "the newest chapter first";
    EXPECT_FALSE(shown("AdventureList/Panel_liebiao#1/ic_tongguan"));
    EXPECT_THAT(app.textOf("AdventureList/Panel_liebiao#2"), HasSubstr("已通关"));

    // The fifth is won, and the sixth opens.
    say(R"(push ChapterUpdateNotify {"chapters": [{"_class": "NormalChapterVo", "chapterDataId": 5, "status": 2, "star": 30, "sections": [], )"
        R"("treasureStatus": [0, 0, 0]}, {"_class": "NormalChapterVo", "chapterDataId": 6, "status": 1, "star": 0, "sections": []}]})");
    EXPECT_THAT(app.textOf("AdventureList/Panel_liebiao#2/text_yiyou"), "30 ");

    PVEManager::openAcventureList(Const::ChapterData_TYPE_ELITE);
    EXPECT_EQ(SceneManager::uiCount(), 1) << "one list at a time";
    EXPECT_TRUE(shown("btn_putong00"));
    app.tap("AdventureList/btn_close_nor");

    PVEManager::openAcventureList(Const::ChapterData_TYPE_NORMAL, 1);
    app.step(0.5);
    EXPECT_TRUE(app.look("ScrollView_liebiao")->boxInScene().contains(app.look("Panel_liebiao#6")->boxInScene().centre()));
}

/// The notices of it have gone with the line.
TEST_F(ChaptersTest, WhatWasOpenedJustBeforeACutIsShownAfterIt)
{
    enter();
    PlayerAdventureManager& story = PlayerAdventureManager::getInstance();
    protocol::PlayerAdventureVo before = *story.getPlayerAdventureVo();
    before.chapters.pop_back();
    before.eliteChapters[0] = std::make_shared<protocol::ChapterVo>(*before.eliteChapters[0]);
    before.eliteChapters[0]->status = Const::ChapterVo_STATUS_CLOSE;
    for (const int type : {Const::ChapterData_TYPE_NORMAL, Const::ChapterData_TYPE_ELITE}) {
        PVEManager::openAcventureList(type);
        const std::string now = app.textOf("AdventureList");
        SceneManager::removeAllUI();
        story.replaceVo(before);
        PVEManager::openAcventureList(type);
        EXPECT_NE(app.textOf("AdventureList"), now);
        story.reload();
        app.step(0.3);
        EXPECT_EQ(app.textOf("AdventureList"), now);
        SceneManager::removeAllUI();
    }
}

TEST_F(ChaptersTest, ClosedEliteChaptersTellWhatOpensThem)
{
    enter("new");
    app.tap("btn_fuben02_nor");
    app.tap("btn_jingying01");
    EXPECT_THAT(tip(), HasSubstr("15级就会开放"));
    EXPECT_TRUE(shown("btn_putong00"));

    player().level = 15;
    app.tap("btn_jingying01");
    const auto& rows = PlayerAdventureManager::getInstance().getPlayerAdventureVo()->eliteChapters;
    const auto needed = DataCache::getSectionData(DataCache::getSectionData(rows[0]->sections[0]->sectionDataId)->needPassId);
    const std::string last = "Panel_liebiao#" + std::to_string(rows.size());
    app.step(0.5);
    EXPECT_THAT(app.textOf(last), HasSubstr("还需通关-" + DataCache::getChapterData(needed->chapterDataId)->name + "(简单)"));
    EXPECT_THAT(app.textOf("Panel_liebiao#1"), HasSubstr("开启条件 通关-"));
    app.tap(last);  // the first to come is in sight
    EXPECT_FALSE(shown("Panel_jingyingdiaoluo"));
}

TEST_F(ChaptersTest, AnEliteFightMoreCostsGold)
{
    enter("rich");
    player().vipLevel = 0;
    say("set vipLevel 0");
    PVEManager::openAcventureList(Const::ChapterData_TYPE_ELITE, 100);
    app.step(0.5);
    say("push EliteTimesNotify {\"timesLeft\": 0}");
    EXPECT_THAT(app.textOf("text_cishu"), HasSubstr("0次"));
    app.tap("Panel_liebiao#8");
    app.tap("btn_zhandou");
    EXPECT_THAT(app.textOf("AddingEliteTimeView/text_yuanbaoshuliang"), std::to_string(rules::eliteFightPrice(0)) + "元宝 ");
    app.tap("btn_queding");
    app.waitGone("AddingEliteTimeView");
    app.tap("Panel_jingyingdiaoluo/btn_close_nor");
    EXPECT_THAT(app.textOf("text_cishu"), Not(HasSubstr("0次")));
    app.waitGone("text_tishineirong");
    app.tap("btn_jia");
    EXPECT_THAT(tip(), HasSubstr("你今天的购买次数已用完"));
}

TEST_F(ChaptersTest, ActivitiesKeepToTheirWeekdays)
{
    enter();
    player().level = 36;
    const auto openActivities = [this](const char* time) {
        SceneManager::removeAllUI();
        say(std::string("clock ") + time);
        PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE);
        app.wait("Panel_huodongliebiao");
    };
    openActivities("Mon 10:00");
    app.tap("Panel_huodongliebiao#1");
    EXPECT_THAT(tip(), HasSubstr("活动未开启"));
    for (const char* day : {"Mon 11:00", "Sun 10:00"}) {
        openActivities(day);
        say(R"(push ChapterUpdateNotify {"chapters": [{"_class": "NormalChapterVo", "chapterDataId": 6, "status": 1, "star": 0, "sections": []}]})");
        app.tap("Panel_huodongliebiao#2");
        app.wait("FBActiveView");
    }
    EXPECT_THAT(app.textOf("Text_CiShu"), "4 ") << "twice as many from Friday to Sunday";
    EXPECT_FALSE(app.look("Btn_NanDu04") && dynamic_cast<stage::Widget*>(app.look("Btn_NanDu04"))->enabled()) << "from level 37 on";
    app.tap("Btn_NanDu03");
    EXPECT_EQ(app.textOf("FBActiveBossView/Text_Item"), "铜甲力士 黄巾力士 ");
    SceneManager::removeAllUI();

    PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE, 4014);  // after a fight there
    app.wait("FBActiveView");
}

TEST_F(ChaptersTest, AtMidnightAnOpenListOffersTheActivityOfTheNewDay)
{
    enter();
    player().level = 40;
    say("clock Mon 12:00");
    PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE);
    app.wait("Panel_huodongliebiao");
    app.frame(24 * 3600);
    app.step(1.5);
    app.tap("Panel_huodongliebiao#1");  // on Tuesdays
    app.wait("FBActiveView");
}
