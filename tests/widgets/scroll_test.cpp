/*
 * Drives ListView and PageView by finger, by wheel and from code, and measures where their rows
 * stand in the scene. y grows upwards: a list of 400 at its beginning has the top of row 0 at 400,
 * and scrolling on by 50 lifts it to 450. Touches act at once, while swings, bounces and timed
 * scrolls need frames to run, so a test lets frames pass before it measures where things came to
 * rest.
 */
#include "tests/widgets/widgets_test.h"

using namespace stage;

namespace {

class ScrollTest : public WidgetsTest {
protected:
    /// Ten rows of 100 points in a list of 400, unless told otherwise.
    std::shared_ptr<ListView> list(int rows = 10, Rect place = {0, 0, 300, 400})
    {
        const auto made = put(std::make_shared<ListView>(), place);
        for (int i = 0; i < rows; ++i) made->append(button(300, 100));
        return made;
    }
    static double top(ListView& list, int row) { return list.row(row)->boxInScene().top(); }
};

TEST_F(ScrollTest, TakesTheTouchFromARowAfterTenPoints)
{
    const auto rows = list();
    std::string heard;
    // The phase is the index into the letters: 0 writes b, 1 m, 2 e and 3 c. One string thus shows
    // which phases a row heard and in what order.
    dynamic_cast<Button*>(rows->row(0))->onTouch([&](Widget&, Phase phase, const Touch&) { heard += "bmec"[int(phase)]; });
    app.touches().begin(*scene, 1, {150, 350});
    app.touches().move(1, {150, 359});
    EXPECT_EQ(heard, "bm");
    // 9 points left the touch with the row, 11 take it away and cancel it there. Scrolling counts
    // from this place and not from where the finger came down: 411 - 361 = 50, so row 0 goes from
    // 400 to 450.
    app.touches().move(1, {150, 361});
    EXPECT_EQ(heard, "bmc");
    app.touches().move(1, {150, 411});
    EXPECT_DOUBLE_EQ(top(*rows, 0), 450);
    app.touches().end(1, {150, 411});
    EXPECT_EQ(heard, "bmc");
}

TEST_F(ScrollTest, AWheelMovesTheListUnderItAndPressesNothing)
{
    const auto rows = list();
    std::string heard;
    dynamic_cast<Button*>(rows->row(0))->onTouch([&](Widget&, Phase phase, const Touch&) { heard += "bmec"[int(phase)]; });
    app.touches().roll(*scene, {150, 350}, 80);
    app.touches().roll(*scene, {150, 350}, 80);
    frames(60);
    // Two notches of 80 add up, 400 + 160, although the second comes before the first has played
    // out.
    EXPECT_DOUBLE_EQ(top(*rows, 0), 560);
    EXPECT_EQ(heard, "bcbc") << "each notch begins and is cancelled";
    app.touches().roll(*scene, {150, 350}, -500);
    frames(60);
    EXPECT_DOUBLE_EQ(top(*rows, 0), 400) << "not beyond its beginning";
    // Added after the list at the same place, so it lies on top and keeps the wheel from the list.
    put(button(300, 400), {0, 0, 300, 400});
    app.touches().roll(*scene, {150, 350}, 80);
    frames(60);
    EXPECT_DOUBLE_EQ(top(*rows, 0), 400) << "something lies over it";
}

TEST_F(ScrollTest, RowsOutOfSightAreNotVisited)
{
    struct Seen : Widget {
        int drawn = 0;
        void draw(Canvas&, const Brush&) override { ++drawn; }
    };
    const auto rows = put(std::make_shared<ListView>(), {0, 0, 300, 400});
    std::vector<std::shared_ptr<Seen>> all;
    for (int i = 0; i < 20; ++i) {
        all.push_back(std::make_shared<Seen>());
        all.back()->setSize({300, 100});
        rows->append(all.back());
    }
    // Twenty rows are 2000 points with 400 in sight, which leaves 1600 to scroll. Half of that
    // hides the first 800, or rows 0 to 7.
    rows->jumpTo(50);  // rows 8 to 11
    app.drawScene();
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(all[std::size_t(i)]->drawn, i >= 7 && i <= 12 ? 1 : 0) << "row " << i << "; one more at each end may hang over";
}

TEST_F(ScrollTest, ARowMayGoWhileAFingerIsOnIt)
{
    const auto rows = list();
    app.touches().begin(*scene, 1, {150, 350});
    // The removal waits for the next frame, so it falls between the beginning of the touch and its
    // first move. The list then has to take the touch without a row to cancel. The last move is 50
    // points from where it took over, and the new row 0 shows them.
    app.scheduler().once(0, [&] { rows->remove(0); });
    frames(1);
    app.touches().move(1, {150, 370});  // the list takes the touch from a row that is no more
    app.touches().move(1, {150, 420});
    EXPECT_DOUBLE_EQ(top(*rows, 0), 450);
}

TEST_F(ScrollTest, DirectionDecidesBetweenAListAndTheListInside)
{
    const auto outer = list(5);
    const auto inner = std::make_shared<ListView>();
    inner->setSize({300, 100});
    inner->setSideways(true);
    for (int i = 0; i < 6; ++i) inner->append(button(100, 100));
    outer->append(inner);
    outer->jumpToEnd();

    // 100 points to the side against 5 upwards: the inner list takes the touch and the outer one
    // stays at its end. The second drag starts on the same inner list but runs down, and just the
    // outer one moves.
    drag({250, 50}, {150, 55});
    EXPECT_GT(inner->percent(), 25);
    EXPECT_EQ(outer->percent(), 100);
    // Lets the swing of the first drag die out; otherwise the inner list could still be moving
    // when it is compared.
    frames(90);
    const double before = inner->percent();
    drag({150, 90}, {155, -10});
    EXPECT_LT(outer->percent(), 60);
    EXPECT_EQ(inner->percent(), before);
}

TEST_F(ScrollTest, AListThatGoesOnSidewaysBeginsWithWholeRows)
{
    const auto row = put(std::make_shared<ListView>(), {0, 0, 570, 130});
    row->setSideways(true);
    for (const int rows : {4, 6}) {
        row->removeAll();
        for (int i = 0; i < rows; ++i) row->append(std::make_shared<Panel>(Size{130, 130}));
        app.frame();
        EXPECT_LT(row->row(3)->boxInScene().right(), 570);
        // Four rows take 520 of 570 and stay close together. With six, four whole ones fit and the
        // 50 points left over are shared among them: 130 + 12.5 = 142.5. The fifth then begins
        // exactly at the edge, 4 * 142.5 = 570.
        EXPECT_EQ(row->row(1)->boxInScene().x, rows == 4 ? 130 : 142.5);
    }
    EXPECT_EQ(row->row(4)->boxInScene().x, 570);
}

TEST_F(ScrollTest, CountsRowsAddedInTheSameCall)
{
    const auto rows = list();
    rows->setGap(10);
    // Ten rows and nine gaps are 1090 points, less the 400 in sight. Half of 690 is the 345 below.
    EXPECT_DOUBLE_EQ(rows->range(), 690);
    rows->jumpTo(50);
    EXPECT_DOUBLE_EQ(top(*rows, 0), 400 + 345);
    rows->append(button(300, 200));
    rows->jumpToEnd();
    EXPECT_DOUBLE_EQ(rows->row(10)->boxInScene().y, 0);
    // The argument is in percent: 0.01 of a range of 900 is 0.09 points. Read as a fraction it
    // would be 9.
    rows->jumpTo(0.01);
    EXPECT_NEAR(top(*rows, 0), 400, 0.1);
    rows->removeAll();
    // This is NaN, and the list is empty. It must not settle in the position, or the row added
    // next would have no proper place.
    rows->jumpTo(0.0 / 0.0);
    EXPECT_EQ(rows->percent(), 0);
    rows->append(button(300, 100));
    EXPECT_DOUBLE_EQ(top(*rows, 0), 400) << "what fits starts at the top";
    EXPECT_EQ(rows->row(1), nullptr);
}

TEST_F(ScrollTest, SwingsOnAfterAFlickAndComesBackFromBeyondAnEnd)
{
    for (const bool bounce : {true, false}) {
        const auto rows = list(40);
        rows->setBounce(bounce);
        drag({150, 100}, {150, 250}, 5);
        frames(1);
        const double released = top(*rows, 0);
        frames(150);
        EXPECT_GT(top(*rows, 0), released + 200);
        EXPECT_LT(top(*rows, 0), released + 900);

        // One percent of 3600 is 36 points, so a pull of 300 runs far past the beginning. With a
        // bounce row 0 hangs below its place and returns within the frames that follow; without
        // one it stops at 400.
        rows->jumpTo(1);
        drag({150, 390}, {150, 90}, 5);
        if (bounce) EXPECT_LT(top(*rows, 0), 350);
        else EXPECT_DOUBLE_EQ(top(*rows, 0), 400);
        frames(60);
        EXPECT_DOUBLE_EQ(top(*rows, 0), 400);
        // The list of the next round goes to the same place, so this one has to leave.
        rows->dispose();
    }
}

TEST_F(ScrollTest, AFingerThatStopsASwingPressesNothing)
{
    const auto rows = list(40);
    int taps = 0;
    for (int i = 0; i < 40; ++i) dynamic_cast<Button*>(rows->row(i))->onTap([&] { ++taps; });
    drag({150, 100}, {150, 300}, 4);
    frames(5);
    // The first tap meets a moving list: it stops the swing and presses no row. The same tap on
    // the resting list does press one.
    tap({150, 200});
    frames(1);
    const double stopped = top(*rows, 0);
    frames(30);
    EXPECT_DOUBLE_EQ(top(*rows, 0), stopped);
    EXPECT_EQ(taps, 0);
    tap({150, 200});
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollTest, TellsWhenAFingersScrollRestsAtAnEnd)
{
    struct Case {
        const char* what;
        int rows;
        bool bounce;
    };
    for (const Case& each : {Case{"bouncing", 10, true}, {"without a bounce", 10, false}, {"content that fits", 2, true}}) {
        SCOPED_TRACE(each.what);
        const auto rows = list(each.rows);
        rows->setBounce(each.bounce);
        int ends = 0, rests = 0;
        rows->onScroll([&](ScrollEvent event) {
            ends += event == ScrollEvent::ReachedEnd;
            rests += event == ScrollEvent::RestedAtEnd;
        });
        // Reaching the end from code must not count as resting there. ends is set back in the loop
        // and so forgets what this scroll added, while rests is not and grows by one with each
        // drag.
        rows->scrollTo(100, 0.2);
        frames(30);
        EXPECT_EQ(rests, 0) << "the code did it";
        for (int again = 1; again <= 2; ++again) {
            ends = 0;
            drag({150, 150}, {150, 250});
            frames(60);
            EXPECT_EQ(ends, 1);
            EXPECT_EQ(rests, again);
        }
        rows->dispose();
    }
}

TEST_F(ScrollTest, ScrollsFromCodeWhereAFingerMayNot)
{
    const auto rows = list();
    rows->setDraggable(false);
    drag({150, 100}, {150, 300});
    EXPECT_EQ(rows->percent(), 0);
    int arrived = 0;
    rows->onArrived([&] { ++arrived; });
    // The 0.1 seconds are not over after two frames and are over after four.
    rows->scrollTo(50, 0.1);
    frames(2);
    EXPECT_EQ(arrived, 0);
    frames(2);
    EXPECT_EQ(arrived, 1);
    EXPECT_DOUBLE_EQ(rows->percent(), 50);

    rows->onReached([&] { rows->setDraggable(true); });
    rows->scrollTo(100, 1);
    drag({150, 300}, {150, 200});
    // onArrived is told even when a touch cuts the scroll short, so code that waits for it is not
    // left hanging.
    EXPECT_EQ(arrived, 2) << "a finger ended it";
    EXPECT_LT(rows->percent(), 50);
}

TEST_F(ScrollTest, ARowMayRemoveItselfAndCloseTheWindowInItsOwnHandler)
{
    const auto window = scene->addChild(std::make_shared<Panel>(Size{300, 400}));
    const auto rows = window->addChild(std::make_shared<ListView>());
    rows->setSize({300, 400});
    for (int i = 0; i < 3; ++i) rows->append(button(300, 100));
    std::vector<int> chosen;
    rows->onChoose([&](int index) { chosen.push_back(index); });

    auto* second = dynamic_cast<Button*>(rows->row(1));
    // The row goes while its own tap is being handled. The list counts one less at once and does
    // not report the row as chosen: the 1 found below comes from the second tap, on the row that
    // moved up.
    second->onTap([&, second] { second->dispose(); });
    tap({150, 250});
    EXPECT_EQ(rows->count(), 2);
    frames(1);
    dynamic_cast<Button*>(rows->row(1))->onTap([] {});
    tap({150, 250});
    EXPECT_EQ(chosen, std::vector{1});
    EXPECT_EQ(rows->chosen(), 1);

    // A weak pointer watches the row without keeping it alive. It has to expire after a frame,
    // though the test itself still holds the list.
    const std::weak_ptr<Node> gone = rows->row(0)->weak_from_this();
    dynamic_cast<Button*>(rows->row(0))->onTap([&] {
        rows->remove(0);
        window->dispose();
    });
    tap({150, 350});
    EXPECT_EQ(chosen, std::vector{1}) << "a closed window hears nothing more";
    frames(1);
    EXPECT_TRUE(gone.expired());
}

TEST_F(ScrollTest, TouchesNothingOutsideTheEdge)
{
    const auto rows = list(10, {0, 100, 300, 400});
    int taps = 0;
    for (int i = 0; i < 10; ++i) dynamic_cast<Button*>(rows->row(i))->onTap([&] { ++taps; });
    // The list covers 100 to 500, so row 4 would lie from 0 to 100, right under this tap, but it
    // is cut off by the edge. The tap at 150 hits row 3.
    tap({150, 50});
    EXPECT_EQ(taps, 0);
    tap({150, 150});
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollTest, PagesTurnOneAtATime)
{
    const auto pages = put(std::make_shared<PageView>(), {0, 0, 300, 400});
    for (int i = 0; i < 4; ++i) pages->add(std::make_shared<Panel>(Size{300, 400}));
    std::vector<int> turned;
    pages->onTurned([&](int page) { turned.push_back(page); });

    // A quick pull turns the page although 100 is less than half of 300. The slow one over 60
    // further down falls back to page 3, which is told again. turnTo goes from 1 to 3 without
    // telling of 2.
    drag({250, 200}, {150, 200}, 2);
    frames(60);
    pages->turnTo(3);
    frames(15);
    drag({100, 200}, {160, 200}, 30);  // slowly, and not half the way
    frames(60);
    EXPECT_EQ(turned, (std::vector{1, 3, 3}));
    EXPECT_EQ(pages->page(), 3);
    pages->setDraggable(false);
    drag({100, 200}, {250, 200}, 2);
    frames(60);
    EXPECT_EQ(pages->page(), 3);
}

}  // namespace
