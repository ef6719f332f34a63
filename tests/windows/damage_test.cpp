// Every answer and notice comes with empty places in its lists, or without some of its fields: nothing ends the client.
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <regex>
#include <sstream>

#include "explorer.h"
#include "modules/reconnect/ReconnectModule.h"
#include "protocol/value.h"

namespace {

using protocol::Value;

enum class Damage { None, EmptyPlaces, MissingFields };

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

    /// The message itself keeps its serial number: it has to find its caller.
    Value harm(const Value& value, bool outermost = false)
    {
        if (const protocol::List* list = value.list()) {
            protocol::List harmed;
            if (damage_ == Damage::EmptyPlaces) harmed.emplace_back();
            for (const Value& entry : *list) harmed.push_back(harm(entry));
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
    for (const Damage damage : {Damage::EmptyPlaces, Damage::MissingFields}) {
        damage_ = Damage::None;
        enter();
        for (const Sample& sample : samples()) {
            where = fmt::format("{} {}, {}", sample.window, sample.values, damage == Damage::EmptyPlaces ? "empty places" : "missing fields");
            damage_ = Damage::None;  // in case it has to log in again
            closeAll();
            heal();
            damage_ = damage;
            sample.open();
            settle();
            showBox(sample);
            for (const Button& button : buttonsOf(sample.window)) {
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

INSTANTIATE_TEST_SUITE_P(, Damaged, testing::Range(0, Explorer::parts));

}  // namespace
