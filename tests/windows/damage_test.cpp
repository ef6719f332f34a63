// Every answer and notice comes with an empty place and a doubled one in its lists, or without some of its fields: nothing ends the client.
#include <chrono>
#include <climits>
#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <random>
#include <ranges>
#include <regex>
#include <sstream>

#include "explorer.h"
#include "game/sdk/MySDK.h"
#include "modules/reconnect/ReconnectModule.h"
#include "protocol/json.h"
#include "stage/devices.h"

namespace {

using protocol::Value;

enum class Damage { None, StrangePlaces, MissingFields };

class Damaged : public Explorer {
protected:
    Damaged()
    {
        app.tells = [this](Value& message) {
            if (damage_ != Damage::None) message = harm(message, true);
        };
    }

    /// What samples look for is there again.
    void heal()
    {
        ReconnectModule::getInstance().conneSucRefreshGameState();
        app.server().command("set newbie false");
        settle();
    }

    /// False when the damage has taken away what it shows.
    bool openAgain(const Sample& sample)
    {
        try {
            sample.open();
        } catch (const std::exception&) {
            return false;
        }
        settle();
        showBox(sample);
        return true;
    }

    /// The message itself keeps its serial number: it has to find its caller.
    Value harm(const Value& value, bool outermost = false)
    {
        if (const protocol::List* list = value.list()) {
            protocol::List harmed;
            if (damage_ == Damage::StrangePlaces) harmed.emplace_back();
            for (const Value& entry : *list) harmed.push_back(harm(entry));
            if (damage_ == Damage::StrangePlaces) harmed.push_back(Value(harmed.back()));
            return harmed;
        }
        if (const protocol::Record* record = value.record()) {
            protocol::Record harmed = *record;
            for (Value& field : harmed.values) field = damage_ == Damage::MissingFields && !outermost && ++fields_ % 3 == 0 ? Value{} : harm(field);
            return harmed;
        }
        return value;
    }

    Damage damage_ = Damage::None;

private:
    int fields_ = 0;
};

TEST_P(Damaged, AnswersAreBorne)
{
    for (const Damage damage : {Damage::StrangePlaces, Damage::MissingFields}) {
        damage_ = Damage::None;
        enter();
        for (const Sample& sample : samples()) {
            where = fmt::format("{} {}, {}", sample.window, sample.values, damage == Damage::StrangePlaces ? "strange places" : "missing fields");
            damage_ = Damage::None;  // in case it has to log in again
            closeAll();
            heal();
            damage_ = damage;
            if (damage == Damage::StrangePlaces) heal();  // what came with the login, too
            if (!openAgain(sample)) continue;
            std::vector<Button> buttons = buttonsOf(sample.window);
            std::ranges::reverse(buttons);  // what it shows comes after the tabs, which would change it
            for (const Button& button : buttons) {
                if (!app.look(sample.window) && !openAgain(sample)) break;
                press(button);
                settle();
            }
        }
    }
}

TEST_P(Damaged, NoticesAreBorne)
{
    enter();
    std::ostringstream text;
    for (const auto& service : std::filesystem::directory_iterator("protocol/services")) text << std::ifstream(service.path()).rdbuf();
    const std::string code = text.str();
    const std::regex described(R"(BOOST_DESCRIBE_STRUCT\((\w+Noti\w+),[^,]*,\s*\(([^)]*)\))"), word(R"(\w+)");
    int number = 0;
    for (std::sregex_iterator at(code.begin(), code.end(), described), end; at != end; ++at) {
        if (number++ % parts != GetParam()) continue;
        const std::string name = (*at)[1], fields = (*at)[2];
        for (const char* content : {"", "null", "{}", "[null]", "[{}]", "-1"}) {
            where = fmt::format("{} with fields {}", name, content);
            std::string json;
            for (std::sregex_iterator field(fields.begin(), fields.end(), word); *content && field != end; ++field)
                json += fmt::format("{}\"{}\": {}", json.empty() ? "" : ", ", field->str(), content);
            app.server().command(fmt::format("push {} {{{}}}", name, json));
            app.step(0.2);
        }
    }
    EXPECT_GT(number, 30);
}

/// The web as it is, but for what a test does to its answers.
class StrangeWeb : public stage::Http {
public:
    StrangeWeb(std::unique_ptr<stage::Http> web, std::function<void(Value&)> change) : web_(std::move(web)), change_(std::move(change)) {}

