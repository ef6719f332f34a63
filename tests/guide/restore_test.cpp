#include "follower.h"
#include "game/data/GuideTables.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "stage/devices.h"

namespace {

class RestoreTest : public Follower {
protected:
    RestoreTest()
    {
        app.login("阮小二", "new");
        app.wait("MainView3");
    }
    /// As after a login.
    static void comeBack(int level, int exp, const std::string& progress)
    {
        protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        player.level = level, player.exp = exp, player.guideId = progress;
        GuiderManager::forceRest();
    }
    bool followTo(int wanted)
    {
        return app.until([&] { return step() == wanted || (follow(), step() == wanted); });
    }
    /// The step with which the guide goes on; 0 when nothing is due.
    static int begins()
    {
        GuiderManager::getInstance().checkActive();
        return step();
    }
};

TEST_F(RestoreTest, GoesOnAfterTheStepThatWasKept)
{
    const struct {
        int level, exp;
        std::string progress;
        int step;
    } cases[] = {
        {1, 0, "", 0},
        {2, 0, "", 102},  // the first one leads to the city, where he is
        {2, 0, "1.5", 102},
        {2, 0, "1_12", 113},
        {2, 0, "1_15", 0},  // the next lesson waits for its level
        {3, 0, "1_12", 202},
        {4, 0, "1_12", 302},  // that of level 3 could never begin, and would hold up all others
        {5, 0, "4_7", 408},
        {5, 50, "4_7", 0},
        {23, 0, "1_1", 0},
        {2, 0, "77_1", 0},
    };
    app.server().command("give 346 1");  // who is to join him
    app.step(0.2);
    for (const auto& [level, exp, progress, expected] : cases) {
        comeBack(level, exp, progress);
        EXPECT_EQ(begins(), expected) << "level " << level << ", \"" << progress << '"';
    }
}

/// What the device remembers may be the victory of somebody else.
TEST_F(RestoreTest, OnlyHisOwnVictoriesCount)
{
    app.app().devices().preferences->setText("lastWinSection", "6");
    comeBack(7, 0, "4_15");
    EXPECT_EQ(begins(), 0);
    app.server().command("reach 11");
    app.step(0.3);
    EXPECT_EQ(begins(), 602) << "the lesson before it is for who has not won there";
}

TEST_F(RestoreTest, NothingOfTheGuideIsLeftInTheLoginView)
{
    comeBack(2, 0, "");
    begins();
    app.step(0.2);
    ASSERT_TRUE(GuideMaskLayer::getInstance().guiding());
    app.login("阮小五", "new");
    app.wait("MainView3");
    EXPECT_FALSE(GuideMaskLayer::getInstance().guiding());
    EXPECT_FALSE(app.look("Panel_DuiBai01"));
}

/// Somebody else closes the window, or a new level is told above it: the player is free until he sees the target again.
TEST_F(RestoreTest, PointsOnlyAtWhatCanBeReached)
{
    comeBack(2, 0, "");
    begins();
    app.step(0.2);
    const auto guiding = [] { return GuideMaskLayer::getInstance().guiding(); };
    app.server().command("push PlayerExpNotify {\"exp\":0,\"level\":19}");
    app.wait("HeroFightUpgradeView");
    app.step(0.1);
    EXPECT_FALSE(guiding());
    app.tap("HeroFightUpgradeView/Btn_QueDing");
    app.step(0.1);
    EXPECT_TRUE(guiding());

    const stage::Vec2 target = GuideMaskLayer::getInstance().pointedAt()->centre();
    app.app().touches().begin(*app.app().scene(), 1, target);
    app.app().touches().end(1, target + stage::Vec2{200, 0});
    app.step(0.1);
    EXPECT_TRUE(guiding()) << "a finger that slips off has not tapped";

    GuideViewManager::getInstance().getWidget(0, 10)->onTap([] {});  // it does nothing any more
    touch(target);
    app.step(0.1);
    EXPECT_FALSE(guiding());
    GuideController::reGuide();
    EXPECT_TRUE(guiding());
}

TEST_F(RestoreTest, UnfoldsTheButtonsThatItNeeds)
{
    app.tap("btn_hide_nor");
    comeBack(2, 0, "1_8");  // while they still slide away
    EXPECT_EQ(begins(), 109);
    EXPECT_TRUE(app.until([] { return GuideMaskLayer::getInstance().guiding(); }, 2));
    app.step(0.5);
    touch(GuideMaskLayer::getInstance().pointedAt()->centre());
    app.wait("HeroLineUpMainView");
}

/// A gift that the server refuses is still to be claimed. Whoever leaves without it is led there once more, and then left alone until he
/// has been elsewhere.
TEST_F(RestoreTest, ARefusedGiftIsShownAgain)
{
    for (const char* command : {"reach 2", "set level 2"}) app.server().command(command);
    comeBack(2, 0, "1_1");
    begins();
    for (const int next : {102, 0}) {
        ASSERT_TRUE(followTo(104));
        app.step(0.5);
        app.server().command("refuse giftBag.getGrade 10006");
        touch(GuideMaskLayer::getInstance().pointedAt()->centre());
        app.step(0.3);
        EXPECT_EQ(step(), 104);
        app.tap("LevelGiftView/Btn_GuanBi");
        app.step(0.2);
        EXPECT_EQ(GuideMaskLayer::getInstance().guiding() ? step() : 0, next);
    }
    fight(2);
    EXPECT_TRUE(app.until([&] { return follow(), app.look("SceneryView") != nullptr; }, 120));
    app.step(1);
    app.tap("SceneryView/btn_fanhui");
    app.step(1);
    SceneManager::removeAllUI();
    EXPECT_TRUE(followTo(105)) << "he is back in the city";
}

/// Nobody waits for a window that never came.
TEST_F(RestoreTest, AfterALostRecruitTheLessonGoesOn)
{
    beginLesson(10);
    ASSERT_TRUE(followTo(1003));
    app.server().command("lose shop.recruited");
    EXPECT_TRUE(followTo(1005));
}

/// He has left after the first of two raids.
TEST_F(RestoreTest, WhatHeHasAlreadyIsLeftOut)
{
    for (const char* command : {"give 35111 1", "give 35112 1", "set level 10"}) app.server().command(command);
    app.step(0.2);
    app.server().command("reach 22");
    app.step(0.2);
    comeBack(10, 0, "13_2");
    EXPECT_EQ(begins(), 1303);
    EXPECT_TRUE(app.until([this] { return follow(), step() > 1304 && GuideMaskLayer::getInstance().pointedAt(); }));
    EXPECT_EQ(step(), 1310);
}

}  // namespace
