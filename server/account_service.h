#pragma once

#include <memory>
#include <string>
#include <thread>

#include "server/accounts.h"
#include "server/gift_codes.h"
#include "server/settings.h"

namespace httplib {
class Server;
}

namespace server {

class Inbox;

/// The web service that signs players in, lists the servers, takes payments, tells the news and exchanges gift codes.
class AccountService {
public:
    AccountService(const Settings& settings, Accounts& accounts, Inbox& inbox, int gatewayPort);
    ~AccountService();
    AccountService(const AccountService&) = delete;
    AccountService& operator=(const AccountService&) = delete;

    const std::string& url() const { return url_; }

private:
    void offerAccounts();
    void offerServers(int gatewayPort);
    void offerOrders();
    void offerPayments();
    void offerNews();
    void offerGiftCodes();

    const Settings& settings_;
    Accounts& accounts_;
    Inbox& inbox_;
    GiftCodes giftCodes_;
    std::unique_ptr<httplib::Server> http_;
    std::string url_;
    std::thread thread_;
};

}  // namespace server
