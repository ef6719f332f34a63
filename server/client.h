#pragma once

#include <functional>
#include <memory>

#include "protocol/convert.h"

namespace server {

class Game;
class Player;

/// One connected client, as the game sees it.
struct Client : std::enable_shared_from_this<Client> {
    explicit Client(Game& itsGame) : game(itsGame) {}

    Game& game;
    std::function<void(const protocol::Value&)> send;
    std::function<void(const std::string& reason)> leave;  // closes the connection, and says why if there is a reason
    std::string account;                                   // "" until the login
    std::string token;                                     // with which he came
    int serverId = 0;
    Player* player = nullptr;  // null until the login, or the making of a role

    /// Sent when the action at hand has succeeded and is kept.
    template <class Notice> void tell(const Notice& notice) { unsent.push_back(protocol::toValue(notice)); }
    std::vector<protocol::Value> unsent;
};
using ClientPtr = std::shared_ptr<Client>;

}  // namespace server
