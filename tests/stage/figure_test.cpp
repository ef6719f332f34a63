#include <nlohmann/json.hpp>

#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"
#include "stage_test.h"

using namespace stage;

namespace {

/// Ten frames long, with events at 0, 4 and 9; `strike` is played once, `turn` repeats.
std::shared_ptr<const Puppet> puppet()
{
    return std::make_shared<Puppet>(readPuppet(Json::parse(R"({
        "size": [100, 50], "origin": [50, 0],
        "bones": [{"name": "body"}, {"name": "arm", "parent": 0}],
        "movements": [
            {"name": "strike", "length": 10, "keys": {"body": [[0, 0, 10], [10, 20, 10, 90]], "arm": [[0, 5, 0]]},
             "events": [[9, "arm", "late"], [0, "arm", "start"], [4, "body", "hit"]]},
            {"name": "turn", "length": 10, "loop": true, "events": [[0, "arm", "start"], [4, "body", "hit"]]}]})")));
}

class FigureTest : public StageTest {
protected:
    FigureTest()
    {
        figure = scene->addChild(std::make_shared<Figure>(puppet()));
        figure->setFrameHandler([this](Figure&, const FrameEvent& event) { heard += event.name + std::to_string(int(event.current)) + " "; });
        figure->setMovementHandler([this](Figure&, const MovementEvent& event) {
            heard += event.kind == MovementEvent::Started ? "started " : event.kind == MovementEvent::Completed ? "completed " : "loop ";
        });
    }
    std::string after(int count)
    {
        frames(count);
        return std::exchange(heard, {});
    }

    std::shared_ptr<Figure> figure;
    std::string heard;
};

}  // namespace

TEST_F(FigureTest, ReportsEveryEventInOrderAtAnySpeed)
{
    figure->play("strike");
    EXPECT_EQ(heard, "");
    EXPECT_EQ(after(1), "started start0 ");
    EXPECT_EQ(after(4), "hit4 ");
    EXPECT_EQ(after(6), "late9 completed ");
    EXPECT_FALSE(figure->playing());

    figure->setSpeed(3);
    figure->play("strike");
    EXPECT_EQ(after(2), "started start2 ");
    EXPECT_EQ(after(1), "hit6 ");
    EXPECT_EQ(after(2), "late11 completed ");
}

TEST_F(FigureTest, EachEndOfALoopCountsAndFrameZeroComesAgainAfterIt)
{
    figure->play("turn");
    EXPECT_EQ(after(11), "started start0 hit4 loop start0 ");
    figure->setSpeed(30);  // three loops in one step
    EXPECT_EQ(after(1), "hit33 loop start29 hit33 loop start29 hit33 loop start29 ");
    figure->play("turn", Figure::Repeat::Once);
    EXPECT_EQ(after(2), "started start29 hit33 completed ");
}

TEST_F(FigureTest, WhoSkipsFramesGoesOnFromThere)
{
    figure->play("turn");
    figure->skip(25);  // five frames into the third round
    EXPECT_EQ(after(6), "started loop start0 ");
}

TEST_F(FigureTest, NothingOfTheOldMovementComesAfterAHandlerChangedIt)
{
    figure->setFrameHandler([this](Figure& sender, const FrameEvent& event) {
        heard += event.name + " ";
        if (event.name == "hit") sender.play("strike");
        if (event.name == "late") sender.dispose();
    });
    figure->setSpeed(3);
    figure->play("turn");
    EXPECT_EQ(after(3), "started start hit ");
    EXPECT_EQ(after(1), "started start ");
    figure->setFrameHandler([](Figure& sender, const FrameEvent&) { sender.dispose(); });
    EXPECT_EQ(after(10), "");
}

TEST_F(FigureTest, BonesHangFromTheirParentsAndKeepTheLastPose)
{
    figure->play("strike");
    frames(1);
    EXPECT_NEAR(figure->bonePosition("arm").x, 55, 1e-9);
    frames(20);
    EXPECT_NEAR(figure->bonePosition("arm").x, 70, 1e-9);
    EXPECT_NEAR(figure->bonePosition("arm").y, 5, 1e-9);
    EXPECT_EQ(figure->toScene({50, 0}), (Vec2{0, 0}));
}

TEST_F(FigureTest, AMissingFigureOrMovementStillEnds)
{
    figure->play("nothing");
    EXPECT_EQ(after(15), "started ");
    EXPECT_EQ(after(2), "completed ");
    const auto missing = scene->addChild(std::make_shared<Figure>("no_such_data"));
    bool ended = false;
    missing->setMovementHandler([&](Figure&, const MovementEvent& event) { ended = event.kind == MovementEvent::Completed; });
    missing->play();
    frames(17);
    EXPECT_TRUE(ended);
}

TEST_F(FigureTest, EveryLoadEndsWithOneWhateverHappens)
{
    std::string progress;
    app.figures().load("effs/none/none", [&](double share) {
        progress += share < 1 ? "half " : "one ";
        if (share < 1) throw std::runtime_error("a loading screen that fails");
    });
    EXPECT_EQ(progress, "");
    frames(2);
    EXPECT_EQ(progress, "half one ");
    EXPECT_FALSE(app.figures().held("none"));
}

TEST_F(FigureTest, PiecesOfASharpPictureKeepTheirSizeInPoints)
{
    const Puppet sharp = readPuppet(Json::parse(R"({"size": [9, 9], "origin": [0, 0], "density": 2, "pieces": {"p": [10, 20, 30, 40, 6, 8]},
        "bones": [{"name": "a", "piece": "p"}], "movements": [{"name": "m", "length": 1}]})"));
    EXPECT_EQ(sharp.bones[0].source, (Rect{10, 20, 30, 40}));
    EXPECT_EQ(sharp.bones[0].size, (Size{15, 20}));
    EXPECT_EQ(sharp.bones[0].pivot, (Vec2{3, 4}));
}

TEST_F(FigureTest, BrokenDataIsRefused)
{
    const char* broken[] = {R"({"size": [1, 1], "origin": [0, 0], "bones": [], "movements": []})",
        R"({"size": [1, 1], "origin": [0, 0], "bones": [{"name": "a", "parent": 3}], "movements": [{"name": "m", "length": 5}]})",
        R"({"size": [1, 1], "origin": [0, 0], "bones": [], "movements": [{"name": "m", "length": 5, "events": [[5, "a", "x"]]}]})"};
    for (const char* text : broken) EXPECT_ANY_THROW(readPuppet(Json::parse(text))) << text;
}
