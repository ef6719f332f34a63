// What the client takes of a phone: tests/bench/memory.sh runs its parts and prints the table.
//
// tests/app/gauge.h says what is counted. The server runs in the same process: what it takes is measured on a second one, and taken off. "Needed" are
// the textures alone: nothing could be shown with less.
#include "stage/memory.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fmt/format.h>
#include <functional>
#include <map>
#include <string>

#include "gauge.h"
#include "manager/FightEntryManager.h"
#include "modules/fight1/FightFactory.h"
#include "modules/reconnect/ReconnectModule.h"
#include "protocol/game_model_const.h"
#include "scenes/MainScene.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "server/local_server.h"
#include "stage/canvas.h"
#include "stage/devices.h"
#include "stage/draw/pictures.h"
#include "test_app.h"
#include "tests/windows/samples.h"

namespace {

using gauge::drawn, gauge::held, gauge::most, gauge::textures;

// Prints one row of the table. With least at 0 the comparison is left out, otherwise 90 MB against
// 60 MB of textures reads "1.50 times". The flush puts out each row at once, even when a later
// part throws.
void say(const std::string& what, double value, const char* unit, double wanted, double least = 0)
{
    std::printf("%-46s %6.0f %-8s wanted %5.0f", what.c_str(), value, unit, wanted);
    if (least > 0) std::printf("   %.2f times what is needed", value / least);
    std::printf("\n");
    std::fflush(stdout);
}

/// A player's evening, every frame of it drawn.
class Evening {
public:
    explicit Evening(Shape shape = {960, 640}) : app_({shape.width, shape.height, true})
    {
        // The app with its own server is built by now, so the growth between the two readings is
        // that of the second server alone. It goes again at the end of the constructor; only its
        // size is kept.
        const long before = held;
        const server::LocalServer alike;
        server_ = held - before;
        stage::reuseMemory();  // as in a program without a server, which would have large pieces go back at once
        app_.app().devices().sound = std::make_unique<stage::Sound>(app_.app().files(), true);
    }

    TestApp& app() { return app_; }
    void frame()
    {
        app_.frame();
        app_.app().drawScene();
    }
    void step(double seconds)
    {
        // Thirty frames make a second, so step(10) draws 300. Taking off 1/30 again and again
        // leaves a tiny rest instead of zero, and the bound of 0.001 keeps that from costing one
        // more frame.
        for (; seconds > 0.001; seconds -= 1.0 / 30) frame();
    }
    void wait(const char* name)
    {
        constexpr int longest = 60 * 30;
        // Looks before it draws, so something already there costs no frame. After 1,800 frames, a
        // minute of the game's time, it gives up and throws, which ends the part instead of
        // hanging it.
        for (int i = 0; i < longest; ++i, frame())
            if (app_.look(name)) return;
        throw std::runtime_error(std::string("no ") + name);
    }
    void begin()
    {
        app_.start();
        wait("LoginView");
        frame();
    }
    void enter(const char* likeness = "middle")
    {
        app_.login("城里人", likeness);
        wait("MainView3");
        frame();
    }
    // Tells what is held at this moment, so callers let the app settle first. The textures serve
    // as the least that is needed.
    void tell(const std::string& what, double wanted) const { say(what, inMegabytes(held - server_), "MB", wanted, inMegabytes(textures)); }
    // Starts the peak afresh from what is held now. Without this call tellHighest would still
    // report a peak from an earlier stage.
    void forget() { most = long(held); }
    void tellHighest(const std::string& what, double wanted) const { say(what, inMegabytes(most - server_), "MB", wanted); }

private:
    static double inMegabytes(long bytes) { return double(bytes) / (1 << 20); }

    TestApp app_;
    long server_ = 0;
};

constexpr double toSettle = 3;  // seconds
constexpr double frameTime = 1000.0 / 30;
constexpr int section = 38;

void fights()
{
    Evening evening;
    evening.begin();
    evening.step(toSettle);
    evening.tell("heap at the login view", 36);
    evening.enter();
    evening.step(toSettle);
    evening.tell("heap in the city", 50);
    for (int number = 1; number <= 7; ++number) {
        // Set anew before each request, so that no fight depends on what the earlier ones have
        // left.
        evening.app().server().command("set stamina 100");
        FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section);
        evening.wait("btn_tiaoguo");
        // The peak starts only once the fight stands there, so loading it is not counted here;
        // ways measures that.
        evening.forget();
        evening.step(10);
        // The first fight alone is reported. The other six are there for the resident figure at
        // the end, which would show memory that fights leave behind.
        if (number == 1) evening.tellHighest("heap in a fight, at its highest", 130);
        evening.app().tap("btn_tiaoguo");
        evening.wait("NormalFightWinResultView/Btn_QueDing");
        FightFactory::getEndFightInstExcutor2().exitCallback();
        evening.wait("MainView3");
    }
    evening.step(toSettle);
    // Unlike the heap's figures, this one has nothing taken off for the server.
    say("resident in the city after seven fights", double(stage::memoryKilobytes()) / 1024, "MB", 150);
}

