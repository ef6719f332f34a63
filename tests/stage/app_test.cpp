#include <SDL.h>
#include <fstream>
#include <thread>

#include "stage/files/disk.h"
#include "stage/log.h"
#include "stage/main.h"
#include "stage_test.h"

using namespace stage;

namespace {

/// The app as players run it, on a display and a sound card that are not there.
class WindowTest : public testing::Test {
protected:
    WindowTest()
    {
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        app = std::make_unique<App>(settings());
    }
    ~WindowTest() override
    {
        app.reset();
        SDL_Quit();
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_AUDIODRIVER");
    }
    static AppSettings settings()
    {
        AppSettings settings;
        settings.width = 600, settings.height = 300;
        settings.home = testing::TempDir() + "window-home";
        std::filesystem::create_directories(settings.home);
        return settings;
    }
    static void push(Uint32 type)
    {
        SDL_Event event{};
        event.type = type;
        SDL_PushEvent(&event);
    }

    std::unique_ptr<App> app;
};

}  // namespace

TEST_F(WindowTest, AnInstalledAppKeepsEverythingInOneFolderAndTakesOverAnOlderOne)
{
    namespace fs = std::filesystem;
    const fs::path data = fs::path(testing::TempDir()) / "data-home";
    fs::remove_all(data);
    fs::create_directories(data / "江湖" / "updates");
    fs::create_directories(data / "rivers");
    std::ofstream(data / "江湖" / "preferences.json") << "older";
    std::ofstream(data / "江湖" / "record") << "older";
    std::ofstream(data / "rivers" / "record") << "newer";
    setenv("XDG_DATA_HOME", data.c_str(), 1);
    const AppSettings settings = windowSettings("rivers", "江湖");
    unsetenv("XDG_DATA_HOME");

    EXPECT_TRUE(fs::equivalent(settings.home, data / "rivers"));
    EXPECT_EQ(readFile(settings.home + "/preferences.json"), "older");
    EXPECT_EQ(readFile(settings.home + "/record"), "newer");
    EXPECT_TRUE(fs::exists(data / "rivers" / "updates"));
}

TEST_F(WindowTest, SleepsInTheBackgroundAndTellsWhatItMissed)
{
    EXPECT_EQ(app->designSize(), (Size{1280, 640}));
    const auto scene = std::make_shared<Node>();
    const auto finger = std::make_shared<TouchListener>();
    std::string heard;
    finger->began = [](const Touch&) { return true; };
    finger->cancelled = [&](const Touch&) { heard += "cancelled "; };
    scene->addTouchListener(finger);

    std::thread phone;
    double missed = 0;
    int frames = 0, before = 0;
    app->run([&] {
        app->start(scene);
        app->touches().begin(*scene, 1, {5, 5});
        app->scheduler().every(0, [&] { ++frames; });
        app->scheduler().once(0, [&] {
            push(SDL_APP_WILLENTERBACKGROUND);
            before = frames;
            phone = std::thread([] {
                std::this_thread::sleep_for(std::chrono::milliseconds(600));
                push(SDL_APP_DIDENTERFOREGROUND);
            });
        });
        app->events().listen(App::APP_SLEPT, [&](const std::any& seconds) {
            if (before == 0) return;  // a busy machine
            missed = std::any_cast<double>(seconds);
            EXPECT_EQ(frames, before) << "no frame while it slept";
            app->scheduler().once(0, [&] { push(SDL_QUIT); });
        });
    });
    phone.join();
    EXPECT_GT(missed, 0.3);
    EXPECT_EQ(heard, "cancelled ");
}

TEST_F(WindowTest, DrawsOnlyWhatCanBeSeenAndGoesOnMeanwhile)
{
    struct Watched : Node {
        void draw(Canvas&, const Brush&) override { drawn = true; }
        bool drawn = false;
    };
    SDL_Window* window = nullptr;  // the only one; some versions go on counting from test to test
    for (Uint32 id = 1; !window; ++id) window = SDL_GetWindowFromID(id);
    int frames = 0;
    app->scheduler().every(0, [&] { ++frames; });
    for (const bool seen : {false, true}) {
        (seen ? SDL_ShowWindow : SDL_HideWindow)(window);
        const auto scene = std::make_shared<Watched>();
        app->start(scene);
        app->frame();
        EXPECT_EQ(scene->drawn, seen);
    }
    EXPECT_EQ(frames, 2);
}

TEST_F(WindowTest, AnErrorAtTheStartIsReportedAndEndsIt)
{
    std::string reported;
    setErrorHandler([&](const std::string& text) { reported = text; });
    EXPECT_THROW(app->run([] { throw std::runtime_error("no tables"); }), std::runtime_error);
    setErrorHandler({});
    EXPECT_EQ(reported, "no tables");
}

TEST_F(StageTest, ALongFrameCountsAsAQuarterOfASecond)
{
    double missed = 0;
    int fired = 0;
    app.events().listen(App::APP_SLEPT, [&](const std::any& seconds) { missed = std::any_cast<double>(seconds); });
    app.scheduler().every(0.2, [&] { ++fired; });
    const std::int64_t before = app.clock().milliseconds();
    app.frame(10);
    EXPECT_DOUBLE_EQ(missed, 9.75);
    EXPECT_EQ(fired, 1);
    EXPECT_EQ(app.clock().milliseconds() - before, 10'000) << "the wall clock goes on";
}
