// The real client on a surface in memory, with a clock stepped by hand, silent sound, a home of its own and a local server in the
// same process. A test acts as a player does: wait for, tap, type, look.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "server/local_server.h"
#include "stage/app.h"
#include "stage/widgets/widget.h"

/// Of the display, in pixels.
struct Shape {
    int width = 960, height = 640;
    bool card = false;  // drawn as a graphics card does it, and not in memory
};

/// While one lives, this thread works for the server, and not for the client: see gauge.h.
class ServersTurn {
public:
    ServersTurn() : before_(std::exchange(now_, true)) {}
    ~ServersTurn() { now_ = before_; }
    ServersTurn(const ServersTurn&) = delete;
    ServersTurn& operator=(const ServersTurn&) = delete;
    static bool now() { return now_; }

private:
    static inline thread_local bool now_ = false;
    const bool before_;
};

class TestApp {
public:
    /// `shipped`: files that this client brings along in place of its own, by their paths.
    explicit TestApp(Shape shape = {}, const std::map<std::string, std::string>& shipped = {});
    ~TestApp();

    /// From the beginning: the loading screen and the login view.
    void start();
    /// Into the game without the login view, as a copy of one of the server's ready-made players. Again: as somebody else.
    void login(const std::string& name, const std::string& likeness = "middle");

    /// The server is killed, and both start again with what they had kept.
    void restart();

    void frame(double seconds = 1.0 / 30);
    void step(double seconds);
    /// Frames pass until it holds; false when it does not within so many seconds of the client's clock.
    bool until(const std::function<bool()>& holds, double seconds = 10);

    // Names are those of views, windows and widgets. "WINDOW/NAME" looks inside that window, "NAME#2" is the second of its name.
    // Each of these throws with the reason when it cannot be done.
    stage::Node* look(std::string_view name);  // shown on the stage, or nothing
    stage::Node& wait(const std::string& name, double seconds = 10);
    void waitGone(const std::string& name, double seconds = 10);
    void tap(const std::string& name) { hold(name, 0); }
    void hold(const std::string& name, double seconds);
    void drag(const std::string& name, stage::Vec2 way);
    void type(const std::string& name, const std::string& text);
    /// All texts that the widget shows, its children's too, with blanks between.
    std::string textOf(const std::string& name);
    /// Whether a window or view has been opened, or is opened within so many seconds; then it is closed again.
    bool opened(const std::string& name, double seconds = 1);
    void shot(const std::string& file);
    /// A picture in the folder that the environment names as SHOTS; none without it.
    void show(const std::string& name);

    std::string log;    // what the client has said
    bool news = false;  // whether the news of the day come up after a login

    // Faults on the way: see server/settings.h.
    std::function<void(const std::string& action)> heard;
    std::function<void(protocol::Value& message)> tells;

    stage::App& app() { return *app_; }
    server::LocalServer& server() { return *server_; }

private:
    void begin();
    void end();
    void press(stage::Node& node, const std::string& name);

    Shape shape_;
    std::filesystem::path home_;
    std::unique_ptr<stage::App> app_;
    std::unique_ptr<server::LocalServer> server_;
};