/// On the way something of both views is there, and what is being read. The highest counts, also within a frame.
void ways(Shape shape)
{
    Evening evening(shape);
    // The order matters: the peak is reset before go, so it covers the whole way with the first
    // frame after the arrival. The settling comes after the report and lets leftovers of the
    // former view go before the next way starts its own peak.
    const auto way = [&](const char* name, double wanted, const char* there, const std::function<void()>& go) {
        evening.forget();
        go();
        evening.wait(there);
        evening.frame();
        evening.tellHighest(fmt::format("{}, {} x {}", name, shape.width, shape.height), wanted);
        evening.step(toSettle);
    };
    const auto fight = [] { FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section); };
    const auto win = [&] {
        evening.app().tap("btn_tiaoguo");
        evening.wait("NormalFightWinResultView/Btn_QueDing");
        evening.step(toSettle);
    };
    // Calls start directly and not begin, which would already have waited for the login view
    // outside the measure.
    way("to the login view", 40, "LoginView", [&] { evening.app().start(); });
    way("from there to the city", 105, "MainView3", [&] { evening.app().login("城里人"); });
    way("into a fight", 130, "btn_tiaoguo", fight);
    win();
    // Runs from the result of the fight just won, without passing through the city. The old fight
    // is reset before the new one is asked for.
    way("from one fight into the next", 130, "btn_tiaoguo", [&] { FightFactory::resetFight(), fight(); });
    win();
    way("from a fight to the city", 105, "MainView3", [] { FightFactory::getEndFightInstExcutor2().exitCallback(); });
    way("from the city to the login view", 105, "LoginView", [] { ReconnectModule::getInstance().openLoginUI(); });
}

void windows()
{
    Evening evening;
    evening.begin();
    evening.enter("rich");
    evening.step(toSettle);
    // Draws the scene once more and gives the number of draws this took, so callers can compare
    // the same moment with and without a layer.
    const auto draws = [&] {
        evening.app().app().drawScene();
        return evening.app().app().canvas().drawCount();
    };
    const int city = draws();

    evening.forget();
    std::string last;
    int opened = 0, under = 0, moving = 0;
    for (const Sample& sample : windowSamples()) {
        // Opens only the first of several samples in a row for the same window: A, A, B opens A
        // and B. This relies on the samples of one window standing together.
        if (std::exchange(last, sample.window) == sample.window) continue;
        sample.open();
        evening.step(0.5);
        // Measured for the first window alone: the draws with the scene's layer less those without
        // it. With 300 and 220, the city takes 80 under the window; of 200 on its own, that is 40
        // %.
        if (++opened == 1) {
            under = draws();
            MainScene::getSceneLayer().setVisible(false);
            under -= draws();
            MainScene::getSceneLayer().setVisible(true);
        }
        evening.step(toSettle);
        // Reset after the settling, so that the opening does not count as movement. The second
        // that follows has 30 frames.
        drawn = 0;
        evening.step(1);
        moving += drawn;
        while (View* window = SceneManager::getUIByName(sample.window)) window->dispose();
        if (stage::Node* window = evening.app().look(sample.window)) window->dispose();  // above all windows
        // Whatever else the sample has opened goes as well, so the next window stands over the
        // bare city and not on a pile.
        SceneManager::removeAllUI();
        evening.step(0.1);
    }
    evening.tellHighest("heap at its highest, through " + std::to_string(opened) + " windows", 150);
    say("of the city's drawing, under a window", 100.0 * under / city, "%", 50);
    // Each window was watched for 30 frames. With 40 windows and 300 frames drawn anew, that is
    // 300 of 1,200, or 25 %.
    say("of the frames of windows, drawn anew", 100.0 * moving / (30 * opened), "%", 50);
}

/// What a window shows for the first time is read while it opens: how long the longest of its frames takes.
void openings()
{
    Evening evening;
    evening.begin();
    evening.enter("rich");
    evening.step(toSettle);
    // Sorted by time, so the slowest window is printed last. A multimap, since two windows may
    // take equally long and neither may be lost.
    std::multimap<double, std::string> windows;
    std::string last;
    for (const Sample& sample : windowSamples()) {
        if (std::exchange(last, sample.window) == sample.window) continue;
        double longest = 0;
        const auto timed = [&longest](const auto& work) {
            const auto begun = std::chrono::steady_clock::now();
            work();
            longest = std::max(longest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begun).count());
        };
        // Opening and the first frame are timed as one piece, as a player would wait for both
        // together. Each of the next thirty frames is timed by itself.
        timed([&] { sample.open(), evening.frame(); });
        for (int i = 0; i < 30; ++i) timed([&] { evening.frame(); });
        windows.emplace(longest, sample.window);
        while (View* window = SceneManager::getUIByName(sample.window)) window->dispose();
        if (stage::Node* window = evening.app().look(sample.window)) window->dispose();
        SceneManager::removeAllUI();
        evening.step(0.1);
        // Has to follow the closing, as pictures still in use are not dropped. Without it a window
        // could find pictures read for an earlier one and seem quicker than at a first opening.
        evening.app().app().pictures().dropUnused();
    }
    for (const auto& [longest, window] : windows)
        if (longest > frameTime) say("longest frame while " + window + " opens", longest, "ms", frameTime);
}

}  // namespace

int main(int count, char** words)
{
    gauge::takeCard();
    // This part and the next only bring the client to its place and print no row of the table
    // themselves.
    const auto login = [] { Evening().begin(); };
    const auto city = [] {
        Evening evening;
        evening.begin();
        evening.enter();
    };
    const auto onDesk = [] { ways({960, 640}); };
    const auto onPhone = [] { ways({2160, 1080}); };
    const std::map<std::string, std::function<void()>> parts{{"fights", fights}, {"ways", onDesk}, {"ways-on-a-phone", onPhone}, {"windows", windows},
        {"openings", openings}, {"login", login}, {"city", city}};
    // Without a word the name is empty, which is no part, so the usage is printed and the program
    // ends with 2, as for an unknown word.
    const auto part = parts.find(count > 1 ? words[1] : "");
    if (part == parts.end()) return std::fprintf(stderr, "memory fights|ways|ways-on-a-phone|windows|openings|login|city\n"), 2;
    part->second();
}
