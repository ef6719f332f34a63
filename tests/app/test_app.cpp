#include "test_app.h"

#include <algorithm>
#include <stdexcept>
#include <thread>
#include <unistd.h>

#include "client.h"
#include "conf.h"
#include "game/sdk/MySDK.h"
#include "libs/Singleton.h"
#include "modules/login/LoginFactory.h"
#include "modules/mainCity/mainCityFactory.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "server/store.h"
#include "stage/devices.h"
#include "stage/draw/digits.h"
#include "stage/files/disk.h"
#include "stage/files/files.h"
#include "stage/keys.h"
#include "stage/log.h"
#include "stage/widgets/text.h"
#include "stage/widgets/text_field.h"

namespace {

std::filesystem::path newHome()
{
    static int number = 0;
    const auto home = std::filesystem::temp_directory_path() / ("client-" + std::to_string(::getpid()) + "-" + std::to_string(++number));
    std::filesystem::create_directories(home);
    return home;
}

bool named(const stage::Node& node, std::string_view name)
{
    const auto* view = dynamic_cast<const View*>(&node);
    return node.name() == name || (view && view->cname() == name);
}

/// The last drawn first: what a player sees on top.
void collect(stage::Node& node, std::string_view name, std::vector<stage::Node*>& found)
{
    if (!node.visible()) return;
    if (named(node, name)) found.push_back(&node);
    for (const auto& child : node.children()) collect(*child, name, found);
}

void gatherText(const stage::Node& node, std::string& text)
{
    if (!node.visible()) return;
    if (const auto* label = dynamic_cast<const stage::Label*>(&node)) text += label->text() + " ";
    else if (const auto* words = dynamic_cast<const stage::Text*>(&node)) text += words->text() + " ";
    else if (const auto* digits = dynamic_cast<const stage::Digits*>(&node)) text += digits->text() + " ";
    else if (const auto* field = dynamic_cast<const stage::TextField*>(&node)) text += field->text() + " ";
    else if (const auto* image = dynamic_cast<const stage::Image*>(&node); image && !image->text().empty()) text += image->text() + " ";
    for (const auto& child : node.children()) gatherText(*child, text);
}

}  // namespace

TestApp::TestApp(Shape shape, const std::map<std::string, std::string>& shipped) : shape_(shape), home_(newHome())
{
    for (const auto& [path, text] : shipped) stage::writeFileSoon(home_ / "shipped" / path, text);
    stage::setLogSink([this](std::string_view line) { log.append(line).append("\n"); });
    begin();
}

void TestApp::begin()
{
    if (shape_.card) setenv("SDL_VIDEODRIVER", "offscreen", 0);
    stage::AppSettings settings;
    settings.title = "test";
    settings.window = false;
    settings.card = shape_.card;
    settings.width = shape_.width, settings.height = shape_.height;
    settings.roots = {home_ / "shipped", SOURCE_DIR, ASSETS_DIR};
    settings.home = home_;
    settings.plainHosts = {"127.0.0.1"};
    settings.seed = 1;
    app_ = std::make_unique<stage::App>(settings);

    Client::openTables();
    server::Settings serverSettings;
    serverSettings.clock = [this] { return app_->clock().milliseconds(); };
    serverSettings.heard = [this](const std::string& action) {
        if (heard) heard(action);
    };
    serverSettings.tells = [this](protocol::Value& message) {
        if (tells) tells(message);
    };
    if (const auto world = home_ / "world.db"; std::filesystem::exists(world)) serverSettings.file = world;
    server_ = std::make_unique<server::LocalServer>(serverSettings);
    conf::getCurrent().sso_url = server_->accountUrl();
}

void TestApp::end()
{
    app_->finish();
    Singletons::clear();
    stage::setErrorHandler({});
    server_.reset();
    app_.reset();
}

void TestApp::restart()
{
    const auto world = home_ / "world.db";
    if (!std::filesystem::exists(world)) server_->store().copyTo(world);  // as a kill at this moment would leave it
    auto keyring = std::move(app_->devices().credentials);                // the system's, which outlives the client
    end();
    begin();
    app_->devices().credentials = std::move(keyring);
    start();
}

TestApp::~TestApp()
{
    end();
    stage::setLogSink({});
    std::error_code ignored;
    std::filesystem::remove_all(home_, ignored);
}

void TestApp::start() { Client::start(); }

void TestApp::login(const std::string& name, const std::string& likeness)
{
    const bool first = !app_->scene();
    if (first) {
        Client::prepare();
    } else {
        MySDK::openLoginUI();
        wait("LoginView");
    }
    ServerData server;
    server.id = server.accessId = 1;
    server.host = "127.0.0.1", server.port = server_->port();
    LoginModel& model = LoginFactory::getLoginModel();
    model.setCurrentServerData(server);
    model.setToken(server_->loginToken(name, likeness));

    bool done = false;
    const stage::Lifetime waiting;
    app_->events().listen(
        LoginModel::LOGIN_LOGIN_SUCCESS, [&](const std::any&) { done = true; }, waiting);
    LoginFactory::getLoginControler().enterGame();
    if (!until([&] { return done; })) throw std::runtime_error(name + " could not log in");
    if (first) Client::loginComplete();  // else the login view does
}

