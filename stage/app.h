// The app: its devices, its one scene, and the fixed order of a frame.
#pragma once
#include <functional>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "stage/action_list.h"
#include "stage/clock.h"
#include "stage/events.h"
#include "stage/geometry.h"
#include "stage/main_queue.h"
#include "stage/node.h"
#include "stage/scheduler.h"
#include "stage/touch.h"

namespace stage {

class Files;
class Pictures;
class Fonts;
class Figures;
class Keys;
class Layouts;
struct Devices;

struct AppSettings {
    std::string title;
    std::string icon;                     // of the window: a shipped picture
    bool window = true;                   // without one the app draws into memory, and its clock is stepped by hand
    bool card = false;                    // without one a graphics card draws all the same, for nobody to see
    int width = 960, height = 640;        // of the display, in pixels
    std::vector<std::string> roots;       // shipped files, see stage/files
    std::string home;                     // the one writable folder
    std::vector<std::string> plainHosts;  // that may be asked without TLS
    unsigned seed = 0;                    // of the random numbers; 0 takes one from the machine
};

class App {
public:
    explicit App(AppSettings settings);
    ~App();
    static App& get();
    static App* current();  // none while no app runs

    /// 640 high, and as wide as the display's shape asks.
    Size designSize() const { return designSize_; }
    const AppSettings& settings() const { return settings_; }

    /// Runs until `quit`; `begin` starts the scene.
    void run(const std::function<void()>& begin);
    void quit() { going_ = false; }

    /// The same by hand: starts the scene, and lets one frame pass.
    void start(std::shared_ptr<Node> scene);
    void frame(double seconds = 1.0 / 30);  // a quarter of a second counts at the most
    Node* scene() const { return scene_.get(); }
    void drawScene();
    /// Makes ready what a node is going to show, so that its first frame is no longer than the others.
    void prepare(Node& node);
    void finish();  // the scene leaves

    Scheduler& scheduler() { return scheduler_; }
    TouchDispatcher& touches() { return touches_; }
    NamedEvents& events() { return events_; }
    MainQueue& queue() { return queue_; }
    Clock& clock() { return clock_; }
    Canvas& canvas() { return *canvas_; }
    Files& files() { return *files_; }
    Pictures& pictures() { return *pictures_; }
    Fonts& fonts() { return *fonts_; }
    Figures& figures() { return *figures_; }
    Keys& keys() { return *keys_; }
    Layouts& layouts();  // read when first asked for
    Devices& devices() { return *devices_; }

    /// A whole number from a to b, both included.
    int random(int a, int b);
    void seed(unsigned seed) { generator_.seed(seed); }

    /// Named event with the seconds (double) that did not count because the app slept: timers are behind the wall clock by so much.
    static constexpr auto APP_SLEPT = "APP_SLEPT";
    void showFigures(bool show) { showFigures_ = show; }  // frame rate and draw count, in a corner

    /// Keeps a node that left the tree until the end of the frame.
    void keep(std::shared_ptr<Node> node) { leaving_.push_back(std::move(node)); }
    /// One that holds itself until it is added: if that never happens, it ends with the app.
    void expect(const std::shared_ptr<Node>& node);
    ActionList& actions() { return actions_; }

    /// Something that moves with every frame while it is on the stage: figures, timelines. Called between actions and drawing.
    void addMover(std::function<void(double seconds)> mover, Owner owner) { movers_.push_back({std::move(mover), std::move(owner)}); }

private:
    struct Mover {
        std::function<void(double)> move;
        Owner owner;
    };
    void readInput();
    void sleep(bool asleep);  // no pictures and no sound while the app is in the background
    void drawWhole(const std::function<void()>& draw);
    void drawFigures();

    AppSettings settings_;
    Size designSize_;
    Clock clock_;
    Scheduler scheduler_;
    TouchDispatcher touches_;
    NamedEvents events_;
    MainQueue queue_;
    ActionList actions_;
    std::mt19937 generator_;
    std::unique_ptr<Devices> devices_;
    std::unique_ptr<Canvas> canvas_;
    std::unique_ptr<Files> files_;
    std::unique_ptr<Pictures> pictures_;
    std::unique_ptr<Fonts> fonts_;
    std::unique_ptr<Figures> figures_;
    std::unique_ptr<Keys> keys_;
    std::unique_ptr<Layouts> layouts_;
    std::vector<Mover> movers_;
    std::vector<std::shared_ptr<Node>> leaving_;
    std::vector<std::weak_ptr<Node>> expected_;
    std::shared_ptr<Node> scene_;
    long frameNumber_ = 0;
    double pace_ = 1.0 / 30;  // seconds a frame of late
    bool going_ = false, asleep_ = false, showFigures_ = false;
};

}  // namespace stage
