/*
 * Drives the street of the main city with raw touches, drags and guideTo, then checks which views
 * have opened and where people stand in the scene. People are found by "npc" and their number, and
 * their boxes are read in scene coordinates, so scrolling shows as a change of x. The loading
 * tests go through the controller from mainCityFactory and watch which scene is up.
 */
#include "city_test.h"
#include "modules/mainCity/view/NpcView.h"
#include "scenes/View.h"

namespace {

struct OtherView : View {
    OtherView() : View("OtherView") {}
};

/// So far right of the lower middle of where somebody can be tapped, and so high.
void touch(TestApp& app, const std::string& npc, stage::Vec2 at, stage::Vec2 way = {})
{
    // The box is read once, before the finger goes down, so the street should be at rest when this
    // is called. With {0, 50} the finger lands 50 above the middle of the lower edge.
    const stage::Rect area = app.wait(npc).boxInScene();
    const stage::Vec2 from = stage::Vec2{area.x + area.width / 2, area.y} + at;
    // The same finger number 1 ties begin, move and end into one gesture.
    app.app().touches().begin(*app.app().scene(), 1, from);
    app.app().touches().move(1, from + way);
    app.app().touches().end(1, from + way);
    app.frame();
}

}  // namespace

TEST_F(CityTest, IsBuiltOnceHoweverOftenItIsAskedFor)
{
    app.news = true;
    app.login("城里人");
    mainViewController& controller = mainCityFactory::getMainViewController();
    app.wait("LoadingScene");
    controller.showView();
    app.wait("MainView3");
    EXPECT_TRUE(app.opened("NoticeView"));
    app.show("city");
    // The address is kept so that a second showView() that built a new view would be noticed.
    const MainView3* first = controller.view();
    controller.showView();
    app.step(3);
    EXPECT_EQ(controller.view(), first);
    EXPECT_FALSE(shown("LoadingScene"));
    EXPECT_FALSE(app.opened("NoticeView")) << "the news are shown once after a login";
}

TEST_F(CityTest, StaysAwayWhenSomethingElseHasComeUp)
{
    app.login("城里人");
    app.wait("LoadingScene");
    app.step(0.5);
    // The other scene comes up while the city is still loading, so the finished city must not push
    // it aside. An explicit showView() afterwards still has to bring the city.
    SceneManager::showScene(std::make_shared<OtherView>());
    app.step(3);
    EXPECT_FALSE(shown("MainView3"));
    mainCityFactory::getMainViewController().showView();
    app.wait("MainView3");
}

TEST(City, OpensWithoutWhatIsMissing)
{
    TestApp app({},
        {{"res/publish/main/bg_zhucheng04.png", "broken"}, {"res/publish/main/roadTile.png", "broken"},
            {"res/actor/actor_105_9/actor_105_9.png", "broken"}, {"res/actor/actor_102_9/actor_102_9.puppet", "broken"}});
    app.login("城里人");
    app.wait("MainView3", 5);
    app.show("city-without");
    // Nothing is expected of the tap itself: it is enough that npc107 can be found and touched
    // although pictures and figures are unreadable.
    touch(app, "npc107", {0, 50});
}

TEST_F(CityTest, PeopleLeadToFeatures)
{
    enter("rich");
    constexpr std::pair<int, const char*> people[] = {
        {107, "DecomposeView"}, {103, "FeastView"}, {106, "GuildView"}, {102, "StarGuyView"}, {105, "HomeView"}, {101, "StarStoneView"}};
    for (const auto& [id, view] : people) {
        bool there = false;
        // The callback tells that the scrolling has ended. It has to come within 0.6, before the
        // tap reads the box.
        city().guideTo(id, [&] { there = true; });
        app.step(0.6);
        ASSERT_TRUE(there) << id;
        touch(app, "npc" + std::to_string(id), {0, 50});
        EXPECT_TRUE(app.opened(view));
    }
    EXPECT_EQ(city().getNpcById(145), nullptr) << "that is the number of a figure";
}

TEST_F(CityTest, APersonIsTappedWithAStillFingerInItsArea)
{
    enter("rich");
    // Three touches that must not count: a finger that slips by 4, one 120 left of the middle, and
    // one 235 above the lower edge. The touch at (-100, 170) that slips by (2, 2) does count,
    // which pins the limits from both sides.
    touch(app, "npc103", {0, 50}, {4, 0});
    touch(app, "npc103", {-120, 50});
    touch(app, "npc103", {0, 235});
    EXPECT_FALSE(app.opened("FeastView"));
    touch(app, "npc103", {-100, 170}, {2, 2});
    EXPECT_TRUE(app.opened("FeastView"));

    const double before = app.wait("npc103").boxInScene().x;
    app.drag("npc103", {-200, 0});
    EXPECT_LT(app.wait("npc103").boxInScene().x, before - 100) << "the street scrolls under a finger that began on somebody";
}

TEST_F(CityTest, TheGuideScrollsWithinTheStreet)
{
    enter();
    const auto middleOf = [&](int id) { return app.wait("npc" + std::to_string(id)).boxInScene().centre().x; };
    city().guideTo(106);
    app.step(1);
    EXPECT_NEAR(middleOf(106), GameScreen::SCENE_WIDTH / 2, 1);
    city().guideTo(107);  // at the left end
    app.step(1);
    // The street cannot scroll past its left end, so 107 stays at 350 instead of coming to the
    // middle.
    EXPECT_NEAR(middleOf(107), 350, 1);
    city().guideTo(101);
    app.step(1);
    // 2400 - SCENE_WIDTH is the furthest scroll to the right. With a width of 960 that is 1440,
    // and 101 would stand at 1950 - 1440 = 510.
    EXPECT_NEAR(middleOf(101), 1950 - (2400 - GameScreen::SCENE_WIDTH), 1);
}

TEST_F(CityTest, TheArrowAtItsEndLeadsAlongTheStreet)
{
    enter();
    const double before = app.wait("npc103").boxInScene().x;
    // The touch goes to a point 10 from the right edge at half height, not to a named node.
    const stage::Vec2 arrow{GameScreen::SCENE_WIDTH - 10, GameScreen::SCENE_HEIGHT / 2};
    app.app().touches().begin(*app.app().scene(), 1, arrow);
    app.app().touches().end(1, arrow);
    app.step(1);
    EXPECT_LT(app.wait("npc103").boxInScene().x, before - 100);
}
