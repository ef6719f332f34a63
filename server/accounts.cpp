#include "server/accounts.h"

#include <array>
#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

#include "protocol/json.h"

namespace server {
namespace {

constexpr std::int64_t tokenLife = 24 * 60 * 60 * 1000;
constexpr std::size_t longestName = 32;
constexpr std::size_t longestPassword = 128;

std::string randomBytes(int count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1) throw std::runtime_error("no random numbers");
    return bytes;
}

std::string hexadecimal(const std::string& bytes)
{
    std::string digits;
    for (unsigned char byte : bytes) digits += fmt::format("{:02x}", byte);
    return digits;
}

/// Four at a time, since each takes 16 MB, and one for each name: who guesses at one does not hold up all others.
std::string hashOf(const std::string& name, const std::string& password, const std::string& salt)
{
    static std::array<std::mutex, 4> underWay;
    const std::lock_guard lock(underWay[std::hash<std::string>{}(name) % underWay.size()]);
    std::string hash(32, '\0');
    const auto bytes = [](const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    int done = EVP_PBE_scrypt(
        password.data(), password.size(), bytes(salt), salt.size(), 1 << 14, 8, 1, 0, reinterpret_cast<unsigned char*>(hash.data()), hash.size());
    if (done != 1) throw std::runtime_error("password cannot be hashed");
    return hexadecimal(hash);
}

/// What is no UTF-8 would come back from the store as somebody else's name.
bool isText(const std::string& name) { return nlohmann::json::parse(protocol::jsonText(name)) == name; }

/// A password as it is kept, in hexadecimal digits.
struct Protected {
    static constexpr auto className = "Protected";
    std::string salt, hash;
};
BOOST_DESCRIBE_STRUCT(Protected, (), (salt, hash))

const std::string accountOwner = "account";

}  // namespace

Accounts::Accounts(Store& store) : store_(store), secret_(randomBytes(32)) {}

/// A quick hash, of use to this life of the server only: a password that was right before is known at once.
std::string Accounts::sealOf(const std::string& name, const std::string& password) const
{
    const std::string text = name + '\0' + password;
    std::string seal(32, '\0');
    const auto bytes = [](auto& place) { return reinterpret_cast<unsigned char*>(place.data()); };
    if (!HMAC(EVP_sha256(), secret_.data(), int(secret_.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), bytes(seal),
            nullptr))
        throw std::runtime_error("password cannot be hashed");
    return seal;
}

std::optional<std::string> Accounts::create(const std::string& name, const std::string& password)
{
    const auto fits = [](const std::string& text, std::size_t longest) { return !text.empty() && text.size() <= longest; };
    if (!fits(name, longestName) || !isText(name) || !fits(password, longestPassword) || store_.find(accountOwner, name)) return {};
    const std::string salt = hexadecimal(randomBytes(16));
    if (!store_.add({.owner = accountOwner, .name = name, .value = protocol::toValue(Protected{salt, hashOf(name, password, salt)})})) return {};
    return issueToken(name);
}

void Accounts::remove(const std::string& name)
{
    store_.remove(accountOwner, name);
    std::lock_guard lock(mutex_);
    seals_.erase(name);
}

std::optional<std::string> Accounts::login(const std::string& name, const std::string& password)
{
    if (password.size() > longestPassword) return {};
    const std::string seal = sealOf(name, password);
    const bool known = [&] {
        std::lock_guard lock(mutex_);
        const auto before = seals_.find(name);
        return before != seals_.end() && CRYPTO_memcmp(before->second.data(), seal.data(), seal.size()) == 0;
    }();
    if (known) return issueToken(name);
    // An unknown name is hashed all the same: the time it takes does not tell which names exist.
    const auto held = protocol::fromValue<Protected>(store_.find(accountOwner, name).value_or(protocol::toValue(Protected{"unknown", ""})));
    const std::string hash = hashOf(name, password, held.salt);
    if (hash.size() != held.hash.size() || CRYPTO_memcmp(hash.data(), held.hash.data(), hash.size()) != 0) return {};
    {
        std::lock_guard lock(mutex_);
        seals_[name] = seal;
    }
    return issueToken(name);
}

std::string Accounts::issueToken(const std::string& name)
{
    const std::string token = hexadecimal(randomBytes(24));
    std::lock_guard lock(mutex_);
    std::erase_if(tokens_, [&](const auto& entry) { return entry.second.until <= now_; });
    tokens_[token] = {name, now_ + tokenLife};
    return token;
}

void Accounts::renew(const std::string& token)
{
    std::lock_guard lock(mutex_);
    if (const auto found = tokens_.find(token); found != tokens_.end()) found->second.until = now_ + tokenLife;
}

std::optional<std::string> Accounts::owner(const std::string& token) const
{
    std::lock_guard lock(mutex_);
    const auto found = tokens_.find(token);
    if (found == tokens_.end() || found->second.until <= now_) return {};
    return found->second.name;
}

std::string Accounts::newOrderId()
{
    std::lock_guard lock(mutex_);
    return fmt::format("{}{:06}", now_.load(), ++orders_);
}

}  // namespace server
