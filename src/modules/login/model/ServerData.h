#pragma once
#include <boost/describe.hpp>
#include <string>

#include "protocol/optional.h"

/// One game server, as the account service lists it.
struct ServerData {
    int id = 0;
    std::string name;
    std::string host;
    int port = 0;
    int accessId = 0;  // its service at the gateway
    protocol::Optional<bool> hot;
    bool newest = false;
    double serial = 0;  // the list shows the highest first
};
BOOST_DESCRIBE_STRUCT(ServerData, (), (id, name, host, port, accessId, hot, newest, serial))
