#pragma once

#include "server/accounts.h"
#include "server/settings.h"

#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
}

namespace server {

/// The web service that signs players in and lists the servers.
class AccountService {
public:
    AccountService(const Settings& settings, Accounts& accounts, int gatewayPort);
    ~AccountService();
    AccountService(const AccountService&) = delete;
    AccountService& operator=(const AccountService&) = delete;

    const std::string& url() const { return url_; }

private:
    void offerAccounts();
    void offerServers(int gatewayPort);
    void offerOrders();

    const Settings& settings_;
    Accounts& accounts_;
    std::unique_ptr<httplib::Server> http_;
    std::string url_;
    std::thread thread_;
};

}  // namespace server
