#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "protocol/value.h"

namespace server {

struct Settings {
    std::string address = "127.0.0.1";  // the line is not encrypted: clients on other machines refuse it
    int gatewayPort = 0;                // 0: any free one
    int accountPort = 0;
    std::vector<std::string> servers = {"聚义厅"};       // in the server list; a player has a role on each
    std::string file = "";                               // the world is kept there; "" keeps it in memory only
    std::set<std::string, std::less<>> gmAccounts = {};  // may use gm.exec
    std::string readyMadePassword = "liangshan";         // of the accounts new, middle and rich; "" leaves them out
    int people = 1000;                                   // of the server's own: see people.h
    std::uint32_t seed = 108;                            // of everything that is left to chance
    std::function<std::int64_t()> clock;                 // ms since 1970; the system's when empty. Asked by `step` only
    std::function<void(const std::string& line)> log = {};

    // For tests that put faults in the way.
    std::function<void(const std::string& action)> heard = {};  // before a request is dealt with: a switch run now still holds for it
    std::function<void(protocol::Value& message)> tells = {};   // may change what a client is told
};

}  // namespace server
