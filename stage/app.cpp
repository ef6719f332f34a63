#include "stage/app.h"

#include <SDL.h>
#include <fmt/format.h>
#include <thread>

#include "stage/canvas.h"
#include "stage/devices.h"
#include "stage/draw/fonts.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sdl.h"
#include "stage/files/files.h"
#include "stage/keys.h"
#include "stage/layout/layouts.h"
#include "stage/log.h"
#include "stage/memory.h"
#include "stage/puppets/figures.h"
#include "stage/update/installed.h"

namespace stage {
namespace {

constexpr double frameSeconds = 1.0 / 30, longestStep = 0.25;
constexpr double designHeight = 640, pointsOfWheel = 70;  // a notch of it

App* running = nullptr;

/// A large picture is drawn at once, for nobody to see: its pixels need not wait until the view that it is for has been built. How large small ones
/// are going to be seen shows only then.
void toCard(Canvas& canvas, Size scene, const Picture& picture)
{
    constexpr int large = 1 << 20;  // pixels
    if (!canvas.card() || picture.across() * picture.down() < large) return;
    const Rect whole{0, 0, picture.size().width, picture.size().height};
    canvas.begin(scene);
    canvas.picture(picture, whole, whole, {});
}

/// What a phone's notch takes from each side of the display. A window on a desk has none.
double notchOf(Size output, Size design)
{
    SDL_Rect all, usable;
    if (SDL_GetDisplayBounds(0, &all) != 0 || SDL_GetDisplayUsableBounds(0, &usable) != 0) return 0;
    const double sharpness = output.width / all.w;
    if (sharpness < 1 || std::abs(output.height / all.h - sharpness) > 0.01) return 0;
    return std::max(usable.x - all.x, all.x + all.w - usable.x - usable.w) * design.width / all.w;
}

}  // namespace

App& App::get()
{
    if (!running) throw std::logic_error("no app is running");
    return *running;
}

App* App::current() { return running; }

App::App(AppSettings settings)
    : settings_(std::move(settings)), clock_(settings_.window), generator_(settings_.seed ? settings_.seed : std::random_device{}())
{
    reuseMemory();
    files_ = std::make_unique<Files>(settings_.roots, settings_.home);
    startInstalledUpdates(*files_);
    useInstalledUpdates(*files_);
    canvas_ = settings_.window || settings_.card ? openWindow(settings_.title, settings_.width, settings_.height)
                                                 : openMemory(settings_.width, settings_.height);
    if (const auto icon = settings_.icon.empty() ? std::nullopt : files_->read(settings_.icon)) canvas_->setIcon(decode(*icon));
    const Size output = canvas_->output();  // phones give the whole screen, whatever was asked for
    designSize_ = {designHeight * output.width / output.height, designHeight};
    pictures_ = std::make_unique<Pictures>(*files_, !settings_.window, [this](const Picture& picture) { toCard(*canvas_, designSize_, picture); });
    figures_ = std::make_unique<Figures>(*files_, *pictures_);
    fonts_ = std::make_unique<Fonts>(*files_);
    keys_ = std::make_unique<Keys>(touches_);
    devices_ = openDevices(*this);
    running = this;
}

App::~App()
{
    finish();
    running = nullptr;
}

Layouts& App::layouts()
{
    if (!layouts_) {
        const double notch = settings_.window ? notchOf(canvas_->output(), designSize_) : 0;
        layouts_ = std::make_unique<Layouts>(*files_, *fonts_, layout::Display{designSize_.width, designSize_.height, notch});
    }
    return *layouts_;
}

int App::random(int a, int b) { return std::uniform_int_distribution(std::min(a, b), std::max(a, b))(generator_); }

void App::start(std::shared_ptr<Node> scene)
{
    scene_ = std::move(scene);
    scene_->enter();
}

void App::expect(const std::shared_ptr<Node>& node)
{
    std::erase_if(expected_, [](const auto& each) { return each.expired(); });
    expected_.push_back(node);
}

void App::finish()
{
    touches_.cancelAll();
    if (const std::shared_ptr<Node> scene = std::exchange(scene_, nullptr)) {
        scene->leave();
        scene->dispose();
    }
    for (const auto& each : std::exchange(expected_, {}))
        if (const std::shared_ptr<Node> node = each.lock()) node->dispose();
    while (!leaving_.empty()) std::vector(std::move(leaving_)).clear();
}

void App::frame(double seconds)
{
    ++frameNumber_;
    scheduler_.beginFrame(frameNumber_);
    actions_.beginFrame(frameNumber_);
    if (!settings_.window) clock_.step(seconds);
    pace_ += (seconds - pace_) / 10;
    if (seconds > longestStep) {
        events_.send(APP_SLEPT, seconds - longestStep);
        seconds = longestStep;
    }

    touches_.review();
    devices_->poll();
    pictures_->deliverLoaded();
    queue_.deliver();
    scheduler_.step(seconds);
    actions_.step(seconds);
    figures_->step(seconds);
    for (const Mover& mover : std::vector(movers_))
        if (!mover.owner.gone()) guard(mover.move, seconds);
    std::erase_if(movers_, [](const Mover& mover) { return mover.owner.gone(); });
    pictures_->deliverHeld();
    if (settings_.window && canvas_->seen()) drawScene();

    // What leaves now may let go of more.
    for (int round = 0; round < 100 && !leaving_.empty(); ++round) std::vector(std::exchange(leaving_, {})).clear();
}

void App::drawScene()
{
    drawWhole([this] {
        canvas_->begin(designSize_);
        if (scene_) drawTree(*canvas_, *scene_);
        if (showFigures_) drawFigures();
    });
    canvas_->end();
}

/// What is seen for the first time is read by several threads side by side, and then drawn with the rest.
void App::drawWhole(const std::function<void()>& draw)
{
    if (canvas_->draft(draw, [this](const Picture& picture) { pictures_->readSoon(picture); })) draw();
}

void App::drawFigures()
{
    const TextStyle style{.size = 18, .edgeWidth = 2};
    const std::string text = fmt::format("{:.0f} / s, {} draws", 1 / pace_, canvas_->drawCount());
    fonts_->line(text, style, style.size).draw(*canvas_, {8, lineHeight(style.size) / 2}, {});
}

void App::prepare(Node& node)
{
    canvas_->rehearse([&] { drawWhole([&] { drawTree(*canvas_, node); }); });
}

void App::run(const std::function<void()>& begin)
{
    going_ = true;
    try {
        begin();
    } catch (const std::exception& error) {
        reportError(error.what());
        throw;
    }
    for (auto last = SteadyClock::now(); going_;) {
        readInput();
        const auto begun = SteadyClock::now();
        if (!asleep_) frame(std::chrono::duration<double>(begun - std::exchange(last, begun)).count());
        std::this_thread::sleep_for(std::chrono::duration<double>(asleep_ ? 0.1 : frameSeconds) - (SteadyClock::now() - begun));
    }
    finish();
}

void App::sleep(bool asleep)
{
    if (asleep == asleep_) return;
    asleep_ = asleep;
    if (asleep) touches_.cancelAll();
    devices_->sleep(asleep);
}

void App::readInput()
{
    for (SDL_Event event; SDL_PollEvent(&event);) {
        const auto finger = [&] { return int(event.tfinger.fingerId) + 1; };
        // A long frame counts as any other: the player has seen nothing new meanwhile.
        const auto press = [this](int id, Vec2 at) { touches_.press(*scene_, id, at, std::int64_t(double(frameNumber_) * frameSeconds * 1000)); };
        switch (event.type) {
        case SDL_QUIT: quit(); break;
        case SDL_APP_WILLENTERBACKGROUND: sleep(true); break;
        case SDL_APP_DIDENTERFOREGROUND: sleep(false); break;
        case SDL_WINDOWEVENT: canvas_->uncovered(); break;
        case SDL_RENDER_TARGETS_RESET:
        case SDL_RENDER_DEVICE_RESET: canvas_->texturesLost(); break;
        case SDL_FINGERDOWN: press(finger(), canvas_->fromShare({event.tfinger.x, event.tfinger.y})); break;
        case SDL_FINGERMOTION: touches_.move(finger(), canvas_->fromShare({event.tfinger.x, event.tfinger.y})); break;
        case SDL_FINGERUP: touches_.end(finger(), canvas_->fromShare({event.tfinger.x, event.tfinger.y})); break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) press(0, canvas_->fromWindow(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION: touches_.move(0, canvas_->fromWindow(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) touches_.end(0, canvas_->fromWindow(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            touches_.roll(*scene_, canvas_->fromWindow(x, y), (event.wheel.preciseX - event.wheel.preciseY) * pointsOfWheel);
            break;
        }
        default: keys_->handle(event);
        }
    }
}

}  // namespace stage
