#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "protocol/value.h"

struct sqlite3;

namespace server {

/// What outlives the server: one SQLite file, with the records of everybody as JSON and the books of all gold. The game and the
/// threads of the web service use it at the same time.
class Store {
public:
    /// Without a file it is kept in memory, and ends with the server.
    explicit Store(const std::string& file);
    /// For a world that nobody comes back to: what is written to it is forgotten.
    Store() : Store("") { forgets_ = true; }
    ~Store();
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    struct Entry {
        std::string owner, name;
        std::int64_t day = 0;  // for which it holds; 0 for always
        protocol::Value value;
    };
    struct Booking {
        std::int64_t at = 0;
        std::string player, deed;
        std::int64_t gold = 0, left = 0;  // come or gone, and had afterwards
    };

    /// All of it or, when it throws, nothing.
    void write(const std::vector<Entry>& entries, const std::vector<Booking>& bookings = {});
    /// False, and nothing happens, when the owner has something of that name already.
    bool add(const Entry& entry);
    void remove(const std::string& owner, const std::string& name = "");
    void removeBookings(const std::string& player);

    std::optional<protocol::Value> find(const std::string& owner, const std::string& name);
    /// Of all owners whose names begin so, in their order.
    std::vector<Entry> all(const std::string& ownersBegin);
    std::vector<Booking> bookings();

    /// A second file as this one is now.
    void copyTo(const std::string& file);

private:
    class Statement;

    std::mutex mutex_;
    sqlite3* base_ = nullptr;
    bool forgets_ = false;
};

}  // namespace server
