/*
 * Plays the guide through the simulated app and checks that a player gets on with it although he
 * is interrupted, has trouble with the server, has another screen or taps at random. begin or
 * beginLesson comes first in each test, as they log in and set up his progress. Where followUntil
 * drives the player, its predicate is called before each turn and again after the loop, so checks
 * placed in it must bear being repeated at the same step.
 */
#include <random>

#include "follower.h"
#include "game/data/GuideTables.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuiderView.h"
#include "stage/widgets/widgets.h"

namespace {

TEST_F(Follower, ComesBackToWhereHeWas)
{
    begin("林冲");
    const std::set<int> seen = leaveAtEachStep(over);
    for (int group = 1; group <= lastGroup; ++group) {
        const bool onTheMap = DataCache::getGuideGroupData(group)->windowId == "sceneryView";  // he comes back to the city
        // Exactly one of the two must hold: he has seen the last step, or the lesson plays on the
        // map, which a new login takes him away from.
        EXPECT_NE(seen.contains(lastStepOf(group)), onTheMap) << "lesson " << group;
    }
    EXPECT_EQ(lost, 0);
}

/// Every request of that hour fails once; the guide goes on, or lets him play on.
struct FollowerInTrouble : Follower, testing::WithParamInterface<const char*> {};

TEST_P(FollowerInTrouble, IsNeverLockedOut)
{
    begin("林冲");
    // These two count as met from the start, so logging in is spared the trouble.
    std::set<std::string> met{"player.login", "player.relogin"};
    app.heard = [&](const std::string& action) {
        if (!met.insert(action).second) return;
        const std::string trouble = GetParam();
        // "late" holds the action back by 2, "cut" by far more than anybody waits, and then drops
        // the connection too. The hint windows that may follow are the first things follow() looks
        // for and taps away.
        app.server().command(trouble == "refused" ? "refuse " + action + " 10006" : "delay " + action + (trouble == "late" ? " 2" : " 1000000"));
        if (trouble == "cut") app.server().command("drop");
    };
    followUntil([] { return PlayerAdventureManager::getInstance().getNormalChapterVo(2) != nullptr; });
    // Two names were there from the start, so 12 or more means that at least ten other actions had
    // their trouble.
    EXPECT_GT(met.size(), 11);
}

INSTANTIATE_TEST_SUITE_P(, FollowerInTrouble, testing::Values("refused", "late", "cut"));

/// On every shape of screen: he needs no initiative of his own, and the girl hides nothing that he shall touch.
struct FollowerWithScreen : Follower, testing::WithParamInterface<Shape> {
    // GetParam is static and set before the fixture is built, so the base can already use it.
    FollowerWithScreen() : Follower(GetParam()) {}
};

TEST_P(FollowerWithScreen, SeesWhatTheFingerPointsAt)
{
    begin("林冲");
    std::set<int> seen;
    followUntil([&] {
        const auto target = GuideMaskLayer::getInstance().pointedAt();
        // A step counts only once something is pointed at, and is checked the first time only;
        // followUntil would otherwise repeat the checks in each frame.
        if (!target || !seen.insert(step()).second) return over();
        for (const char* bubble : {"Panel_DuiBai01", "Panel_DuiBai02"})
            if (const stage::Node* node = app.look(bubble)) {
                const stage::Rect hidden = node->boxInScene().meet(*target);
                EXPECT_EQ(hidden.width * hidden.height, 0) << "step " << step();
                EXPECT_FALSE(stage::find<stage::Text>(*node, "Text_NeiRong").lines().leaves) << "step " << step();
            }
        app.show(fmt::format("{}-{}", GetParam().width, step()));
        return over();
    });
    EXPECT_EQ(seen.size(), 38);
    EXPECT_EQ(lost, 0);
}

INSTANTIATE_TEST_SUITE_P(, FollowerWithScreen, testing::Values(Shape{960, 640}, Shape{1386, 640}, Shape{853, 640}));

TEST_F(Follower, EverySentenceFitsItsBubble)
{
    begin("林冲");
    for (const GuideStepData& step : DataCache::getDataList<GuideStepData>()) {
        if (step.words.empty() || step.type == "NEW_SYSTEM") continue;  // that has a window of its own
        std::string words = step.words;
        if (const auto name = words.find("{}"); name != std::string::npos) words.replace(name, 2, "铜甲力士");
        GuiderView::showContent(words, step.babyPosition);
        // Odd positions use the first panel, even ones the second.
        const bool left = step.babyPosition % 2 == 1;
        const stage::Node* bubble = app.look(left ? "Panel_DuiBai01" : "Panel_DuiBai02");
        EXPECT_FALSE(stage::find<stage::Text>(*bubble, "Text_NeiRong").lines().leaves) << words;
    }
}

/// The lessons of later levels lead to their end without any initiative of his own.
struct FollowerLater : Follower, testing::WithParamInterface<int> {};

TEST_P(FollowerLater, LearnsWhatIsNew)
{
    beginLesson(GetParam());
    int shown = 0;
    followUntil([&] {
        // Steps of 0 are passed over, so shown still holds the last real step when the guide has
        // ended.
        if (step() && std::exchange(shown, step()) != step()) app.show(fmt::format("lesson-{}", step()));
        return !GuideController::isPlaying();
    });
    EXPECT_EQ(alone, 0);
    EXPECT_EQ(shown, lastShownOf(GetParam()));
}

TEST_P(FollowerLater, ComesBackToIt)
{
    beginLesson(GetParam());
    const auto seen = leaveAtEachStep(
        [] { return !GuiderManager::getInstance().getCurrentGroup() || GuiderManager::getInstance().getCurrentGroup()->id > GetParam(); });
    EXPECT_TRUE(seen.contains(lastShownOf(GetParam())));
    EXPECT_EQ(alone, 0);
}

// The end is exclusive: lessons 7 to 22.
INSTANTIATE_TEST_SUITE_P(, FollowerLater, testing::Range(7, 23));

/// Somebody who taps anywhere but where he should always finds something that takes his touch.
struct Wanderer : Follower, testing::WithParamInterface<int> {
    bool takesTouches()
    {
        constexpr int across = 32, up = 20;
        for (int i = 0; i < across * up; ++i) {
            // The middle of each cell in a grid of 640: i = 33 is column 1, row 1, so 1.5/32
            // across and 1.5/20 up.
            const stage::Vec2 at{(i % across + .5) / across * GameScreen::SCENE_WIDTH, (i / across + .5) / up * GameScreen::SCENE_HEIGHT};
            app.app().touches().begin(*app.app().scene(), 2, at);
            const auto holders = app.app().touches().holders(2);
            // Cancelled rather than ended, so that probing taps nothing; the holders have been
            // copied before.
            app.app().touches().cancelAll();
            for (const stage::Node* holder : holders)
                if (holder && (dynamic_cast<const stage::Widget*>(holder) || holder->name() == "talkView" || holder->name() == "guideNotice"))
                    return true;
        }
        return false;
    }
};

TEST_P(Wanderer, IsNeverLockedOut)
{
    beginLesson(GetParam());

    const char* wanted = std::getenv("TAPS");
    const int taps = wanted ? std::atoi(wanted) : 400;
    // Seeded with the lesson, so a failure comes back with the same taps.
    std::mt19937 chance{unsigned(GetParam())};
    const auto share = [&] { return double(chance() % 1000) / 1000; };
    for (int i = 0; i < taps; ++i) {
        touch({share() * GameScreen::SCENE_WIDTH, share() * GameScreen::SCENE_HEIGHT});
        // Probing is done at every twentieth tap only, and a screen that takes nothing then gets
        // time to finish what it is doing before it counts as locked.
        if (i % 20 || takesTouches()) continue;
        if (!app.until([this] { return takesTouches(); }, 120)) app.show(fmt::format("locked-{}", GetParam()));
        ASSERT_TRUE(takesTouches()) << "after " << i << " taps, step " << step() << " in " << SceneManager::getCurrentSceneName();
    }
}

INSTANTIATE_TEST_SUITE_P(, Wanderer, testing::Range(1, 23));

}  // namespace
