// Everything that the 2D layer can show, in one scene: equal input has to give equal pixels. SHOTS=folder keeps the picture.
#include <set>

#include "core_test.h"
#include "stage/draw/lines.h"
#include "stage/draw/pixels.h"
#include "stage/draw/rich_text.h"
#include "stage/draw/sprite.h"
#include "stage/draw/veil.h"
#include "stage/layout/layouts.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"

using namespace stage;

namespace {

// Builds the whole scene in its constructor, on a TestApp of its own, so that two samples share no
// nodes. The parts are added in a fixed order, from the background to the veil.
class Sample {
public:
    Sample()
    {
        Client::prepare();
        scene_ = play.app().scene();
        put<Sprite>(480, 320, "images/login/beijing.png");
        panels();
        lists();
        texts();
        figure();
        effects();
    }

    TestApp play;

private:
    // Makes a node from the arguments after the position, adds it to the scene and returns it, so
    // that the caller can go on setting it up.
    template <class T, class... Args> std::shared_ptr<T> put(double x, double y, Args&&... args)
    {
        const auto node = scene_->addChild(std::make_shared<T>(std::forward<Args>(args)...), 10);
        node->setPosition(x, y);
        return node;
    }

    void panels()
    {
        const auto window = scene_->addChild(play.app().layouts().load("TiShi03"), 10);
        window->setAnchor({0.5, 0.5});
        window->setPosition(250, 470);
        window->setScale(0.7);
        // The first child is hidden because effects() lays a veil of its own over the scene.
        window->children().front()->setVisible(false);  // its own shade
        find<Text>(*window, "Txt_TiShi").setText("兄弟，一起上梁山吗？");
    }

    void lists()
    {
        const auto list = put<ListView>(470, 400);
        list->setSize({220, 180});
        list->setGap(4);
        // Six rows of 40 with five gaps of 4 need 260, more than the height of 180, so the list
        // has to cut some off.
        for (const char* name : {"林冲", "鲁智深", "武松", "花荣", "吴用", "李逵"}) {
            auto& row = list->append(std::make_shared<Panel>(Size{220, 40}));
            row.setColor({60, 20, 14}, 200);
            row.addChild(std::make_shared<Label>(name, play.app().layouts().style("light")))->setPosition(110, 20);
        }
        const auto table = put<TableView>(710, 400);
        table->setSize({220, 180});
        // The four functions give the number of rows, the size of a row, a new cell and the
        // filling of a cell. The cast in the last one holds because the third one makes Text.
        table->setSource({[] { return 1000; },
            [] {
                return Size{220, 36};
            },
            [] { return std::make_shared<Text>(); },
            [](Widget& cell, int index) { static_cast<Text&>(cell).setText("第" + std::to_string(index + 1) + "行"); }});
        // 180 - 18000 + 18 = -17802, which is 494.5 rows of 36. The table so stands near the
        // middle of its 1000 rows, with a row cut in half at its edges.
        table->setOffset({0, 180 - 36 * 500.0 + 18});
    }

    void texts()
    {
        const auto title = put<Label>(700, 595, "山水聚义", play.app().layouts().style("huge"));
        title->setRotation(-4);
        const auto rich = put<RichText>(240, 250, 380.0);
        rich->addText("好汉", {.size = 24, .fill = {255, 220, 120}});
        rich->addPicture("images/NewUi/Icon/icon_xing01.png");
        rich->addText("宋江在忠义堂前点起一百单八盏灯，照得水泊一片通明。", {.size = 20, .fill = {255, 255, 255}, .edgeWidth = 1.5});
        const auto field = put<TextField>(60, 160);
        field->setAnchor({0, 0});
        field->setSize({300, 50});
        field->setText("请输入名字");
        // A timeline that does not exist must be passed over without harm.
        field->timelines().play("there is none");
    }

    void figure()
    {
        // Loaded at once, so that the figure has its puppet when it is built. The second figure
        // takes the same puppet but has its own scale, tint and playing.
        const auto runner = put<Figure>(560, 120, play.app().figures().loadNow("actor/actor_1111/actor_1111"));
        runner->play();
        const auto mirrored = put<Figure>(700, 120, runner->puppet());
        mirrored->setScale(-1, 1);
        mirrored->setTint({140, 200, 255});
        mirrored->play();
    }

    void effects()
    {
        const auto clipped = put<Node>(780, 220);
        clipped->setSize({90, 90});
        clipped->setClipping(true);
        // (45, 20) is off the middle of the box of 90 by 90, which gives the clipping something to
        // cut.
        clipped->addChild(std::make_shared<Sprite>("images/hero/small/102.jpg"))->setPosition(45, 20);
        put<Sprite>(900, 265, "images/hero/small/103.jpg")->setGrey(true);
        put<Sprite>(560, 200, "images/NewUi/denglu/eff_guangquan.png")->setAdditive(true);
        // Added last, so that the veil covers what was put there before.
        const auto veil = put<Veil>(0, 0, Color{0, 0, 0}, 110);
        const auto hole = std::make_shared<Sprite>("images/hero/small/101.jpg");
        hole->setPosition(860, 110);
        hole->setRotation(45);
        hole->setScale(1.6);
        // The hole is no child of the scene: its turned and enlarged picture gives the shape that
        // is left out of the veil.
        veil->setHole(hole);
        holes_.push_back(hole);
    }

    // Not owned: the scene belongs to the app in play and must not be used after it.
    Node* scene_;
    // Keeps a share in the hole for as long as the sample lives.
    std::vector<std::shared_ptr<Node>> holes_;
};

}  // namespace

TEST(SampleScene, GivesEqualPixelsForEqualInput)
{
    std::vector<Pixels> seen;
    // The first sample is destroyed before the second is built, so the picture must not depend on
    // anything left over from an earlier app.
    for (int round = 0; round < 2; ++round) {
        Sample sample;
        sample.play.step(0.5);
        // Drawn explicitly, so that the canvas holds the state after the step when its pixels are
        // read.
        sample.play.app().drawScene();
        sample.play.show("sample");
        seen.push_back(sample.play.app().canvas().read());
    }
    EXPECT_EQ(seen[0].data, seen[1].data);
    std::set<std::uint32_t> colours(seen[0].data.begin(), seen[0].data.end());
    // Two empty pictures would be equal as well, so the number of colours shows that something was
    // drawn.
    EXPECT_GT(colours.size(), 5000u) << "little is to be seen";
}
