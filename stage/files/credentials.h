// One text by key that must never lie in a plain file: a remembered password.
#pragma once
#include <memory>
#include <optional>
#include <string>

namespace stage {

class Credentials {
public:
    virtual ~Credentials() = default;
    virtual void store(const std::string& key, const std::string& secret) = 0;
    virtual std::optional<std::string> read(const std::string& key) = 0;
    virtual void erase(const std::string& key) = 0;
};

/// Kept for this run only.
std::unique_ptr<Credentials> memoryCredentials();

/// The desktop's keyring where one answers, otherwise memory. The application's name parts our entries from those of others.
std::unique_ptr<Credentials> systemCredentials(const std::string& application);

}  // namespace stage
