#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "game/data/TableNames.h"

struct TableFault;

/// The row that stands in for one that no table has: it says "未知", and all else in it is 0 or empty.
/// An error instead for who decides by the tables: see MissingRowsFail.
template <class Row> const Row& unknownRow();

/// As long as one lives, its thread can't use a row that is missing: std::out_of_range is thrown.
class MissingRowsFail {
public:
    MissingRowsFail();
    ~MissingRowsFail();
    MissingRowsFail(const MissingRowsFail&) = delete;
};

/// What a look-up by id has found, perhaps nothing. Ids come from outside: whoever uses it unasked has a row all the same, one that can be drawn.
template <class Row> class Found {
public:
    Found() = default;
    Found(std::nullptr_t) {}
    Found(const Row& row) : row_(&row) {}

    /// To nothing but a flag, also as an argument.
    template <std::same_as<bool> Flag> operator Flag() const { return row_ != nullptr; }
    const Row& operator*() const { return row_ ? *row_ : unknownRow<Row>(); }
    const Row* operator->() const { return &**this; }
    friend bool operator==(Found, Found) = default;

private:
    const Row* row_ = nullptr;
};

/// The one way to the static tables. A table is read when it is first asked for and stays as it is until the program ends.
class DataCache {
public:
    using Source = std::function<std::optional<std::string>(const std::string& name)>;
    using Log = std::function<void(const std::string& line)>;

    static DataCache& getInstance();

    /// Where the text of a table comes from, by the table's name. Given once, before the first look-up.
    static void setSource(Source source);
    static void setLog(Log log);
    /// Forgets every table, so that a test can begin with others. All rows handed out are gone.
    static void clear();

    /// The row with this id, or nothing. For a kind of item it is the item of that id, whatever its kind.
    template <class Row> static Found<Row> getData(int id);
    /// All rows in the order of the file; for a kind of item the items of every kind.
    template <class Row> static const std::vector<Row>& getDataList();

#define GETTER(Name)                                                                                                                                 \
    static Found<Name> get##Name(int id) { return getData<Name>(id); }
    GAME_TABLES(GETTER)
    ITEM_KINDS(GETTER)
#undef GETTER

private:
    struct Table;
    using Read = Table (*)(std::string_view text, std::vector<TableFault>& faults);
    template <class Row> static Table read(std::string_view text, std::vector<TableFault>& faults);
    const Table* table(const char* name, int wantedId, Read read);

    std::mutex mutex_;  // the local server reads the same tables on threads of its own
    Source source_;
    Log log_;
    std::unordered_map<std::string_view, std::shared_ptr<const Table>> tables_;
};
