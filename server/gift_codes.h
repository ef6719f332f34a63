#pragma once

#include <map>
#include <mutex>
#include <string>

#include "server/accounts.h"

namespace server {

class Inbox;

/// Exchanges codes for things. Used by the account service's threads: it tells the game what a player is to get, and keeps who has had it.
class GiftCodes {
public:
    GiftCodes(Accounts& accounts, Inbox& inbox) : accounts_(accounts), inbox_(inbox) {}

    struct Answer {
        std::string refusal;  // for the player; empty when he gets the items
        std::string items;    // as in the table
    };
    Answer redeem(const std::string& account, int serverId, const std::string& typed);

private:
    /// Whoever guesses has to wait.
    struct Guesses {
        std::int64_t since = 0;
        int wrong = 0;
    };
    Guesses& guessesOf(const std::string& account);

    Accounts& accounts_;
    Inbox& inbox_;
    std::mutex mutex_;
    std::map<std::string, Guesses> guesses_;
};

}  // namespace server
