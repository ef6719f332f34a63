#pragma once

#include "protocol/message.h"
#include "server/accounts.h"
#include "server/player.h"
#include "server/service_table.h"
#include "server/settings.h"

#include <algorithm>
#include <random>

namespace server {

/// The game servers behind the gateway: their players, and what is done for them.
class Game {
public:
    Game(const Settings& settings, Accounts& accounts);

    /// One message of a client. Its answers come in the order of the requests. False when it makes no sense at all.
    bool receive(const ClientPtr& client, std::string_view message);
    void gone(const ClientPtr& client);
    /// Once a frame: late answers, and what time does by itself.
    void step(std::int64_t now);

    std::int64_t now() const { return now_; }
    int newId() { return ++lastId_; }
    int dice(int sides) { return std::uniform_int_distribution(1, sides)(random_); }

    /// True when the account has a role on that server. Its other client, if there is one, has to go.
    bool enter(Client& client, const std::string& token, int serverId);
    void play(Client& client, Player& player);
    Player& makePlayer(const std::string& account, int serverId, const std::string& name, int sex);
    const std::vector<std::unique_ptr<Player>>& players() const { return players_; }
    Player* find(const protocol::Id& id);
    Player* findName(std::string_view name);
    Player* role(const std::string& account, int serverId);

    /// What the player's client does not know yet.
    void tellNews(Player& player) { player.tellNews(services_); }

    void refuseNext(const std::string& action, Refusal refusal) { refusals_.insert_or_assign(action, std::move(refusal)); }
    void delayNext(const std::string& action, std::int64_t milliseconds) { delays_.insert_or_assign(action, milliseconds); }
    const std::vector<ClientPtr>& clients() const { return clients_; }
    bool mayCommand(const Player& player) const { return settings_.gmAccounts.contains(player.account); }

private:
    struct Late {
        std::int64_t due;
        ClientPtr client;
        protocol::Amf3Request request;
    };

    void answer(Client& client, const protocol::Amf3Request& request);

    const Settings& settings_;
    Accounts& accounts_;
    ServiceTable services_;
    std::vector<std::unique_ptr<Player>> players_;
    std::vector<ClientPtr> clients_;  // logged in
    std::vector<Late> late_;
    std::map<std::string, Refusal, std::less<>> refusals_;
    std::map<std::string, std::int64_t, std::less<>> delays_;
    std::mt19937 random_;
    std::int64_t now_ = 0;
    std::int64_t lastPass_ = 0;
    int lastId_ = 1000;
};

}  // namespace server
