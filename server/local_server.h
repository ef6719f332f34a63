#pragma once

#include <chrono>
#include <memory>

#include "server/settings.h"

namespace server {

class Inbox;
class Store;

/// The gateway, the game servers behind it and the account service. The game lives in `step` alone; only the account service
/// has threads of its own, and they touch nothing but the accounts.
class LocalServer {
public:
    explicit LocalServer(Settings settings = {});
    ~LocalServer();

    int port() const;
    /// The base address of the account service, without a final "/".
    std::string accountUrl() const;

    /// Deals with everything that has arrived, and waits so long for it at most. A test calls it once a frame.
    void step(std::chrono::milliseconds wait = {});

    /// One line of `switches.h`. Throws std::invalid_argument with the reason when it makes no sense.
    void command(const std::string& line);

    /// A token with which `name` enters the game without a password, as a copy of the ready-made player `likeness` if the name
    /// is new: "new", "middle" or "rich". With "" it has no role yet.
    std::string loginToken(const std::string& name, const std::string& likeness = "new");

    /// For what the web service has to tell the game: something was paid for, or redeemed.
    Inbox& inbox();
    Store& store();

private:
    struct Parts;  // most tests stand on the server, and need not know what it is made of
    std::unique_ptr<Parts> parts_;
};

}  // namespace server