void TestApp::frame(double seconds)
{
    // The account service answers on threads of its own: the client's clock stands still for it, so that no wait depends on the machine.
    while (app_->devices().http->underWay() > 0) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        app_->queue().deliver();
    }
    {
        const ServersTurn turn;
        server_->step();
    }
    app_->frame(seconds);
    if (!news) Client::setShowGmaeNotice(false);
}

void TestApp::step(double seconds)
{
    for (double left = seconds; left > 0.0005; left -= 1.0 / 30) frame(std::min(left, 1.0 / 30));
}

bool TestApp::until(const std::function<bool()>& holds, double seconds)
{
    for (int i = 0; i <= int(seconds * 30); ++i) {
        if (holds()) return true;
        frame();
    }
    return false;
}

stage::Node* TestApp::look(std::string_view name)
{
    stage::Node* within = app_->scene();
    while (within) {
        const std::size_t slash = name.find('/');
        std::string_view part = name.substr(0, slash);
        std::size_t number = 1;
        if (const std::size_t mark = part.rfind('#'); mark != std::string_view::npos) {
            number = std::stoul(std::string(part.substr(mark + 1)));
            part = part.substr(0, mark);
        }
        std::vector<stage::Node*> found;
        collect(*within, part, found);
        within = number >= 1 && number <= found.size() ? found[number - 1] : nullptr;
        if (slash == std::string_view::npos) break;
        name = name.substr(slash + 1);
    }
    return within;
}

stage::Node& TestApp::wait(const std::string& name, double seconds)
{
    stage::Node* found = nullptr;
    if (!until([&] { return (found = look(name)) != nullptr; }, seconds)) throw std::runtime_error("no " + name + " is shown");
    return *found;
}

void TestApp::waitGone(const std::string& name, double seconds)
{
    if (!until([&] { return !look(name); }, seconds)) throw std::runtime_error(name + " is still shown");
}

bool TestApp::opened(const std::string& name, double seconds)
{
    for (int left = int(seconds * 30);; --left) {
        if (stage::Node* node = look(name)) {
            if (node == SceneManager::getCurrentScene()) mainCityFactory::getMainViewController().showView(), wait("MainView3");
            else if (auto* view = dynamic_cast<View*>(node)) SceneManager::removeUI(*view);
            else node->dispose();
            return true;
        }
        if (left <= 0) return false;
        frame();
    }
}

void TestApp::press(stage::Node& node, const std::string& name)
{
    app_->touches().begin(*app_->scene(), 1, node.boxInScene().centre());
    const auto takes = [&](const stage::Node* holder) {
        if (!holder) return false;
        if (holder == &node || node.isAncestorOf(*holder)) return true;
        // A picture or text on a button or row; but not on the ground of its window.
        const stage::Rect box = holder->boxInScene();
        return holder->isAncestorOf(node) && box.width * box.height < app_->designSize().width * app_->designSize().height / 2;
    };
    const auto holders = app_->touches().holders(1);
    if (std::any_of(holders.begin(), holders.end(), takes)) return;
    app_->touches().cancelAll();
    std::string taker = holders.empty() ? "nothing" : holders.back() ? "\"" + holders.back()->name() + "\"" : "a blocker";
    throw std::runtime_error(name + " does not get the touch: " + taker + " takes it");
}

void TestApp::hold(const std::string& name, double seconds)
{
    stage::Node& node = wait(name);
    press(node, name);
    step(seconds);
    app_->touches().end(1, node.boxInScene().centre());
    frame();
}

void TestApp::drag(const std::string& name, stage::Vec2 way)
{
    stage::Node& node = wait(name);
    const stage::Vec2 from = node.boxInScene().centre();
    press(node, name);
    constexpr int steps = 10;
    for (int i = 1; i <= steps; ++i) {
        app_->touches().move(1, from + way * (double(i) / steps));
        frame();
    }
    app_->touches().end(1, from + way);
    frame();
}

void TestApp::type(const std::string& name, const std::string& text)
{
    tap(name);
    if (!app_->keys().focused()) throw std::runtime_error(name + " takes no text");
    app_->keys().type(text);
    frame();
}

std::string TestApp::textOf(const std::string& name)
{
    std::string text;
    gatherText(wait(name), text);
    return text;
}

void TestApp::shot(const std::string& file)
{
    app_->drawScene();
    app_->canvas().savePng(file);
}

void TestApp::show(const std::string& name)
{
    if (const char* folder = std::getenv("SHOTS")) shot(std::string(folder) + "/" + name + ".png");
}
