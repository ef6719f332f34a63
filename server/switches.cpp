#include "server/switches.h"

#include <ctime>
#include <iomanip>
#include <sstream>
#include <stdexcept>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "protocol/json.h"
#include "server/activities.h"
#include "server/arena.h"
#include "server/payments.h"
#include "server/story.h"
#include "server/tower.h"

namespace server {

using namespace protocol;

namespace {

template <class T> T next(std::istream& words, const char* what)
{
    T word{};
    if (!(words >> word)) throw std::invalid_argument(std::string("missing: ") + what);
    return word;
}

std::string rest(std::istream& words)
{
    std::string text;
    std::getline(words >> std::ws, text);
    return text;
}

/// JSON where it is, else the text itself: `set name 宋江` needs no quotes.
Value valueIn(const std::string& text)
{
    auto json = nlohmann::json::parse(text, nullptr, false);
    return json.is_discarded() ? Value(text) : valueOfJson(json);
}

List paramsIn(std::istream& words)
{
    List params;
    for (std::string word; (words >> std::ws).good();) {
        const bool quoted = words.peek() == '"';
        words >> std::quoted(word);
        params.push_back(quoted ? Value(word) : valueIn(word));
    }
    return params;
}

/// The next such moment.
std::int64_t momentOf(const std::string& day, const std::string& hour, std::int64_t now)
{
    if (weekdayNamed(day) >= 0) return Hours(day + " " + hour).next(now);
    std::istringstream text(day + " " + hour);
    std::tm time{};
    text >> std::get_time(&time, "%Y-%m-%d %H:%M");
    time.tm_isdst = -1;
    const std::int64_t moment = text ? std::mktime(&time) * std::int64_t{1000} : 0;
    if (moment < now) throw std::invalid_argument("no moment to come: " + day + " " + hour);
    return moment;
}

void setField(PlayerInfo& info, const std::string& name, const Value& value)
{
    bool done = false;
    boost::mp11::mp_for_each<Members<PlayerInfo>>([&](auto member) {
        auto& field = info.*member.pointer;
        if (member.name == name) done = Convert<std::remove_reference_t<decltype(field)>>::read(value, field);
    });
    if (!done) throw std::invalid_argument("no such field, or not a value for it: " + name);
}

}  // namespace

const Player& Switches::playerIn(std::istream& words)
{
    auto name = next<std::string>(words, "the player");
    const Player* player = game_.findName(name);
    if (!player) player = game_.role(name, 1);
    if (!player) throw std::invalid_argument("no such player: " + name);
    return *player;
}

void Switches::runAs(std::istream& words)
{
    const Player& player = playerIn(words);
    auto action = next<std::string>(words, "the action");
    try {
        game_.actAs(player, action, paramsIn(words));
    } catch (const Refusal& refusal) {
        throw std::invalid_argument(action + " was refused with " + std::to_string(refusal.sn) + " " + refusal.text);
    }
}

void Switches::run(const std::string& line)
{
    std::istringstream words(line);
    auto command = next<std::string>(words, "a command");
    if (command == "refuse") {
        auto action = next<std::string>(words, "the action");
        auto sn = next<int>(words, "the error's number");
        game_.refuseNext(action, {sn, paramsIn(words)});
    } else if (command == "delay") {
        auto action = next<std::string>(words, "the action");
        game_.delayNext(action, std::int64_t(next<double>(words, "the seconds") * 1000));
    } else if (command == "lose") {
        game_.loseNext(next<std::string>(words, "the action"));
    } else if (command == "as") {
        runAs(words);
    } else if (command == "clock") {
        auto day = next<std::string>(words, "the day");
        game_.skipTo(momentOf(day, next<std::string>(words, "the hour"), game_.now()));
    } else if (command == "rival") {
        const Player& rival = playerIn(words);
        game_.act(command, [&] {
            for (const ClientPtr& client : game_.clients())
                if (client->player) standAbove(game_.change(*client->player), game_.change(rival));
        });
    } else if (command == "activity") {
        const auto id = next<int>(words, "the activity");
        const auto state = next<std::string>(words, "on or off");
        if (!DataCache::getActiviteData(id) || (state != "on" && state != "off"))
            throw std::invalid_argument("no such activity, or neither on nor off");
        game_.act(command, [&] { switchActivity(game_, Activity(id), state == "on"); });
    } else if (command == "seed") {
        game_.seed(next<int>(words, "the number"));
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
    } else if (command == "set" || command == "give" || command == "reach" || command == "pay") {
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

void changePlayer(Player& player, const std::string& line)
{
    std::istringstream words(line);
    auto command = next<std::string>(words, "a command");
    if (command == "set") {
        auto field = next<std::string>(words, "the field");
        const std::int64_t gold = player.info.gold;
        setField(player.info, field, valueIn(rest(words)));
        player.gainGold(std::exchange(player.info.gold, gold) - gold);
        player.game.settle();
        player.tell(PlayerNotify{player.info});
    } else if (command == "give") {
        auto item = next<int>(words, "the item");
        auto count = next<int>(words, "the count");
        if (!DataCache::getItemData(item)) throw std::invalid_argument("no such item: " + std::to_string(item));
        player.give(item, count);
    } else if (command == "reach") {
        const auto last = next<int>(words, "the section");
        const auto& floors = DataCache::getDataList<FloorConditionData>();
        if (last >= floors.front().sectionDataId) {
            for (const FloorConditionData& floor : floors)
                if (floor.sectionDataId <= last) passFloor(player, floor.id);
            return;
        }
        for (auto section = DataCache::getSectionData(1); section && section->id != last; section = DataCache::getSectionData(section->nextId))
            advance(player, *section, 1);
    } else if (command == "pay") {
        const auto name = next<std::string>(words, "the goods");
        const PaymentData* goods = goodsNamed(name);
        if (!goods) throw std::invalid_argument("nothing of that name is on offer: " + name);
        credit(player, *goods);
    } else {
        throw std::invalid_argument("unknown command: " + command);
    }
}

}  // namespace server
