#include "battle_fixture.h"
#include "modules/fight1/ActorDragUiControler.h"

namespace {

constexpr int butcher = 313, bandit = 602, blow = 168;

class LineUpTest : public BattleTest {
protected:
    /// Heroes on seats 1, 2 and 4, when a wave is over.
    void openLineUp(std::vector<InstPtr> last = {})
    {
        last.insert(last.begin(), inst(AddUnitInst{{unit(1, butcher), unit(2, butcher), unit(4, butcher), unit(11, bandit)}}));
        last.push_back(inst(WaveInst{1}));
        play(std::move(last));
        app.wait("btn_kaizhan", 20);
    }

    void press(int id) { app.app().touches().begin(*app.app().scene(), 1, actor(id).touchBox().centre()); }
    void pull(stage::Vec2 to)
    {
        app.app().touches().move(1, to);
        app.frame();
    }
    void release(stage::Vec2 at) { app.app().touches().end(1, at); }

    static bool allOnTheirSeats()
    {
        return std::ranges::none_of(std::array{1, 2, 4}, [](int id) { return away(id); });
    }
    static stage::Vec2 seat(int number) { return ScenePointConfig::getPoint(number, 0); }
    static std::string lineup() { return ActorDragUiControler::lineupOf(battle()); }

    /// His figure, through everything that could hide it.
    static bool seen(const stage::Node& node)
    {
        if (!node.visible() || node.opacity() == 0) return false;
        const auto* figure = dynamic_cast<const stage::Figure*>(&node);
        if (figure && figure->hasBone("head")) return true;
        return std::ranges::any_of(node.children(), [](const auto& child) { return seen(*child); });
    }
};

}  // namespace

TEST_F(LineUpTest, TheSeatUnderTheFingerAtTheEndCounts)
{
    const struct {
        const char* name;
        std::vector<stage::Vec2> way;
        bool cancelled;
        std::string lineup;
    } cases[] = {
        {"past a friend and out", {seat(2), {480, 500}}, false, "1,2,0,4,0,0"},
        {"to an empty seat", {seat(5)}, false, "1,2,0,4,0,0"},
        {"to a friend, but a call comes in", {seat(2)}, true, "1,2,0,4,0,0"},
        {"to a friend", {seat(5), seat(2)}, false, "2,1,0,4,0,0"},
    };
    openLineUp();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        press(1);
        for (const stage::Vec2 point : each.way) pull(point);
        EXPECT_TRUE(away(1));
        if (each.cancelled) app.app().touches().cancelAll();
        else release(each.way.back());
        app.step(0.5);
        EXPECT_EQ(lineup(), each.lineup);
        EXPECT_TRUE(allOnTheirSeats());
        press(4);
        release(actor(4).touchBox().centre());
        EXPECT_EQ(lineup(), each.lineup) << "a tap moves nobody";
    }
}

TEST_F(LineUpTest, NobodyIsDraggedOnceItIsOver)
{
    openLineUp();
    press(2);
    pull({480, 500});
    ASSERT_TRUE(app.until([this] { return !app.look("btn_kaizhan"); }, 31)) << "time runs out with a hero in the hand";
    app.step(0.25);
    EXPECT_TRUE(allOnTheirSeats());
    release({480, 500});

    battle().instructions.excute({inst(attack(1, blow, {hit(11, 10, 990)}))});
    ASSERT_TRUE(app.until([] { return away(1); }, 1));
    app.step(0.2);
    const stage::Vec2 striking = actor(1).position();
    press(1);
    pull({100, 500});
    EXPECT_EQ(actor(1).position(), striking);
}

TEST_F(LineUpTest, WhoFallsAsItOpensStaysInSight)
{
    for (const bool revived : {true, false}) {
        SCOPED_TRACE(revived);
        openLineUp({inst(HpUpdateInst{2, 1000, 0, 2})});
        ASSERT_TRUE(actor(2).die());
        app.step(0.3);
        if (revived) actor(2).revive();
        app.step(3);
        EXPECT_TRUE(seen(actor(2)));
        EXPECT_EQ(actor(2).die(), !revived);
        FightFactory::getEndFightInstExcutor2().exitCallback();
        ASSERT_TRUE(backInTheCity());
    }
}

TEST_F(LineUpTest, WhoSkipsTheFightIsNotAskedAboutTheNextWave)
{
    for (const bool arranged : {false, true}) {
        SCOPED_TRACE(arranged);
        won.reset();
        openLineUp();
        if (arranged) app.tap("btn_kaizhan");
        app.step(0.5);
        battle().startPassFight({inst(EndFightInst{0})});
        bool asked = false;
        EXPECT_TRUE(app.until([&] { return asked = asked || app.look("CommonHintWindow") || app.look("btn_kaizhan"), won.has_value(); }, 5));
        EXPECT_FALSE(asked);
        ASSERT_TRUE(backInTheCity());
    }
}
