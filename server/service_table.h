#pragma once

#include "protocol/action.h"
#include "server/client.h"
#include "server/refusal.h"

#include <map>

namespace server {

/// What the server does: one typed handler on each declared action, and what each service does by itself.
class ServiceTable {
public:
    /// The handler takes the player and the action's parameters; for actions before there is a player, the client.
    template <class Answer, class... Params, class Handler> void serve(const protocol::Action<Answer(Params...)>& action, Handler handler)
    {
        handlers_[action.name] = [handler](Client& client, const protocol::List& params) -> protocol::Value {
            auto given = readParams<Params...>(params, std::index_sequence_for<Params...>{});
            auto call = [&](auto&... values) {
                if constexpr (std::is_invocable_v<Handler, Client&, Params&...>) {
                    return handler(client, values...);
                } else {
                    require(client.player, client.account.empty() ? sessionExpired : roleMissing);
                    return handler(*client.player, values...);
                }
            };
            if constexpr (std::is_void_v<Answer>) return std::apply(call, given), protocol::Value{};
            else return protocol::toValue<Answer>(std::apply(call, given));
        };
    }

    /// A red point that shows, or counts, as this function says. Changes are told by themselves.
    void redPoint(int id, std::function<int(const Player&)> value) { redPoints_[id] = std::move(value); }
    const std::map<int, std::function<int(const Player&)>>& redPoints() const { return redPoints_; }

    /// What begins anew at midnight.
    void eachDay(std::function<void(Player&)> renew) { renewals_.push_back(std::move(renew)); }
    void renew(Player& player) const
    {
        for (const auto& renewal : renewals_) renewal(player);
    }

    protocol::Value call(Client& client, std::string_view action, const protocol::List& params) const
    {
        auto handler = handlers_.find(action);
        if (handler == handlers_.end()) throw Refusal{serverFault, {}, "此功能尚未开放：" + std::string(action)};
        return handler->second(client, params);
    }

private:
    template <class... Params, std::size_t... Place>
    static std::tuple<Params...> readParams(const protocol::List& params, std::index_sequence<Place...>)
    {
        std::tuple<Params...> given;
        bool right = params.size() == sizeof...(Params) && (protocol::Convert<Params>::read(params[Place], std::get<Place>(given)) && ...);
        if (!right) throw Refusal{serverFault, {}, "请求的参数不对"};
        return given;
    }

    std::map<std::string_view, std::function<protocol::Value(Client&, const protocol::List&)>> handlers_;
    std::map<int, std::function<int(const Player&)>> redPoints_;
    std::vector<std::function<void(Player&)>> renewals_;
};

}  // namespace server
