#pragma once

#include "server/account_service.h"
#include "server/accounts.h"
#include "server/game.h"
#include "server/gateway.h"
#include "server/settings.h"
#include "server/switches.h"

namespace server {

/// The gateway, the game servers behind it and the account service. The game lives in `step` alone; only the account service
/// has threads of its own, and they touch nothing but the accounts.
class LocalServer {
public:
    explicit LocalServer(Settings settings = {});

    int port() const { return gateway_.port(); }
    /// The base address of the account service, without a final "/".
    std::string accountUrl() const { return accountService_.url(); }

    /// Deals with everything that has arrived, and waits so long for it at most. A test calls it once a frame.
    void step(std::chrono::milliseconds wait = {});

    /// One line of `switches.h`. Throws std::invalid_argument with the reason when it makes no sense.
    void command(const std::string& line) { switches_.run(line); }

    /// A token with which `name` enters the game without a password, as a copy of the ready-made player `likeness` if the name
    /// is new: "new", "middle" or "rich". With "" it has no role yet.
    std::string loginToken(const std::string& name, const std::string& likeness = "new");

    /// For what the web service has to tell the game: something was paid for, or redeemed.
    Inbox& inbox() { return inbox_; }
    Store& store() { return store_; }

private:
    void hear(const LinePtr& line, const protocol::Frame& frame);
    void hearRequest(const LinePtr& line, const std::string& message);
    std::string services() const;

    const Settings settings_;
    Store store_;
    Inbox inbox_;
    Accounts accounts_;
    Game game_;
    Switches switches_;
    std::map<LinePtr, ClientPtr> clients_;  // those who have selected a service
    Gateway gateway_;
    AccountService accountService_;
};

}  // namespace server
