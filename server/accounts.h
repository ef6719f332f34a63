#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "server/store.h"

namespace server {

/// Who may sign in. Used by the account service's threads and by the game at the same time.
class Accounts {
public:
    explicit Accounts(Store& store);

    /// Tokens age by this clock.
    void setNow(std::int64_t milliseconds) { now_ = milliseconds; }
    std::int64_t now() const { return now_; }

    /// A token; nothing when the name is taken, or not fit to be one.
    std::optional<std::string> create(const std::string& name, const std::string& password);
    void remove(const std::string& name);
    /// A token; nothing when name or password is wrong.
    std::optional<std::string> login(const std::string& name, const std::string& password);
    /// A token without a password, for tests and tools.
    std::string issueToken(const std::string& name);

    /// From now on it ages anew.
    void renew(const std::string& token);
    /// Whose token it is, while it is valid.
    std::optional<std::string> owner(const std::string& token) const;
    std::string newOrderId();

private:
    std::string sealOf(const std::string& name, const std::string& password) const;

    struct Token {
        std::string name;
        std::int64_t until;
    };

    Store& store_;
    mutable std::mutex mutex_;
    std::map<std::string, Token> tokens_;
    std::map<std::string, std::string> seals_;  // of who has signed in since the start, by name
    const std::string secret_;
    std::atomic<std::int64_t> now_ = 0;
    int orders_ = 0;
};

}  // namespace server
