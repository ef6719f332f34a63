/*
 * Builds small scenes, draws them into memory and compares single pixels with colours worked out
 * by hand. Most tests use the fixture's canvas, which has half as many pixels as the scene has
 * points, so a point at 480 is read at 240; some open a canvas of their own to choose the scale.
 * Coordinates count from the lower left. A change to a node shows only after the next drawing, so
 * pixels are read anew after each change.
 */
#include "draw_test.h"
#include "stage/draw/digits.h"
#include "stage/draw/label.h"
#include "stage/draw/lines.h"
#include "stage/draw/parallax.h"
#include "stage/draw/rich_text.h"
#include "stage/draw/sprite.h"
#include "stage/draw/veil.h"
#include "stage/widgets/scroll_view.h"

using namespace stage;

namespace {

class SceneTest : public DrawTest {
protected:
    // Adds the flag centred at x, y, 100 points wide: red and green above, blue and yellow below.
    // With four different corners a turn or a mirroring shows in a single pixel.
    std::shared_ptr<Sprite> sprite(double x, double y)
    {
        const auto node = scene->addChild(std::make_shared<Sprite>(flag(100)));
        node->setPosition(x, y);
        return node;
    }
};

}  // namespace

TEST_F(SceneTest, PlacesAndColoursPictures)
{
    sprite(100, 540);
    sprite(220, 540)->setRotation(90);
    sprite(340, 540)->setScale(-1, 1);
    sprite(460, 540)->setTint({255, 255, 0});
    sprite(580, 540)->setGrey(true);
    const auto faint = sprite(700, 540);
    faint->setOpacity(128);
    scene->addChild(std::make_shared<ColorLayer>(Color{64, 64, 64}, 255, Size{960, 200}));
    const auto glow = sprite(100, 100);
    glow->setAdditive(true);
    const auto cut = sprite(220, 100);
    cut->setCut(Rect{0, 0, 50, 100});
    EXPECT_EQ(cut->size(), (Size{50, 100}));

    const Pixels seen = shot();                                                                    // half as many pixels as points
    // The middle of the upper left square lies 25 points left of and above the centre. For the
    // first sprite that is the point 75, 565, read at pixel 37, 282.
    const auto corner = [&](double x, double y) { return at(seen, (x - 25) / 2, (y + 25) / 2); };  // upper left
    EXPECT_EQ(corner(100, 540), 0xff0000u);
    // A quarter turn clockwise brings the lower left square, blue, to the upper left.
    EXPECT_EQ(corner(220, 540), 0x0000ffu);
    EXPECT_EQ(corner(340, 540), 0x00ff00u);
    EXPECT_EQ(at(seen, (460 - 25) / 2.0, (540 - 25) / 2.0), 0x000000u);  // blue under yellow
    EXPECT_EQ(corner(580, 540) >> 16, corner(580, 540) & 255);
    EXPECT_NEAR(corner(700, 540) >> 16, 128, 1);
    // Red is added to the grey layer below: 255 + 64 stays at 255, while green and blue become 64.
    EXPECT_EQ(corner(100, 100), 0xff4040u);
    // The cut keeps the left 50 points, centred at x 220, so it ends at 245 or pixel 122.5. Pixel
    // 115 lies inside and shows red, 125 lies outside and shows the layer.
    EXPECT_EQ(at(seen, 120 - 5, 50 + 12), 0xff0000u);
    EXPECT_EQ(at(seen, 120 + 5, 50 + 12), 0x404040u);
}

TEST_F(SceneTest, ClipsToNestedBoxes)
{
    const auto outer = scene->addChild(std::make_shared<Node>()), inner = outer->addChild(std::make_shared<Node>());
    outer->setSize({200, 200}), outer->setClipping(true);
    inner->setPosition(100, 0), inner->setSize({200, 100}), inner->setClipping(true);
    inner->addChild(std::make_shared<ColorLayer>(Color{255, 0, 0}, 255, Size{960, 640}));
    const Pixels seen = shot();
    // The boxes overlap from 100 to 200 across and from 0 to 100 upwards, which is 50 to 100 and 0
    // to 50 in pixels. Of the points below, 40 is left of the inner box, 110 right of the outer
    // one, and y 60 above the inner one.
    EXPECT_EQ(at(seen, 60, 20), 0xff0000u);
    for (const auto& [x, y] : {std::pair{40, 20}, {110, 20}, {60, 60}}) EXPECT_EQ(at(seen, x, y), 0u) << x << ',' << y;
}

TEST_F(SceneTest, LiftsByGlobalOrderAndKeepsThatOfTheTreeAmongEquals)
{
    std::string drawn;
    struct Marked : Node {
        std::string& drawn;
        char mark;
        Marked(std::string& log, char letter) : drawn(log), mark(letter) {}
        void draw(Canvas&, const Brush&) override { drawn += mark; }
    };
    const auto add = [&](Node& parent, char mark, int order) {
        const auto node = parent.addChild(std::make_shared<Marked>(drawn, mark));
        node->setGlobalOrder(order);
        return node;
    };
    const auto window = add(*scene, 'w', 0), lifted = add(*window, 'b', 1);
    add(*lifted, 'c', 0);
    add(*lifted, 'd', 2);
    add(*window, 'e', 2);
    add(*scene, 'a', 0);
    app.drawScene();
    // Order 0 means no lifting of its own: c goes with its lifted parent b. So w and a come first,
    // then b and c at 1, then d and e at 2, each group in the order of the tree.
    EXPECT_EQ(drawn, "wabcde");
}

