/*
 * Sets up a player in a seeded game of his own and passes his requests to the services, turning a
 * refusal into an empty result.
 */
#include "server/month/gamer.h"

#include "server/ready_made.h"

namespace month {

using namespace server;

Gamer::Gamer(const Manner& itsManner) : manner(itsManner)
{
    game_.seed(107 + manner.luck);
    game_.step(firstMorning);
    game_.act("birth", [&] {
        player_ = &game_.makePlayer(manner.name, 1, manner.name, 0);
        fitOut(*player_);
    });
}

std::optional<ServiceTable::Result> Gamer::ask(std::string_view action, const protocol::List& params)
{
    const std::int64_t silver = info().silver;
    const auto client = std::make_shared<Client>(game_);
    client->account = manner.name;
    client->player = &game_.change(*player_);
    ServiceTable::Result answer;
    try {
        game_.act(std::string(action), [&] { answer = game_.services().call(*client, action, params); });
    } catch (const Refusal& refusal) {
        refusedFor = refusal.sn;
        return {};
    }
    // Spending does not reduce the total: a request that costs 300 silver adds 0, one that brings
    // 200 adds 200.
    earned += std::max<std::int64_t>(0, info().silver - silver);
    return answer;
}

}  // namespace month
