#include "server/accounts.h"

#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

namespace server {

static constexpr std::int64_t tokenLife = 24 * 60 * 60 * 1000;
static constexpr std::size_t longestName = 32;
static constexpr std::size_t longestPassword = 128;

static std::string randomBytes(int count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1) throw std::runtime_error("no random numbers");
    return bytes;
}

static std::string hashOf(const std::string& password, const std::string& salt)
{
    std::string hash(32, '\0');
    auto bytes = [](const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    int done = EVP_PBE_scrypt(
        password.data(), password.size(), bytes(salt), salt.size(), 1 << 14, 8, 1, 0, reinterpret_cast<unsigned char*>(hash.data()), hash.size());
    if (done != 1) throw std::runtime_error("password cannot be hashed");
    return hash;
}

std::optional<std::string> Accounts::create(const std::string& name, const std::string& password)
{
    if (name.empty() || name.size() > longestName || password.empty() || password.size() > longestPassword || known(name)) return {};
    std::string salt = randomBytes(16);
    std::string hash = hashOf(password, salt);
    {
        std::lock_guard lock(mutex_);
        if (!passwords_.try_emplace(name, Protected{salt, hash}).second) return {};
    }
    return issueToken(name);
}

bool Accounts::known(const std::string& name) const
{
    std::lock_guard lock(mutex_);
    return passwords_.contains(name);
}

std::optional<std::string> Accounts::login(const std::string& name, const std::string& password)
{
    if (password.size() > longestPassword) return {};
    Protected held{"unknown", ""};  // hashed all the same: the time it takes does not tell which names exist
    {
        std::lock_guard lock(mutex_);
        if (auto found = passwords_.find(name); found != passwords_.end()) held = found->second;
    }
    std::string hash = hashOf(password, held.salt);
    if (hash.size() != held.hash.size() || CRYPTO_memcmp(hash.data(), held.hash.data(), hash.size()) != 0) return {};
    return issueToken(name);
}

std::string Accounts::issueToken(const std::string& name)
{
    std::string token;
    for (unsigned char byte : randomBytes(24)) token += fmt::format("{:02x}", byte);
    std::lock_guard lock(mutex_);
    std::erase_if(tokens_, [&](const auto& entry) { return entry.second.until <= now_; });
    tokens_[token] = {name, now_ + tokenLife};
    return token;
}

std::optional<std::string> Accounts::owner(const std::string& token) const
{
    std::lock_guard lock(mutex_);
    auto found = tokens_.find(token);
    if (found == tokens_.end() || found->second.until <= now_) return {};
    return found->second.name;
}

std::string Accounts::newOrderId()
{
    std::lock_guard lock(mutex_);
    return fmt::format("{}{:06}", now_.load(), ++orders_);
}

}  // namespace server