    void send(stage::HttpRequest request, OnAnswer done, stage::Owner owner) override
    {
        const auto changed = [this, done = std::move(done)](stage::HttpAnswer answer) {
            if (const auto json = stage::parseJson(answer.body)) {
                Value content = protocol::valueOfJson(*json);
                change_(content);
                answer.body = protocol::jsonText(content);
            }
            done(answer);
        };
        web_->send(std::move(request), changed, std::move(owner));
    }
    int underWay() const override { return web_->underWay(); }

private:
    std::unique_ptr<stage::Http> web_;
    std::function<void(Value&)> change_;
};

/// The same at random, for as many seconds as the environment says in DAMAGE, from the seed in SEED: any place of any message, and of any answer
/// of the account service, may be empty, missing, there twice, in another's place, of another kind, or a number that no table knows.
class Soaked : public Damaged {
protected:
    Soaked() : chance_(std::uint32_t(setting("SEED", 1)) * parts + std::uint32_t(GetParam()))
    {
        app.tells = [this](Value& message) {
            if (harming_) message = spoil(message, true);
        };
        std::unique_ptr<stage::Http>& web = app.app().devices().http;
        web = std::make_unique<StrangeWeb>(std::move(web), app.tells);
    }

    static int setting(const char* name, int otherwise) { return std::getenv(name) ? std::stoi(std::getenv(name)) : otherwise; }
    int dice(int sides) { return std::uniform_int_distribution(0, sides - 1)(chance_); }

    /// How much varies from message to message: most windows open only with answers that are nearly whole.
    Value spoil(const Value& value, bool outermost = false)
    {
        if (outermost) rareness_ = std::array{8, 30, 120, 1000}[std::size_t(dice(4))];
        if (!outermost && dice(rareness_) == 0) return nonsense();
        if (const protocol::List* list = value.list()) {
            protocol::List harmed;
            for (const Value& entry : *list) {
                if (dice(rareness_) == 0) continue;
                harmed.push_back(spoil(entry));
                if (dice(rareness_) == 0) harmed.push_back(harmed[std::size_t(dice(int(harmed.size())))]);
                if (dice(rareness_) == 0) std::swap(harmed.back(), harmed[std::size_t(dice(int(harmed.size())))]);
            }
            if (dice(rareness_) == 0) harmed.emplace_back();
            return harmed;
        }
        if (const protocol::Record* record = value.record()) {
            protocol::Record harmed = *record;
            for (std::size_t place = 0; place < harmed.values.size(); ++place)
                if (record->shape->names[place] != "serial") harmed.values[place] = spoil(harmed.values[place]);
            return harmed;
        }
        return value;
    }

    Value nonsense()
    {
        const Value all[] = {{}, std::int64_t(0), std::int64_t(-1), std::int64_t(dice(100'000)), std::int64_t(INT_MAX), std::int64_t(INT_MIN), -0.5,
            1e300, std::nan(""), std::string(), std::string("{}%s\xff"), protocol::List{}, protocol::List{Value{}, std::int64_t(7)},
            protocol::Record("Unheard", {})};
        return all[std::size_t(dice(std::size(all)))];
    }

    bool harming_ = false;

private:
    std::mt19937 chance_;
    int rareness_ = 1;
};

TEST_P(Soaked, NothingEndsTheClient)
{
    const int seconds = setting("DAMAGE", 2);
    fmt::print("SEED={} brings this again\n", setting("SEED", 1));
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    enter();
    stage::setErrorHandler([](const std::string&) {});  // it is told, and the game goes on
    std::vector<Sample> all = samples();
    all.push_back({"LoginView", "", MySDK::openLoginUI});
    constexpr const char* news[] = {"give 1003 1", "give 2101 1", "set level 40", "set gold 3", "set vipLevel 5", "pay gold_100"};
    int opened = 0, shown = 0;
    while (std::chrono::steady_clock::now() < end || (shown == 0 && opened < 100)) {  // a busy machine sees a window, too
        const Sample& sample = all[std::size_t(dice(int(all.size())))];
        harming_ = false;
        try {
            closeAll();
            if (opened++ % 8 == 0) heal();
            stage::setErrorHandler([](const std::string&) {});
            harming_ = true;
            sample.open();
            if (dice(4) == 0) app.server().command(news[std::size_t(dice(std::size(news)))]);
            settle();
            if (app.look(sample.window)) ++shown;
            app.app().drawScene();
            showBox(sample);
            for (const Button& button : buttonsOf(sample.window)) {
                if (dice(2)) continue;
                press(button);
                settle();
            }
        } catch (const std::exception&) {  // samples look for things that the damage has taken away
        }
    }
    fmt::print("{} windows shown of {}\n", shown, opened);
    EXPECT_GT(shown, 0);
}

INSTANTIATE_TEST_SUITE_P(, Soaked, testing::Range(0, Explorer::parts));
INSTANTIATE_TEST_SUITE_P(, Damaged, testing::Range(0, Explorer::parts));

}  // namespace
