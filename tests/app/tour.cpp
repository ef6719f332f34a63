#include "tour.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "manager/FightEntryManager.h"
#include "manager/PlayerManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/athletics.h"
#include "protocol/services/fight.h"
#include "protocol/services/player.h"
#include "protocol/services/trial.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "scenes/SceneManager.h"
#include "stage/devices.h"

namespace {

constexpr int firstFloor = 6000;

/// The nearest above.
void challengeNext(const protocol::AthleticsInfoVo& arena)
{
    const auto& shown = arena.athleticsRivals;
    const auto own = std::ranges::find(shown, PlayerManager::getInstance().getPlayerInfo()->id, &protocol::AthleticsRivalVo::id);
    if (own == shown.begin() || own == shown.end()) throw std::runtime_error("nobody stands above in the arena");
    ServiceAction::makeRequest(protocol::AthleticsService::challengeRequest(std::prev(own)->rank),
        [](const protocol::AthleticsPrizeVo& prize) { FightEntryManager::enterFight(prize); });
}

}  // namespace

/// As the screens that lead there ask for it.
void Tour::fight(const std::string& kind, const std::string& id)
{
    if (kind == "section") return FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, std::stoi(id));
    if (kind == "elite") return FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_ELITE, std::stoi(id));
    if (kind == "activity") return FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_ACTIVEFB, std::stoi(id));
    if (kind == "tower")
        return ServiceAction::makeRequest(protocol::TrialService::challengeRequest(std::stoi(id) - firstFloor),
            [](const protocol::FightVo& fight) { FightEntryManager::requestTrialTowerFight(fight); });
    if (kind == "duel") {
        app_.server().command("rival " + id);
        return ServiceAction::makeRequest(protocol::AthleticsService::athleticsInfoRequest(), challengeNext);
    }
    if (kind == "script") return FightEntryManager::requestScriptFight(id);
    throw std::runtime_error("unknown kind of fight \"" + kind + "\"");
}

std::vector<std::string> splitWords(const std::string& line)
{
    std::vector<std::string> words;
    bool quoted = false, open = false;
    for (const char letter : line) {
        if (letter == '"') quoted = !quoted, open = open ? true : (words.emplace_back(), true);
        else if (letter == '#' && !quoted && !open) break;
        else if (!quoted && (letter == ' ' || letter == '\t')) open = false;
        else {
            if (!open) words.emplace_back(), open = true;
            words.back() += letter;
        }
    }
    if (quoted) throw std::runtime_error("a quote is not closed");
    return words;
}

Tour::Tour(Options options) : options_(std::move(options)), app_(options_.shape)
{
    if (!options_.sound.empty()) listen();
}

/// The sound card is a file that is written twice as fast as one listens, and the client keeps pace with it.
void Tour::listen()
{
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", options_.sound.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "10", 1);
    stage::App& app = app_.app();
    app.devices().sound = std::make_unique<stage::Sound>(app.files(), true);
    const auto ahead = [this, &app] {
        return double(std::filesystem::file_size(options_.sound)) / (44100 * 2 * sizeof(float)) - double(app.clock().milliseconds()) / 1000;
    };
    app.scheduler().every(0, [ahead, pace = ahead()]() mutable {
        while (ahead() < pace) std::this_thread::sleep_for(std::chrono::microseconds(200));
        constexpr double hitch = 0.1;  // a slow frame: the music went on meanwhile
        if (const double now = ahead(); now > pace + hitch) pace = now;
    });
}

void Tour::run(const std::string& script)
{
    std::istringstream lines(script);
    int number = 0;
    for (std::string text; std::getline(lines, text);) {
        ++number;
        try {
            if (const auto words = splitWords(text); !words.empty()) line(words, text);
        } catch (const std::exception& error) {
            const std::string reason = error.what();
            const std::string folder = options_.shots.empty() ? std::filesystem::temp_directory_path().string() : options_.shots;
            app_.shot(folder + "/failed.png");
            throw std::runtime_error("line " + std::to_string(number) + ": " + reason + " (see " + folder + "/failed.png)");
        }
    }
}

void Tour::tap(const std::string& name)
{
    app_.tap(name);
    ++taps_;
}

