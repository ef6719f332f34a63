/*
 * Keeps records and gold bookings in SQLite, each record as JSON text under its owner and name.
 * Every public call takes the mutex and then runs prepared statements through `Statement`, which
 * throws on errors and frees itself. The connection is shared by all threads, so the lock also
 * covers reading rows and change counts.
 */
#include "server/store.h"

#include <sqlite3.h>
#include <stdexcept>

#include "protocol/json.h"

namespace server {

using namespace protocol;

namespace {

// Run at every opening; IF NOT EXISTS leaves the tables of an earlier run as they are. The primary
// key lets REPLACE overwrite a record and INSERT OR IGNORE refuse a second one.
constexpr auto beginning = R"(
    PRAGMA busy_timeout = 2000;
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = NORMAL;
    CREATE TABLE IF NOT EXISTS kept (owner TEXT, name TEXT, day INTEGER, value TEXT, PRIMARY KEY (owner, name)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS books (at INTEGER, player TEXT, deed TEXT, gold INTEGER, left INTEGER);
)";

// Bytes that are not valid UTF-8 are replaced; by default `dump` would throw, and one bad string
// would stop the whole write.
std::string textOf(const Value& value) { return jsonOfValue(value).dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace); }

Value valueOf(const std::string& text) { return valueOfJson(nlohmann::json::parse(text)); }

}  // namespace

class Store::Statement {
public:
    Statement(sqlite3* base, const char* sql) : base_(base)
    {
        // When this throws, the destructor does not run, but SQLite leaves no statement behind
        // after a failed prepare.
        if (sqlite3_prepare_v2(base, sql, -1, &statement_, nullptr) != SQLITE_OK) fail();
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    template <class... Values> Statement& with(const Values&... values)
    {
        // SQLite refuses new values on a statement that has been stepped and not reset. This is
        // what lets `write` use one statement for many rows.
        sqlite3_reset(statement_);
        int place = 0;
        (bind(++place, values), ...);
        return *this;
    }
    /// False after the last row.
    bool step()
    {
        const int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE) fail();
        return result == SQLITE_ROW;
    }
    std::string text(int column)
    {
        // Null for a NULL column, hence the test below. The text is fetched before its length, so
        // that the length is that of the UTF-8 form.
        auto bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
        return bytes ? std::string(bytes, sqlite3_column_bytes(statement_, column)) : "";
    }
    std::int64_t number(int column) { return sqlite3_column_int64(statement_, column); }

private:
    [[noreturn]] void fail() { throw std::runtime_error(std::string("the world's file: ") + sqlite3_errmsg(base_)); }
    // SQLITE_TRANSIENT makes SQLite copy the text, so the string need not outlive the call.
    void bind(int place, const std::string& text) { sqlite3_bind_text(statement_, place, text.data(), int(text.size()), SQLITE_TRANSIENT); }
    void bind(int place, std::int64_t number) { sqlite3_bind_int64(statement_, place, number); }

    sqlite3* base_;
    sqlite3_stmt* statement_ = nullptr;
};

Store::Store(const std::string& file)
{
    const int opened = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &base_);
    if (opened == SQLITE_OK && sqlite3_exec(base_, beginning, nullptr, nullptr, nullptr) == SQLITE_OK) return;
    // Copied before closing, as the message belongs to the connection. The connection is closed
    // here because a constructor that throws gets no destructor call.
    const std::string reason = sqlite3_errmsg(base_);
    sqlite3_close(base_);
    throw std::runtime_error("the world cannot be kept in " + file + ": " + reason);
}

Store::~Store() { sqlite3_close(base_); }

void Store::write(const std::vector<Entry>& entries, const std::vector<Booking>& bookings)
{
    if (forgets_ || (entries.empty() && bookings.empty())) return;
    std::lock_guard lock(mutex_);
    // Records and bookings share one transaction, so gold and the books about it cannot part when
    // a write fails halfway.
    Statement(base_, "BEGIN").step();
    try {
        Statement keep(base_, "REPLACE INTO kept VALUES (?, ?, ?, ?)");
        for (const Entry& entry : entries) keep.with(entry.owner, entry.name, entry.day, textOf(entry.value)).step();
        Statement book(base_, "INSERT INTO books VALUES (?, ?, ?, ?, ?)");
        for (const Booking& each : bookings) book.with(each.at, each.player, each.deed, each.gold, each.left).step();
        Statement(base_, "COMMIT").step();
    } catch (...) {
        // Both statements are already finalized when this runs. Its own result is ignored, so that
        // the caller gets the first error.
        sqlite3_exec(base_, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

bool Store::add(const Entry& entry)
{
    std::lock_guard lock(mutex_);
    Statement(base_, "INSERT OR IGNORE INTO kept VALUES (?, ?, ?, ?)").with(entry.owner, entry.name, entry.day, textOf(entry.value)).step();
    // 1 when the row went in, 0 when it was ignored. It has to be read under the same lock, or
    // another thread's write could change the count.
    return sqlite3_changes(base_) > 0;
}

void Store::remove(const std::string& owner, const std::string& name)
{
    std::lock_guard lock(mutex_);
    // The name is bound twice: once to be matched, once for the test that lets through every
    // record of the owner.
    Statement(base_, "DELETE FROM kept WHERE owner = ? AND (name = ? OR ? = '')").with(owner, name, name).step();
}

void Store::removeBookings(const std::string& player)
{
    std::lock_guard lock(mutex_);
    Statement(base_, "DELETE FROM books WHERE player = ?").with(player).step();
}

std::optional<Value> Store::find(const std::string& owner, const std::string& name)
{
    std::lock_guard lock(mutex_);
    Statement statement(base_, "SELECT value FROM kept WHERE owner = ? AND name = ?");
    if (!statement.with(owner, name).step()) return {};
    return valueOf(statement.text(0));
}

std::vector<Store::Entry> Store::all(const std::string& ownersBegin)
{
    std::lock_guard lock(mutex_);
    // `?1` stands twice but is bound once. Comparing the beginning takes it literally, where LIKE
    // would treat % and _ as wildcards: "ab" finds "abc" but not "xab".
    Statement statement(base_, "SELECT owner, name, day, value FROM kept WHERE substr(owner, 1, length(?1)) = ?1 ORDER BY owner");
    std::vector<Entry> entries;
    for (statement.with(ownersBegin); statement.step();)
        entries.push_back({.owner = statement.text(0), .name = statement.text(1), .day = statement.number(2), .value = valueOf(statement.text(3))});
    return entries;
}

std::vector<Store::Booking> Store::bookings()
{
    std::lock_guard lock(mutex_);
    // New rows get a higher rowid than those present, so the bookings come in the order they were
    // written.
    Statement statement(base_, "SELECT at, player, deed, gold, left FROM books ORDER BY rowid");
    std::vector<Booking> bookings;
    while (statement.step())
        bookings.push_back({.at = statement.number(0),
            .player = statement.text(1),
            .deed = statement.text(2),
            .gold = statement.number(3),
            .left = statement.number(4)});
    return bookings;
}

void Store::copyTo(const std::string& file)
{
    std::lock_guard lock(mutex_);
    // SQLite refuses a target file that exists and is not empty, and that throws. VACUUM cannot
    // run inside a transaction either; the lock keeps `write` from being midway through one.
    Statement(base_, "VACUUM INTO ?").with(file).step();
}

}  // namespace server
