/*
 * Draws through SDL's software renderer with its dummy video driver, so that the path with
 * textures runs without a screen or a graphics card. Each test places a sprite, draws the scene,
 * reads a pixel back, and then declares the textures lost to see whether the picture returns.
 */
#include <cstdlib>

#include "draw_test.h"
#include "stage/canvas.h"
#include "stage/draw/sprite.h"
#include "stage/draw/still.h"
#include "stage/files/files.h"

using namespace stage;

namespace {

/// With textures, as a graphics card has them; drawn by hand, so that no card is needed.
struct Hand {
    Hand()
    {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_RENDER_DRIVER", "software", 1);
    }
    ~Hand()
    {
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_RENDER_DRIVER");
    }
};

// Hand is a base class so that its environment is set before the member app is built, and unset
// only after app is gone.
class CardTest : public testing::Test, protected Hand {
protected:
    CardTest()
    {
        app.start(scene);
        const auto canvas = openMemory(80, 40);
        canvas->begin({80, 40});
        // Only the left half is red. A sprite of these 80 by 40 points centred at x 100 spans 60
        // to 140, so x 80 lies in the middle of the red.
        canvas->fill({0, 0, 40, 40}, {255, 0, 0}, {});
        canvas->end();
        canvas->savePng(home() + "/res/a.png");
        app.files().useDownloads({});
    }
    static std::string home() { return testing::TempDir() + "card-test"; }
    static AppSettings settings()
    {
        std::filesystem::remove_all(home());
        std::filesystem::create_directories(home() + "/res");
        AppSettings settings;
        settings.window = false, settings.card = true, settings.width = 960, settings.height = 640;
        settings.home = home(), settings.roots = {home()};
        return settings;
    }
    unsigned at(int x, int y)
    {
        app.drawScene();
        const Pixels seen = app.canvas().read();
        // Rows are stored from the top while y counts from the bottom; the mask drops the opacity.
        return seen.row(seen.height - 1 - y)[x] & 0xffffff;
    }

    App app{settings()};
    std::shared_ptr<Node> scene = std::make_shared<Node>();
};

}  // namespace

TEST_F(CardTest, HoldsAPictureOnceAndReadsItAgainWhenTheCardHasLostIt)
{
    const auto sprite = scene->addChild(std::make_shared<Sprite>("a.png"));
    sprite->setPosition(100, 100);
    EXPECT_FALSE(sprite->picture()->held()) << "nobody has seen it yet";
    // The second round begins with the texture lost, so its red can only come from reading the
    // picture again. Drawing must not leave the pixels held in memory either.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(at(80, 100), 0xff0000u);
        EXPECT_FALSE(sprite->picture()->held());
        app.canvas().texturesLost();
    }
}

TEST_F(CardTest, PausesWhatLivesOn)
{
    const auto layer = scene->addChild(std::make_shared<Pausing>());
    const auto sprite = layer->addChild(std::make_shared<Sprite>("a.png"));
    sprite->setPosition(100, 100);
    layer->pause(true);
    EXPECT_EQ(at(80, 100), 0xff0000u);
    sprite->setPosition(300, 100);
    // The sprite has moved to 300, but a paused layer goes on showing the image it took before,
    // with red still at 80.
    EXPECT_EQ(at(80, 100), 0xff0000u);
    app.canvas().texturesLost();
    // The new image is taken from the scene as it stands now, so the move made during the pause
    // appears: 300 - 20 = 280.
    EXPECT_EQ(at(280, 100), 0xff0000u) << "the picture was lost: it is taken anew";
    layer->pause(false);
    sprite->setPosition(500, 100);
    EXPECT_EQ(at(480, 100), 0xff0000u);
}
