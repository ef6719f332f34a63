/*
 * Keeps secrets under keys, in the system's keyring through libsecret or in a map that ends with
 * its object. The system's choice is the keyring if support is built in and the service can be
 * reached, and memory otherwise. The keyring variant has a map of its own for what the service
 * refuses, and reading asks that map first. Its calls to the service wait for the answer.
 */
#include "stage/files/credentials.h"

#include <map>

#include "stage/log.h"
#ifdef HAVE_LIBSECRET
#include <libsecret/secret.h>
#endif

namespace stage {
namespace {

class Memory : public Credentials {
public:
    void store(const std::string& key, const std::string& secret) override { secrets_[key] = secret; }
    std::optional<std::string> read(const std::string& key) override
    {
        const auto found = secrets_.find(key);
        if (found == secrets_.end()) return {};
        return found->second;
    }
    void erase(const std::string& key) override { secrets_.erase(key); }

private:
    std::map<std::string, std::string> secrets_;
};

#ifdef HAVE_LIBSECRET

const SecretSchema* schema()
{
    // Made once and kept for the whole run, so the pointer stays valid for libsecret.
    static const SecretSchema entry = [] {
        // Zeroed first: the attribute after the last one set has no name, which ends the list.
        SecretSchema made{};
        made.name = "client.credentials";
        // Items are found by their attributes alone, whatever schema name they were stored with.
        made.flags = SECRET_SCHEMA_DONT_MATCH_NAME;
        made.attributes[0] = {"application", SECRET_SCHEMA_ATTRIBUTE_STRING};
        made.attributes[1] = {"key", SECRET_SCHEMA_ATTRIBUTE_STRING};
        return made;
    }();
    return &entry;
}

/// A keyring that fails on the way (locked, gone) leaves the secret in memory for this run.
class Keyring : public Credentials {
public:
    explicit Keyring(std::string application) : application_(std::move(application)) {}

    // Asks for the service just to see whether it can be had; the reference that comes back must
    // be released.
    static bool answers()
    {
        GError* error = nullptr;
        SecretService* service = secret_service_get_sync(SECRET_SERVICE_NONE, nullptr, &error);
        g_clear_error(&error);
        if (!service) return false;
        g_object_unref(service);
        return true;
    }

    void store(const std::string& key, const std::string& secret) override
    {
        GError* error = nullptr;
        // The application's name is both the label and an attribute, which keeps equal keys of
        // different applications apart. The attribute list must end with a null pointer.
        const bool stored = secret_password_store_sync(schema(), SECRET_COLLECTION_DEFAULT, application_.c_str(), secret.c_str(), nullptr, &error,
            "application", application_.c_str(), "key", key.c_str(), nullptr);
        g_clear_error(&error);
        // A copy left from an earlier refusal must go, or read would prefer it to the newer secret
        // in the keyring.
        if (stored) return memory_.erase(key);
        log("keyring: refused, kept in memory");
        memory_.store(key, secret);
    }

    std::optional<std::string> read(const std::string& key) override
    {
        // What is in memory is newer than the keyring's entry, since it is kept there when a store
        // was refused.
        if (auto kept = memory_.read(key)) return kept;
        GError* error = nullptr;
        gchar* found = secret_password_lookup_sync(schema(), nullptr, &error, "application", application_.c_str(), "key", key.c_str(), nullptr);
        g_clear_error(&error);
        // An unknown key and a failed lookup look the same to the caller: no value.
        if (!found) return {};
        // Copied before libsecret's buffer is wiped and freed.
        std::string secret = found;
        secret_password_free(found);
        return secret;
    }

    void erase(const std::string& key) override
    {
        // Both places are cleared, else a copy in memory would still be found by read.
        memory_.erase(key);
        GError* error = nullptr;
        secret_password_clear_sync(schema(), nullptr, &error, "application", application_.c_str(), "key", key.c_str(), nullptr);
        g_clear_error(&error);
    }

private:
    std::string application_;
    Memory memory_;
};

#endif

}  // namespace

std::unique_ptr<Credentials> memoryCredentials() { return std::make_unique<Memory>(); }

std::unique_ptr<Credentials> systemCredentials([[maybe_unused]] const std::string& application)
{
#ifdef HAVE_LIBSECRET
    // Decided once, when the object is made; a keyring that fails later is handled within Keyring.
    if (Keyring::answers()) return std::make_unique<Keyring>(application);
#endif
    return memoryCredentials();
}

}  // namespace stage
