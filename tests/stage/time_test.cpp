#include "stage_test.h"

using namespace stage;

TEST_F(StageTest, ActionsKeepTheirTotalTime)
{
    const auto node = box(0, 0, 10, 10);
    int ended = 0;
    node->run(sequence({moveTo(1.0 / 30, {10, 0}), moveBy(2.0 / 30, {0, 20}), call([&] { ++ended; })}));
    frames(1);
    EXPECT_EQ(node->position(), (Vec2{10, 0}));
    frames(1);
    EXPECT_NEAR(node->position().y, 10, 1e-6);
    EXPECT_EQ(ended, 0);
    frames(1);
    EXPECT_EQ(node->position(), (Vec2{10, 20}));
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(node->acting());
}

TEST_F(StageTest, ActionsWaitForTheStageAndStopWithTheirSubtree)
{
    const auto parent = std::make_shared<Node>();
    const auto child = parent->addChild(std::make_shared<Node>());
    child->run(moveTo(0.1, {30, 0}));
    frames(5);
    EXPECT_EQ(child->position().x, 0);
    scene->addChild(parent);
    frames(1);
    EXPECT_NEAR(child->position().x, 10, 1e-6);
    parent->removeFromParent();
    scene->addChild(parent);
    frames(5);
    EXPECT_NEAR(child->position().x, 10, 1e-6);
}

TEST_F(StageTest, ACalledFunctionMayStopOrDisposeItsNode)
{
    const auto stopped = box(0, 0, 10, 10), gone = box(0, 0, 10, 10);
    int after = 0;
    stopped->run(sequence({call([&] { stopped->stopActions(); }), call([&] { ++after; })}));
    gone->run(forever(sequence({wait(1.0 / 30), call([&] { gone->dispose(); }), call([&] { ++after; })})));
    frames(5);
    EXPECT_EQ(after, 0);
}

TEST_F(StageTest, TheEndOfEveryActionIsExact)
{
    const auto node = box(5, 5, 10, 10);
    node->setOpacity(40);
    node->run(together({jump(0.3, 50, 2), fadeIn(0.3), rotateBy(0.2, 90), scaleBy(0.1, 3), tintTo(0.3, {1, 2, 3}), turnBy(0.3, 360)}));
    frames(9);
    EXPECT_EQ(node->position(), (Vec2{5, 5}));
    EXPECT_EQ(node->opacity(), 255);
    EXPECT_EQ(node->rotation(), 90);
    EXPECT_EQ(node->scaleX(), 3);
    EXPECT_EQ(node->tint(), (Color{1, 2, 3}));
    EXPECT_FALSE(node->acting());
}

TEST_F(StageTest, TimersKeepTheirPaceAndTheirOrder)
{
    std::string fired;
    app.scheduler().every(1, [&] { fired += 'a'; });
    app.scheduler().once(1, [&] { fired += 'b'; });
    app.scheduler().every(0, [&] {
        if (fired.size() == 2) fired += 'c';
    });
    frames(29);
    EXPECT_EQ(fired, "");
    frames(1);
    EXPECT_EQ(fired, "abc");
    fired.clear();
    frames(30 * 20);
    EXPECT_EQ(fired, std::string(2, 'a') + "c" + std::string(18, 'a'));
}

TEST_F(StageTest, TimersMayComeAndGoWhileTheyFire)
{
    int own = 0, other = 0, late = 0;
    Scheduler::Id self = 0, victim = 0;
    self = app.scheduler().every(0, [&] {
        ++own;
        app.scheduler().remove(self);
        app.scheduler().remove(victim);
        app.scheduler().every(0, [&] { ++late; });
    });
    victim = app.scheduler().every(0, [&] { ++other; });
    frames(1);
    EXPECT_EQ(late, 0);
    frames(2);
    EXPECT_EQ(own, 1);
    EXPECT_EQ(other, 0);
    EXPECT_EQ(late, 2);
    app.scheduler().remove(self);
    app.scheduler().remove(12345);
}

TEST_F(StageTest, NamedEventsReachListenersInOrderWhileTheyComeAndGo)
{
    std::string heard;
    NamedEvents& events = app.events();
    events.listen(
        "x", [&](const std::any&) { heard += '2'; }, {}, 2);
    const int first = events.listen(
        "x", [&](const std::any& payload) { heard += std::any_cast<std::string>(payload); }, {}, 1);
    int second = 0;
    const auto node = box(0, 0, 1, 1);
    events.listen(
        "x",
        [&](const std::any&) {
            heard += '0';
            events.remove(second);
            events.listen("x", [&](const std::any&) { heard += 'n'; });
        },
        node.get());
    second = events.listen("x", [&](const std::any&) { heard += 's'; });
    events.send("x", std::string("p"));
    EXPECT_EQ(heard, "0p2");
    heard.clear();
    node->dispose();
    events.remove(first);
    events.send("x", std::string("p"));
    events.send("X");
    EXPECT_EQ(heard, "n2");
}
