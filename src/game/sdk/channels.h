// How the channels differ.
#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "modules/login/model/ServerData.h"
#include "protocol/services/common.h"
#include "stage/files/json.h"
#include "stage/net/http.h"

struct ChannelFacts {
    const protocol::PlayerInfo& player;
    const ServerData& server;      // as chosen on the login view
    const protocol::Id& qhUserId;  // the channel's own id of the player, where it gave one
};

struct ChannelField {
    const char* key;
    stage::Json (*value)(const ChannelFacts&);  // null leaves the field out
};

/// What the account service takes, and the member of the channel's callback that it comes from.
struct ChannelCredential {
    const char* key;
    const char* member = key;
};

struct AndroidChannel {
    const char* id;
    std::vector<ChannelField> payment;  // what a payment carries besides the order
    std::vector<ChannelField> player;   // what the channel is told of the player after the login
    std::vector<ChannelCredential> login;
    bool toolBarAfterLogin = false;
};

/// One that asks for nothing stands in for an unknown id.
const AndroidChannel& androidChannel(const std::string& id);

/// What the account service takes of an iOS channel's login, whose values come with commas between.
stage::Fields iosLoginForm(const std::string& channel, const std::string& login);
