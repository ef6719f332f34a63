#include "stage/log.h"
#include "stage_test.h"

using namespace stage;

namespace {

std::vector<std::string> names(const Node& node)
{
    std::vector<std::string> all;
    for (const auto& child : node.children()) all.push_back(child->name());
    return all;
}

std::shared_ptr<Node> named(std::string name)
{
    auto node = std::make_shared<Node>();
    node->setName(std::move(name));
    return node;
}

}  // namespace

TEST_F(StageTest, ChildrenAreOrderedByZThenByArrival)
{
    const auto a = scene->addChild(named("a"), 1);
    scene->addChild(named("b"), 0);
    const auto c = scene->addChild(named("c"), 1);
    EXPECT_EQ(names(*scene), (std::vector<std::string>{"b", "a", "c"}));
    a->toFront();
    EXPECT_EQ(names(*scene), (std::vector<std::string>{"b", "c", "a"}));
    c->setZ(-1);
    EXPECT_EQ(names(*scene), (std::vector<std::string>{"c", "b", "a"}));
}

TEST_F(StageTest, PlacesCountScaleRotationAnchorAndMirroring)
{
    const auto parent = box(100, 50, 200, 100);
    parent->setAnchor({0.5, 0.5});
    parent->setScale(-2, 1);
    const auto child = parent->addChild(std::make_shared<Node>());
    child->setPosition(10, 20);
    child->setRotation(90);
    // The parent's left edge is drawn at the right; the child's x axis points down.
    const Vec2 point = child->toScene({5, 0});
    EXPECT_NEAR(point.x, 100 - 2 * (10 - 100), 1e-9);
    EXPECT_NEAR(point.y, 50 + (20 - 5 - 50), 1e-9);
    const Vec2 back = child->fromScene(point);
    EXPECT_NEAR(back.x, 5, 1e-9);
    EXPECT_NEAR(back.y, 0, 1e-9);
    EXPECT_TRUE(parent->contains({290, 90}));
    EXPECT_FALSE(parent->contains({310, 50}));
}

TEST_F(StageTest, EnteringReachesTheWholeSubtreeBeforeTheAddingCallReturns)
{
    std::vector<std::string> news;
    const auto parent = named("parent"), child = named("child");
    for (const auto& node : {parent, child})
        node->setHandler([&news, name = node->name()](NodeEvent event) {
            news.push_back(name + (event == NodeEvent::Entered ? " entered" : event == NodeEvent::EnteringFinished ? " finished" : " left"));
        });
    parent->addChild(child);
    EXPECT_TRUE(news.empty());
    scene->addChild(parent);
    EXPECT_EQ(news, (std::vector<std::string>{"child entered", "child finished", "parent entered", "parent finished"}));
    news.clear();
    parent->removeFromParent();
    EXPECT_EQ(news, (std::vector<std::string>{"child left", "parent left"}));
}

TEST_F(StageTest, ADisposedNodeReadsAsAbsentButLivesToTheEndOfTheFrame)
{
    int freed = 0, fired = 0;
    struct Counted : Node {
        int* freed;
        explicit Counted(int* counter) : freed(counter) {}
        ~Counted() override { ++*freed; }
    };
    auto node = scene->addChild(std::make_shared<Counted>(&freed));
    const Weak<Node> weak = std::shared_ptr<Node>(node);
    node->run(sequence({wait(0.1), call([&] { ++fired; })}));
    app.scheduler().every(
        0, [&] { ++fired; }, node.get());
    Counted* raw = node.get();
    node.reset();
    app.scheduler().once(0, [&, raw] {
        raw->dispose();
        raw->dispose();
        EXPECT_FALSE(weak);
        EXPECT_EQ(freed, 0);
    });
    frames(1);
    EXPECT_EQ(freed, 1);
    fired = 0;
    frames(10);
    EXPECT_EQ(fired, 0);
}

TEST_F(StageTest, ANodeThatWaitsToBeAddedEndsWithTheApp)
{
    std::weak_ptr<Node> waiting;
    {
        const auto node = std::make_shared<Node>();
        node->holdUntilAdded();
        waiting = node;
    }
    frames(2);
    EXPECT_FALSE(waiting.expired());
    app.finish();
    EXPECT_TRUE(waiting.expired());
}

TEST_F(StageTest, AnErrorInACallbackIsHandedOnAndTheNextCallbackRuns)
{
    std::vector<std::string> errors;
    setErrorHandler([&](const std::string& text) {
        errors.push_back(text);
        throw std::runtime_error("the handler fails too");
    });
    bool reached = false;
    app.scheduler().once(0, [] { throw std::runtime_error("broken"); });
    app.scheduler().once(0, [&] { reached = true; });
    frames(1);
    setErrorHandler({});
    EXPECT_EQ(errors, std::vector<std::string>{"broken"});
    EXPECT_TRUE(reached);
}
