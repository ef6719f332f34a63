#pragma once

#include <algorithm>
#include <map>

#include "protocol/action.h"
#include "server/attributes.h"
#include "server/calendar.h"
#include "server/client.h"
#include "server/refusal.h"
#include "server/task.h"

namespace server {

/// Until when something of a player's takes time, and how long at most when it begins. With 0 it is when something was.
struct Wait {
    std::int64_t& end;
    std::int64_t longest;
};

/// What the server does: one typed handler on each declared action, and what each service does by itself.
class ServiceTable {
public:
    /// Written once everything that follows from the action has been worked out, so that the answer holds it.
    using Result = std::function<protocol::Value()>;

    /// The handler takes the player and the action's parameters; for actions before there is a player, the client.
    template <class Answer, class... Params, class Handler> void serve(const protocol::Action<Answer(Params...)>& action, Handler handler)
    {
        handlers_[action.name] = [handler](Client& client, const protocol::List& params) -> Result {
            auto given = readParams<Params...>(params, std::index_sequence_for<Params...>{});
            auto call = [&](auto&... values) {
                if constexpr (std::is_invocable_v<Handler, Client&, Params&...>) {
                    return handler(client, values...);
                } else {
                    require(client.player, client.account.empty() ? sessionExpired : roleMissing);
                    return handler(*client.player, values...);
                }
            };
            if constexpr (std::is_void_v<Answer>) {
                std::apply(call, given);
                return [] { return protocol::Value(); };
            } else {
                return [answer = Answer(std::apply(call, given))] { return protocol::toValue<Answer>(answer); };
            }
        };
    }

    /// A red point that shows, or counts, as this function says. Changes are told by themselves.
    void redPoint(int id, std::function<int(const Player&)> value) { redPoints_[id] = std::move(value); }
    const std::map<int, std::function<int(const Player&)>>& redPoints() const { return redPoints_; }

    /// What happens at these hours. What fell due while the server was off is made up for at its start.
    void at(Hours hours, std::function<void(Game&)> deed) { calendar_.push_back({std::move(hours), std::move(deed)}); }
    /// For every player at midnight. Records that say `daily` begin anew by themselves.
    void eachDay(std::function<void(Player&)> deed);
    struct Entry {
        Hours hours;
        std::function<void(Game&)> deed;
    };
    const std::vector<Entry>& calendar() const { return calendar_; }

    /// What time brings to a player: `due` looks, `deed` changes what it looked at.
    void inTime(std::function<bool(const Player&)> due, std::function<void(Player&)> deed) { inTime_.push_back({std::move(due), std::move(deed)}); }
    bool due(const Player& player) const
    {
        return std::ranges::any_of(inTime_, [&](const auto& each) { return each.due(player); });
    }
    void passTime(Player& player) const
    {
        for (const auto& each : inTime_)
            if (each.due(player)) each.deed(player);
    }

    /// Every wait has to be named here: a clock that was once ahead makes none of them longer.
    void waits(std::function<std::vector<Wait>(Player&)> all);

    /// What the web service posts to the game: see `Inbox`.
    template <class Letter> void receive(std::function<void(Game&, const Letter&)> handler)
    {
        readers_[Letter::className] = [handler = std::move(handler)](
                                          Game& game, const protocol::Value& letter) { handler(game, protocol::fromValue<Letter>(letter)); };
    }
    void read(Game& game, const protocol::Value& letter) const { readers_.at(letter.record()->className())(game, letter); }

    /// A source of strength: adds what it gives to this hero, who may be one that the player does not have yet.
    using Strength = std::function<void(const Player&, const protocol::PlayerHeroVo&, Attributes&)>;
    void strength(Strength source) { strengths_.push_back(std::move(source)); }
    const std::vector<Strength>& strengths() const { return strengths_; }

    /// Hears of everything that players do: see `Player::did`.
    void whenDone(std::function<void(Player&, Task, int times)> listener) { listeners_.push_back(std::move(listener)); }
    void done(Player& player, Task task, int times) const
    {
        for (const auto& listener : listeners_) listener(player, task, times);
    }

    /// Hears who comes into the game, and who has left it.
    void whenSeen(std::function<void(Player&, bool online)> listener) { watchers_.push_back(std::move(listener)); }
    void seen(Player& player, bool online) const
    {
        for (const auto& watcher : watchers_) watcher(player, online);
    }

    /// What the ready-made players "middle" and "rich" have of this service.
    void example(std::string_view likeness, std::function<void(Player&)> give) { examples_.emplace(likeness, std::move(give)); }
    void giveExamples(Player& player, std::string_view likeness) const
    {
        for (auto [each, end] = examples_.equal_range(likeness); each != end; ++each) each->second(player);
    }

    bool serves(std::string_view action) const { return handlers_.contains(action); }
    Result call(Client& client, std::string_view action, const protocol::List& params) const
    {
        const auto handler = handlers_.find(action);
        if (handler == handlers_.end()) throw Refusal{serverFault, {}, "此功能尚未开放：" + std::string(action)};
        return handler->second(client, params);
    }

private:
    /// No id, place or amount is larger: handlers may reckon with what they are given.
    static constexpr int largest = 10'000'000;
    template <class Param> static bool reasonable(const Param& given)
    {
        if constexpr (std::is_same_v<Param, int> || std::is_same_v<Param, protocol::EntryId>) return std::abs(std::int64_t(given)) <= largest;
        else return true;
    }

    template <class... Params, std::size_t... Place>
    static std::tuple<Params...> readParams(const protocol::List& params, std::index_sequence<Place...>)
    {
        std::tuple<Params...> given;
        const bool right = params.size() == sizeof...(Params) && (protocol::Convert<Params>::read(params[Place], std::get<Place>(given)) && ...) &&
            (reasonable(std::get<Place>(given)) && ...);
        if (!right) throw Refusal{serverFault, {}, "请求的参数不对"};
        return given;
    }

    std::map<std::string_view, std::function<Result(Client&, const protocol::List&)>> handlers_;
    std::map<int, std::function<int(const Player&)>> redPoints_;
    std::map<std::string, std::function<void(Game&, const protocol::Value&)>, std::less<>> readers_;
    std::vector<Entry> calendar_;
    struct InTime {
        std::function<bool(const Player&)> due;
        std::function<void(Player&)> deed;
    };
    std::vector<InTime> inTime_;
    std::vector<Strength> strengths_;
    std::vector<std::function<void(Player&, Task, int)>> listeners_;
    std::vector<std::function<void(Player&, bool)>> watchers_;
    std::multimap<std::string_view, std::function<void(Player&)>> examples_;
};

/// A file of `services/` enters what it serves: `static const Service shop([](ServiceTable& table) { … });`
class Service {
public:
    explicit Service(void (*serve)(ServiceTable&)) { all().push_back(serve); }
    static std::vector<void (*)(ServiceTable&)>& all()
    {
        static std::vector<void (*)(ServiceTable&)> services;
        return services;
    }
};

}  // namespace server
