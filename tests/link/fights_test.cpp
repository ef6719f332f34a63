/*
 * Follows a fight from the request through the battle to the screen that comes after it.
 * FightEntryManager asks for a fight or is given an answer directly, the scene starts, and end()
 * calls the exit of the scene controller in place of a played battle. Starts are counted from the
 * log, which grows during a test, so the tests compare with a number taken before. While one
 * request or fight is running, further ones must be ignored.
 */
#include "link_test.h"
#include "manager/FightEntryManager.h"
#include "modules/site/SiteModule.h"
#include "protocol/json.h"
#include "protocol/services/fight.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"

using namespace protocol;

namespace {

class FightTest : public LinkTest {
protected:
    FightTest() { enter(); }

    int fights() const { return logged("startFight"); }
    /// The battle is over; the exit function is called when the result screen is left.
    void end(int winCamp)
    {
        SceneManager::setLoadFinish(true);  // nobody waits here until the battle stands
        FightFactory::getFightSceneController().endCall(winCamp, [this] { ++left; });
    }

    int left = 0;
};

TEST_F(FightTest, HoweverOftenThePlayerTapsOneFightIsAskedFor)
{
    for (const auto& [type, action] :
        {std::pair(FightEntryManager::FIGHTTYPE_NORMAL, "adventure.fight"), std::pair(FightEntryManager::FIGHTTYPE_ELITE, "adventure.eliteFight"),
            std::pair(FightEntryManager::FIGHTTYPE_ACTIVEFB, "interval.fight")}) {
        SCOPED_TRACE(action);
        const int before = fights();
        // Holds the real answer back for 5 seconds, so that the pushed one below arrives first.
        app.server().command(std::string("delay ") + action + " 5");
        for (int tap = 0; tap < 3; ++tap) FightEntryManager::requestFight(type, 1, 2);
        EXPECT_TRUE(BusyScene::shown());
        EXPECT_THAT(app.textOf("text_tishineirong"), testing::StartsWith("不要重复请求战斗"));
        // Of all serial numbers only that of the waiting request finds a caller.
        for (int serial = 1; serial < 60; ++serial)
            app.server().command(
                "push Amf3Response {\"serial\": " + std::to_string(serial) + ", \"result\": {\"_class\": \"FightVo\", \"sectionDataId\": 1}}");
        EXPECT_TRUE(app.until([&] { return fights() > before; }, 1));
        // Sixty pushed answers and three taps must still make one fight; a second one would mean
        // that a caller was kept after its answer.
        EXPECT_EQ(fights(), before + 1);
        end(1);
        EXPECT_TRUE(app.opened("NormalFightLoseResultView"));
        app.step(6);  // the server's own answer comes late, to nobody
        EXPECT_EQ(fights(), before + 1);
    }
}

TEST_F(FightTest, ARefusedFightCanBeAskedForAgainALittleLater)
{
    // The refusal is ordered anew each time, just before the request it is meant for.
    const auto ask = [&] {
        app.server().command("refuse adventure.fight 10006");
        FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, 1, 1);
    };
    ask();
    EXPECT_TRUE(app.until([] { return !BusyScene::shown(); }, 1));
    ask();
    // Straight after a refusal a new request is dropped without a busy sign; 0.3 seconds later the
    // same call goes through.
    EXPECT_FALSE(BusyScene::shown()) << "a hasty tap";
    app.step(0.3);
    ask();
    EXPECT_TRUE(BusyScene::shown());

    // Time for the third refusal to arrive, so that the busy sign checked next cannot stem from
    // it.
    app.step(1);
    // A script that does not exist must neither start a fight nor leave the player waiting.
    FightEntryManager::requestScriptFight("none");
    EXPECT_FALSE(BusyScene::shown());
    EXPECT_EQ(fights(), 0);
    app.step(0.3);
    FightEntryManager::requestScriptFight(1);
    EXPECT_TRUE(BusyScene::shown()) << "until the loading screen stands";
}

TEST_F(FightTest, EachKindOfFightLeadsOnToItsOwnScreen)
{
    SiteModule::tips = "城池归你了";
    AthleticsPrizeVo match;
    SnatchResultVo raid;
    raid.fight = match.fight = std::make_shared<FightVo>();
    // The type of the answer decides which screen follows. After arena and raid a result screen
    // comes first and left stays 0 until it is confirmed; territory and expedition let the player
    // out at once.
    const struct {
        const char* name;
        FightEntryManager::Answer answer;
        int winCamp;
        const char* next;
        int left;  // before the player has confirmed anything
    } cases[] = {
        {"arena won", match, 0, "RunescapeFifhtWinResultView", 0},
        {"raid lost", raid, 1, "NormalFightLoseResultView", 0},
        {"territory won", SiteAttackVo{std::make_shared<FightVo>()}, 0, "SiteView", 1},
        {"expedition lost", FightVo{}, 1, "ExpeditionView", 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        left = 0;
        bool ended = false;
        const int before = fights();
        FightEntryManager::enterFight(each.answer, [&] {
            ended = true;
            EXPECT_FALSE(app.opened(each.next, 0)) << "the caller hears of the end first";
        });
        // Both calls come during a running fight and must change nothing, the first with an answer
        // in hand and the second with a new request.
        FightEntryManager::enterFight(each.answer);
        FightEntryManager::requestTrialTowerFight({});
        EXPECT_EQ(fights(), before + 1) << "one at a time";
        end(each.winCamp);
        EXPECT_TRUE(ended);
        EXPECT_TRUE(app.opened(each.next));
        EXPECT_EQ(left, each.left);
    }

    bool ended = false;
    // Without a fight there is nothing to wait for, so the caller is told at once.
    FightEntryManager::enterFight(SnatchResultVo{}, [&] { ended = true; });
    EXPECT_TRUE(ended) << "an answer without a fight";

    left = 0;
    FightEntryManager::enterFight(QiuFightResultVo{std::make_shared<FightVo>(), 1234, 5});
    end(1);
    EXPECT_THAT(app.textOf("Txt_TiShi"), testing::StartsWith("本次造成伤害1234，获得5点威望！"));
    // A touch near the corner, outside the window, must not close the hint: leaving depends on its
    // button.
    app.app().touches().begin(*app.app().scene(), 1, {5, 5});
    app.app().touches().end(1, {5, 5});
    app.frame();
    EXPECT_EQ(left, 0);
    EXPECT_TRUE(app.look("Txt_TiShi")) << "without an answer the player would stay in the battle";
    bool asked = false;
    app.heard = [&](const std::string& action) { asked |= action == "qiu.getQiu"; };
    app.tap("CommonHintWindow/Button_QueDing");
    EXPECT_EQ(left, 1);
    EXPECT_TRUE(app.until([&] { return asked; }, 1)) << "the boss's window comes back";
    // The handler refers to a local variable and the app outlives the test body, so it is taken
    // off here.
    app.heard = {};

    FightEntryManager::requestTrialTowerFight({});
    end(0);
    EXPECT_TRUE(app.until([&] { return left == 2; })) << "the server knows of no such victory, and the player is free all the same";
}

}  // namespace