TEST_F(SceneTest, KeepsTheShapeOfTheSceneInAWindowOfAnotherShape)
{
    const auto canvas = openMemory(480, 480);
    canvas->begin({960, 640});
    canvas->fill({0, 0, 960, 640}, {255, 255, 255}, {});
    canvas->end();
    const Pixels seen = canvas->read();
    // The scene is scaled by one half to 480 by 320 and centred, which leaves empty bars of 80
    // pixels below and above. Rows 60 and 420 lie in the bars.
    EXPECT_EQ(at(seen, 240, 60), 0u);
    EXPECT_EQ(at(seen, 240, 240), 0xffffffu);
    EXPECT_EQ(at(seen, 240, 420), 0u);
    EXPECT_NEAR(canvas->fromShare({0.5, 0.5}).y, 320, 1);
    // Shares count from the top: 80 of 480 is where the upper bar ends, and so the scene's upper
    // edge at 640.
    EXPECT_NEAR(canvas->fromShare({1, 80.0 / 480}).y, 640, 1);
}

TEST_F(SceneTest, AVeilLetsThroughWhatLiesBelowAndKeepsToItsBox)
{
    const auto canvas = openMemory(960, 640);
    canvas->begin({960, 640});
    canvas->fill({0, 0, 960, 640}, {255, 255, 255}, {});
    // Cuts two columns off the box filled below, so of its x from 100 to 108 only 102 to 108 may
    // change.
    canvas->pushClip({102, 0, 100, 640});
    Brush half;
    half.opacity = 0.5;
    canvas->fill({100, 100, 9, 4}, {200, 0, 0}, half);
    canvas->popClip();
    canvas->end();
    const Pixels seen = canvas->read();
    for (const int y : {100, 103})
        for (const int x : {102, 105, 108}) EXPECT_EQ(at(seen, x, y), 0xe37f7fu) << x << ',' << y;
    for (const auto& [x, y] : {std::pair{101, 101}, {109, 101}, {105, 99}, {105, 104}}) EXPECT_EQ(at(seen, x, y), 0xffffffu) << x << ',' << y;
}

TEST_F(SceneTest, StretchesTheMiddleOfAFrameOnly)
{
    // A border of 10 in red, with a shadow of 5 around it that lies outside the box.
    const auto pixels = std::make_shared<Pixels>(50, 50);
    for (int y = 0; y < 50; ++y)
        for (int x = 0; x < 50; ++x) {
            // The distance to the nearest edge: 0 to 4 is the blue shadow, 5 to 14 the red border,
            // the rest the green middle.
            const int rim = std::min({x, y, 49 - x, 49 - y});
            pixels->row(y)[x] = rim < 5 ? 0xff0000ff : rim < 15 ? 0xffff0000 : 0xff00ff00;
        }
    const Picture frame(pixels, {50, 50});
    const auto canvas = openMemory(960, 640);
    canvas->begin({960, 640});
    canvas->sliced(frame, {10, 10, 10, 10, 5, 5, 5, 5}, {100, 100, 300, 200}, {});
    canvas->end();
    const Pixels seen = canvas->read();
    // The box begins at 100, so the shadow takes 95 to 100 and the border 100 to 110, both
    // unstretched. Were the whole picture stretched over the 310 points, blue would reach to 126,
    // and the point at 114 tells the two apart.
    const std::pair<Vec2, unsigned> expected[] = {{{90, 200}, 0}, {{97, 200}, 0x0000ff}, {{105, 200}, 0xff0000}, {{114, 200}, 0x00ff00},
        {{250, 200}, 0x00ff00}, {{395, 295}, 0xff0000}, {{402, 302}, 0x0000ff}, {{250, 103}, 0xff0000}, {{250, 97}, 0x0000ff}};
    for (const auto& [point, color] : expected) EXPECT_EQ(at(seen, point.x, point.y), color) << point.x << ',' << point.y;
}

TEST_F(SceneTest, LeavesAHoleInTheVeilWhereAnotherNodeDraws)
{
    scene->addChild(std::make_shared<ColorLayer>(Color{255, 255, 255}, 255, Size{960, 640}));
    const auto hole = std::make_shared<Sprite>(flag(100));
    hole->setPosition(480, 320);
    const auto veil = scene->addChild(std::make_shared<Veil>(Color{0, 0, 0}, 100));
    const auto light = [&](double x) { return int(at(shot(), x, 160) & 255); };
    // A black veil of opacity 100 leaves 155 of the white 255.
    EXPECT_NEAR(light(240), 155, 1);
    // The hole's sprite is not in the scene itself; it only lends its shape and place. At x 480 it
    // covers pixels 215 to 265.
    veil->setHole(hole);
    EXPECT_EQ(light(240), 255);
    EXPECT_NEAR(light(300), 155, 1);
    // The veil has to follow the node at the next drawing without another call of setHole.
    hole->setPosition(600, 320);
    EXPECT_EQ(light(300), 255);
    EXPECT_NEAR(light(240), 155, 1);
}

