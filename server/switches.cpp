#include "server/switches.h"

#include "game/data/DataCache.h"
#include "protocol/json.h"

#include <sstream>
#include <stdexcept>

namespace server {

using namespace protocol;

template <class T> static T next(std::istream& words, const char* what)
{
    T word{};
    if (!(words >> word)) throw std::invalid_argument(std::string("missing: ") + what);
    return word;
}

static std::string rest(std::istream& words)
{
    std::string text;
    std::getline(words >> std::ws, text);
    return text;
}

/// JSON where it is, else the text itself: `set name 宋江` needs no quotes.
static Value valueIn(const std::string& text)
{
    auto json = nlohmann::json::parse(text, nullptr, false);
    return json.is_discarded() ? Value(text) : valueOfJson(json);
}

void Switches::run(const std::string& line)
{
    std::istringstream words(line);
    auto command = next<std::string>(words, "a command");
    if (command == "refuse") {
        auto action = next<std::string>(words, "the action");
        Refusal refusal{next<int>(words, "the error's number")};
        for (std::string param; words >> param;) refusal.params.push_back(valueIn(param));
        game_.refuseNext(action, std::move(refusal));
    } else if (command == "delay") {
        auto action = next<std::string>(words, "the action");
        game_.delayNext(action, static_cast<std::int64_t>(next<double>(words, "the seconds") * 1000));
    } else if (command == "drop") {
        std::string reason = rest(words);
        for (const ClientPtr& client : game_.clients()) client->leave(reason);
    } else if (command == "hide") {
        hidden_ = true;
    } else if (command == "expire") {
        game_.refuseNext("player.relogin", {loginExpired});
    } else if (command == "push") {
        auto className = next<std::string>(words, "the notice's class");
        push(className, rest(words));
    } else if (command == "set" || command == "give") {
        game_.act(command, [&] {
            bool somebody = false;
            for (const ClientPtr& client : game_.clients())
                if (client->player) changePlayer(game_.change(*client->player), line), somebody = true;
            if (!somebody) throw std::invalid_argument("nobody is in the game");
        });
    } else {
        throw std::invalid_argument("unknown command: " + command);
    }
}

void Switches::push(const std::string& className, const std::string& text)
{
    auto json = text.empty() ? nlohmann::json::object() : nlohmann::json::parse(text, nullptr, false);
    if (!json.is_object()) throw std::invalid_argument("no JSON object: " + text);
    json["_class"] = className;
    for (const ClientPtr& client : game_.clients()) client->send(valueOfJson(json));
}

static void setField(PlayerInfo& info, const std::string& name, const Value& value)
{
    bool done = false;
    boost::mp11::mp_for_each<Members<PlayerInfo>>([&](auto member) {
        auto& field = info.*member.pointer;
        if (member.name == name) done = Convert<std::remove_reference_t<decltype(field)>>::read(value, field);
    });
    if (!done) throw std::invalid_argument("no such field, or not a value for it: " + name);
}

void changePlayer(Player& player, const std::string& line)
{
    std::istringstream words(line);
    auto command = next<std::string>(words, "a command");
    if (command == "set") {
        auto field = next<std::string>(words, "the field");
        const std::int64_t gold = player.info.gold;
        setField(player.info, field, valueIn(rest(words)));
        player.gainGold(std::exchange(player.info.gold, gold) - gold);
        player.tell(PlayerNotify{player.info});
    } else if (command == "give") {
        auto item = next<int>(words, "the item");
        auto count = next<int>(words, "the count");
        if (!DataCache::getItemData(item)) throw std::invalid_argument("no such item: " + std::to_string(item));
        player.give(item, count);
    } else {
        throw std::invalid_argument("unknown command: " + command);
    }
}

}  // namespace server