/// Until that is shown, the player reads whatever comes, and goes on.
void Tour::hear(const std::string& name, double seconds)
{
    // What lies above the others comes first.
    constexpr const char* readings[] = {
        "CombleResultView", "talkView", "HeroFightUpgradeView/Btn_QueDing", "GodsGiftView/Btn_QueDing", "NormalFightWinResultView/Btn_QueDing"};
    constexpr int framesToRead = 45;
    const auto there = [&, frames = 0]() mutable {
        if (app_.look(name)) return true;
        const auto reading = std::ranges::find_if(readings, [&](const char* each) { return app_.look(each) != nullptr; });
        frames = reading == std::end(readings) ? 0 : frames + 1;
        if (frames > framesToRead) tap(*reading), frames = 0;
        return false;
    };
    if (!app_.until(there, seconds)) throw std::runtime_error("no " + name + " is shown");
}

/// He taps it only once the guide tells him to.
void Tour::follow(const std::string& name, double seconds)
{
    const auto told = [&] {
        const stage::Node* wanted = app_.look(name);
        const auto target = GuideMaskLayer::getInstance().pointedAt();
        return wanted && target && wanted->boxInScene().contains(target->centre());
    };
    if (!app_.until(told, seconds)) throw std::runtime_error("the guide does not point at " + name);
    tap(name);
}

/// Nothing is left of where he has been.
void Tour::home()
{
    const stage::Node& city = app_.wait("MainView3");
    if (SceneManager::uiCount() > 0) throw std::runtime_error("a window is still open");
    stage::TouchDispatcher& touches = app_.app().touches();
    touches.begin(*app_.app().scene(), 1, city.boxInScene().centre());
    const auto holders = touches.holders(1);
    touches.cancelAll();
    if (std::ranges::none_of(holders, [&](const stage::Node* holder) { return holder && city.isAncestorOf(*holder); }))
        throw std::runtime_error("the city gets no touches");
}

void Tour::played(double mostMinutes)
{
    const double minutes = double(app_.app().clock().milliseconds() - begun_) / 60'000;
    fmt::print("{} taps, {:.1f} minutes, {} stamina left\n", taps_, minutes, PlayerManager::getInstance().getPlayerInfo()->stamina);
    if (minutes > mostMinutes) throw std::runtime_error("that took too long");
}

void Tour::line(const std::vector<std::string>& words, const std::string& text)
{
    const auto word = [&](std::size_t i) -> const std::string& {
        if (i >= words.size()) throw std::runtime_error("too few words");
        return words[i];
    };
    const auto seconds = [&](std::size_t i, double standard) { return i < words.size() ? std::stod(words[i]) : standard; };
    const std::string& step = words[0];

    if (step == "server") {
        const ServersTurn turn;
        return app_.server().command(text.substr(text.find("server") + 7));
    }
    if (step == "login") started_ = true, app_.login(word(1), words.size() > 2 ? words[2] : "middle");
    else if (!started_) started_ = true, app_.start();

    if (step == "login") return;
    if (step == "open" && SceneManager::getCurrentSceneName() != "MainView3")
        throw std::runtime_error("windows open over the city: wait for MainView3 before");
    if (step == "kill") app_.restart();
    else if (step == "news") app_.news = true;
    else if (step == "wait") app_.wait(word(1), seconds(2, 10));
    else if (step == "hear") hear(word(1), seconds(2, 10));
    else if (step == "follow") follow(word(1), seconds(2, 10));
    else if (step == "played") played(std::stod(word(1)));
    else if (step == "home") home();
    else if (step == "gone") app_.waitGone(word(1), seconds(2, 10));
    else if (step == "open") options_.open(word(1), words.size() > 2 ? words[2] : "");
    else if (step == "fight") fight(word(1), word(2));
    else if (step == "tap") tap(word(1));
    else if (step == "hold") app_.hold(word(1), std::stod(word(2)));
    else if (step == "drag") app_.drag(word(1), {std::stod(word(2)), std::stod(word(3))});
    else if (step == "type") app_.type(word(1), word(2));
    else if (step == "text") {
        const std::string shown = app_.textOf(word(1));
        if (shown.find(word(2)) == std::string::npos) throw std::runtime_error(word(1) + " shows \"" + shown + "\"");
    } else if (step == "shot") {
        if (!options_.shots.empty()) app_.shot(options_.shots + "/" + word(1) + ".png");
    } else if (step == "step") app_.step(std::stod(word(1)));
    else throw std::runtime_error("unknown step \"" + step + "\"");
}