TEST_F(SceneTest, ShowsItsFiguresInACornerWhenAsked)
{
    const auto drawn = [&] {
        const Pixels seen = shot();
        // The two pointers bound fifteen whole rows near the lower edge, counted as one run
        // because rows follow each other in memory.
        return std::count_if(seen.row(seen.height - 16), seen.row(seen.height - 1), [](std::uint32_t pixel) { return (pixel & 0xffffff) != 0; });
    };
    EXPECT_EQ(drawn(), 0);
    app.showFigures(true);
    EXPECT_GT(drawn(), 100);
}

TEST_F(SceneTest, WhatIsUsedAgainIsAsNew)
{
    const auto picture = sprite(0, 0);
    const auto number = scene->addChild(std::make_shared<Digits>(flag(20), Size{10, 20}, '0', "01"));
    for (const std::shared_ptr<Node>& node : {std::shared_ptr<Node>(picture), std::shared_ptr<Node>(number)}) {
        // Each of these would move the box's centre or change the opacity if it outlived the
        // reset.
        node->setAnchor({1, 0}), node->setScale(-2, 1), node->setOpacity(7), node->setRotation(3);
        node->run(moveBy(1, {100, 0}));
        node->reset();
        // Gives an action that had survived the reset its chance to move the node before the
        // centre is compared.
        app.frame();
        EXPECT_EQ(node->boxInScene().centre(), (Vec2{0, 0}));
        EXPECT_EQ(node->opacity(), 255);
    }
}

TEST_F(SceneTest, ParallaxLayersFollowTheScrollingAtTheirOwnSpeed)
{
    const auto view = scene->addChild(std::make_shared<ScrollView>());
    view->setSize({960, 640}), view->setSideways(true), view->setInnerSize({1960, 640});
    const auto parallax = view->content().addChild(std::make_shared<Parallax>());
    const auto far = sprite(0, 0), street = sprite(0, 0);
    parallax->addLayer(far, 0, {0.2, 1}, {500, 300});
    parallax->addLayer(street, 1, {1, 1}, {500, 100});
    for (const double percent : {0.0, 50.0}) {
        view->jumpTo(percent);
        app.drawScene();
        // The inner width exceeds the view by 1000 points, so 50 percent scrolls by 500. The far
        // layer follows at 0.2 and stands at 500 - 100 = 400, the street at full speed at 500 -
        // 500 = 0.
        EXPECT_NEAR(far->boxInScene().centre().x, 500 - 2 * percent, 0.01);
        EXPECT_NEAR(street->boxInScene().centre().x, 500 - 10 * percent, 0.01);
    }
}

TEST_F(SceneTest, DrawsTheSamePixelsEveryTime)
{
    TextStyle style{
        .font = "kai", .size = 34, .fill = {255, 243, 196}, .lower = Color{240, 182, 74}, .weight = 1.2, .edge = {74, 20, 14}, .edgeWidth = 3.5};
    const auto draw = [&] {
        // Rebuilds everything from nothing, so the second picture can differ only through what the
        // app kept from the first drawing.
        scene->removeAllChildren();
        scene->addChild(std::make_shared<ColorLayer>(Color{106, 36, 26}, 255, Size{960, 640}));
        sprite(150, 500)->setRotation(30);
        sprite(300, 500)->setScale(1.3);
        const auto label = scene->addChild(std::make_shared<Label>("替天行道", style));
        label->setPosition(480, 500), label->setRotation(-10);
        const auto plain = scene->addChild(std::make_shared<Label>("替天行道 1280/9800", style));
        plain->setPosition(700, 560);
        const auto grey = scene->addChild(std::make_shared<Label>("替天行道", style));
        grey->setPosition(700, 500), grey->setGrey(true);
        const auto rich = scene->addChild(std::make_shared<RichText>(300));
        rich->addText("装备", {.size = 20});
        rich->addText("流星月影斧", {.font = "kai", .size = 26, .fill = {255, 200, 80}});
        rich->addNode(std::make_shared<Sprite>(flag(24)));
        rich->addText("攻击增加24%，全队恢复五十点体力，战后可用。", {.size = 20});
        rich->setPosition(240, 250);
        const auto lines = scene->addChild(std::make_shared<Lines>());
        lines->add({500, 200}, {800, 200}, 1, {255, 255, 255});
        lines->add({500, 190}, {800, 100}, 2, {255, 255, 255});
        return shot();
    };
    const Pixels first = draw();
    app.canvas().savePng(home() + "/scene.png");
    // Compared pixel by pixel without tolerance, so even a difference of one in a smoothed edge
    // fails.
    EXPECT_EQ(first.data, draw().data);
}
