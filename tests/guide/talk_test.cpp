/*
 * Checks the talk panel: how its lines go on, when its end is reported, and whether the text fits.
 * Whole scenes start with talkView::play and are handed in to the server after their last line,
 * while single lines go through playWithScript and report to a callback. The fixture counts both,
 * in submits_ and heard, so a test can tell an end that was reached from one that was broken off.
 */
#include "follower.h"
#include "game/data/GuideTables.h"
#include "game/data/ScenarioTables.h"
#include "modules/talkScene/talkView.h"
#include "protocol/services/fight.h"
#include "protocol/services/player.h"
#include "stage/draw/label.h"

namespace {

constexpr int chapterScene = 102101;  // six lines

class TalkTest : public Follower {
protected:
    TalkTest()
    {
        app.login("燕青", "new");
        app.wait("MainView3");
        // The hook sees every action, but only this one adds to the count.
        app.heard = [this](const std::string& action) { submits_ += action == "scenario.submit"; };
    }
    void say(int last, const std::string& avatar = "103")
    {
        // With last at 0 the panel stays open for another line; with 1 it closes after this one.
        talkView::playWithScript({avatar, "鲁智深", "洒家", last, 0}, [this] { ++heard; });
        app.step(0.2);
    }
    bool shown() { return app.look("talkView") != nullptr; }
    void tap()
    {
        touch({5, 5});  // anywhere
        app.step(0.3);
    }

    int heard = 0, submits_ = 0;
};

TEST_F(TalkTest, ASceneGoesOnWithEachTapOrByItselfAndIsHandedIn)
{
    app.server().command("set scenarioId 102101");
    app.step(0.2);
    app.tap("btn_fuben02_nor");
    app.step(0.2);
    EXPECT_THAT(app.textOf("talkView"), testing::HasSubstr("醒来吧"));
    touch({5, 5});
    app.frame();
    EXPECT_THAT(app.textOf("talkView"), testing::HasSubstr("燕青")) << "the player himself, one frame later";
    // Two lines have been shown, so four taps lead to the sixth and last, which is then left to
    // end by itself.
    for (int line = 3; line <= 6; ++line) tap();
    EXPECT_THAT(app.textOf("talkView"), testing::HasSubstr("去渭州城外"));
    EXPECT_TRUE(app.until([this] { return !shown(); }, 5.5)) << "nobody has to tap";
    EXPECT_TRUE(app.opened("AdventureList"));
    EXPECT_EQ(submits_, 1);
    EXPECT_EQ(PlayerManager::getInstance().getPlayerInfo()->scenarioId, 0);
}

TEST_F(TalkTest, SingleLinesShareAPanelUntilTheLastOne)
{
    say(0);
    // Dropped, not queued: the tap below ends the first line only, and the panel stays although
    // this one was marked as last.
    say(1);  // not while somebody speaks
    tap();
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(shown()) << "for the next line";
    // An unknown portrait must not keep the line from being spoken and heard.
    say(1, "no such portrait");
    tap();
    EXPECT_EQ(heard, 2);
    EXPECT_FALSE(shown());
    EXPECT_EQ(submits_, 0);
}

TEST_F(TalkTest, NobodyHearsTheEndOfWhatWasBrokenOff)
{
    say(0);
    talkView::termination();
    app.step(0.5);
    EXPECT_EQ(heard, 0);
    EXPECT_FALSE(shown());

    talkView::play(chapterScene);
    app.step(0.2);
    talkView::termination();
    app.step(0.5);
    EXPECT_FALSE(shown());
    EXPECT_EQ(submits_, 0) << "only its last line counts";
}

TEST_F(TalkTest, ASceneThatDoesNotExistDoesNotBarTheWay)
{
    talkView::play(7);
    EXPECT_TRUE(app.opened("AdventureList"));
}

bool leavesItsBox(const stage::Node& node)
{
    const auto* label = dynamic_cast<const stage::Label*>(&node);
    // Labels can sit at any depth, so the whole tree below the node is searched until one is found
    // that runs over.
    return (label && label->lines().leaves) || std::ranges::any_of(node.children(), [](const auto& child) { return leavesItsBox(*child); });
}

struct Speech {
    std::string avatar, name, content;
};
/// Of the player himself, or of somebody else.
template <class Line> Speech longest(bool own)
{
    // Lines of the other kind count as 0, so they lose to any line of the wanted kind that has
    // words. The table must not be empty, as the result is dereferenced.
    const auto length = [own](const Line& line) { return (line.actorAvater == "0") == own ? line.content.size() : 0; };
    const Line& line = *std::ranges::max_element(DataCache::getDataList<Line>(), {}, length);
    return {line.actorAvater, line.actorName, line.content};
}

TEST(Story, FitsOnNarrowScreens)
{
    TestApp app({853, 640});
    // A name of eight characters, since the player's own lines show it.
    app.login("浪子燕青天下无双", "new");
    app.wait("MainView3");
    for (const int sex : {0, 1})
        for (const bool own : {true, false})
            for (const Speech& line : {longest<QuestScenarioData>(own), longest<FightScenarioData>(own)}) {
                PlayerManager::getInstance().getPlayerInfo()->sex = sex;
                talkView::playWithScript({line.avatar, line.name, line.content, 1, 0}, [] {});
                app.step(0.5);
                EXPECT_FALSE(leavesItsBox(*app.look("talkView"))) << line.content;
                app.show(fmt::format("story-{}-{}-{}", sex, own, line.content.size()));
                talkView::termination();
                // A line that starts while another is still up would be ignored, so the panel has
                // to be gone before the next round.
                app.waitGone("talkView");
            }
}

}  // namespace
