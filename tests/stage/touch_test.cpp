#include "stage_test.h"

using namespace stage;

namespace {

class TouchTest : public StageTest {
protected:
    /// Listens with a letter for each phase: began, moved, ended, cancelled.
    std::shared_ptr<TouchListener> listener(std::string name, bool claims = true, bool swallows = true)
    {
        auto made = std::make_shared<TouchListener>();
        made->began = [this, name, claims](const Touch&) {
            heard += name + "b ";
            return claims;
        };
        made->moved = [this, name](const Touch&) { heard += name + "m "; };
        made->ended = [this, name](const Touch&) { heard += name + "e "; };
        made->cancelled = [this, name](const Touch&) { heard += name + "c "; };
        made->swallow = swallows;
        return made;
    }
    void tap(Vec2 at)
    {
        app.touches().begin(*scene, 1, at);
        app.touches().end(1, at);
    }
    std::string taken() { return std::exchange(heard, {}); }

    std::string heard;
};

}  // namespace

TEST_F(TouchTest, FixedPrioritiesComeFirstThenWhatIsDrawnOnTop)
{
    const auto low = box(0, 0, 100, 100), high = box(0, 0, 100, 100, 5);
    const auto inner = low->addChild(std::make_shared<Node>());
    low->addTouchListener(listener("low"));
    high->addTouchListener(listener("high", false));
    inner->addTouchListener(listener("inner", true, false));
    app.touches().addFixed(-1000, listener("caption", true, false));
    app.touches().addFixed(-1024, listener("busy", false));
    tap({500, 500});
    EXPECT_EQ(taken(), "busyb captionb highb innerb lowb captione innere lowe ");
}

TEST_F(TouchTest, SwallowingMayBeDecidedForTheTouchAtHand)
{
    const auto below = box(0, 0, 100, 100), above = box(0, 0, 100, 100);
    below->addTouchListener(listener("below"));
    const auto gate = listener("gate");
    bool shut = false;
    gate->began = [&, gate = gate.get()](const Touch&) {
        gate->swallow = shut;
        shut = !shut;
        return true;
    };
    above->addTouchListener(gate);
    tap({5, 5});
    EXPECT_EQ(taken(), "belowb gatee belowe ");
    tap({5, 5});
    EXPECT_EQ(taken(), "gatee ");
}

TEST_F(TouchTest, TheSecondTapOfADoubleTapReachesOnlyWhatTheFirstOneHit)
{
    const auto below = box(0, 0, 100, 100), above = box(0, 0, 100, 100);
    below->addTouchListener(listener("below"));
    above->addTouchListener(listener("above"));
    const auto press = [this](std::int64_t time) {
        app.touches().press(*scene, 1, {5, 5}, time);
        app.touches().end(1, {5, 5});
        return app.touches().again();
    };
    EXPECT_FALSE(press(1000));
    EXPECT_TRUE(press(1200));
    EXPECT_FALSE(press(1400));
    EXPECT_EQ(taken(), "aboveb abovee aboveb abovee aboveb abovee ");
    above->dispose();
    press(1600);
    EXPECT_EQ(taken(), "belowb belowc ");
    EXPECT_FALSE(press(1800));
    EXPECT_EQ(taken(), "belowb belowe ");
}

TEST_F(TouchTest, HiddenOnesAreNotAskedAndInvisibleAreasAre)
{
    const auto area = box(0, 0, 100, 100), parent = box(0, 0, 100, 100);
    area->setOpacity(0);
    area->addTouchListener(listener("area"));
    const auto child = parent->addChild(std::make_shared<Node>());
    child->addTouchListener(listener("child"));
    parent->setVisible(false);
    tap({5, 5});
    EXPECT_EQ(taken(), "areab areae ");
}

TEST_F(TouchTest, AHolderThatGoesIsToldUnlessItIsDisposed)
{
    const auto hidden = box(0, 0, 100, 100), gone = box(0, 0, 100, 100);
    hidden->addTouchListener(listener("hidden"));
    gone->addTouchListener(listener("gone", true, false));
    app.touches().begin(*scene, 1, {5, 5});
    taken();
    hidden->setVisible(false);
    gone->dispose();
    app.touches().move(1, {6, 6});
    frames(1);
    app.touches().end(1, {6, 6});
    EXPECT_EQ(taken(), "hiddenm hiddenc ");
}

TEST_F(TouchTest, ListenersMayRemoveThemselvesAndDisposeTheirNodeWhileTheyAreCalled)
{
    const auto node = box(0, 0, 100, 100), below = box(0, 0, 100, 100, -1);
    below->addTouchListener(listener("below"));
    const auto own = listener("own");
    own->ended = [&, raw = own.get()](const Touch&) {
        heard += "closing ";
        node->removeTouchListener(raw);
        node->dispose();
    };
    node->addTouchListener(own);
    const auto remover = listener("remover", false);
    remover->began = [&](const Touch&) {
        below->addTouchListener(listener("new"));
        return false;
    };
    const auto top = box(0, 0, 1, 1, 9);
    top->addTouchListener(remover);
    tap({5, 5});
    EXPECT_EQ(taken(), "ownb closing ");
    frames(1);
    remover->asleep = true;
    tap({5, 5});
    EXPECT_EQ(taken(), "belowb belowe ");
}

TEST_F(TouchTest, RemovedListenersHearNoMoreOfATouchThatTheyHold)
{
    const auto owner = box(0, 0, 1, 1), node = box(0, 0, 1, 1);
    const auto veil = listener("veil", true, false), caption = listener("caption", true, false), own = listener("own", true, false);
    app.touches().addFixed(1, veil, owner.get());
    app.touches().addFixed(2, caption);
    node->addTouchListener(own);
    app.touches().begin(*scene, 1, {5, 5});
    EXPECT_EQ(taken(), "veilb captionb ownb ");
    owner->dispose();
    app.touches().removeFixed(caption.get());
    node->removeTouchListener(own.get());
    app.touches().move(1, {6, 6});
    app.touches().end(1, {6, 6});
    EXPECT_EQ(taken(), "");
}

TEST_F(TouchTest, EachFingerIsATouchOfItsOwn)
{
    const auto left = box(0, 0, 100, 100), right = box(200, 0, 100, 100);
    for (const auto& [node, name] : {std::pair{left, "left"}, std::pair{right, "right"}}) {
        const auto made = listener(name);
        made->widget = true;
        node->addTouchListener(made);
    }
    app.touches().begin(*scene, 1, {50, 50});
    app.touches().begin(*scene, 2, {250, 50});
    app.touches().move(2, {260, 50});
    app.touches().end(1, {50, 50});
    app.touches().end(2, {260, 50});
    EXPECT_EQ(taken(), "leftb rightb rightm lefte righte ");
}
