/*
 * Reads a static table on its first look-up and keeps it for later ones. getData and getDataList
 * pass the table's name and a reader for Row to table(), which fetches the text, parses it and
 * stores the result without its type. Both then cast back to Row, so two Row types must never
 * share a table name.
 */
#include "game/data/DataCache.h"

#include <fmt/format.h>

#include "game/data/TableList.h"
#include "game/data/TableText.h"
#include "game/data/items/ItemRow.h"

namespace {

template <class Row> std::vector<Row> rows(std::string_view text, std::vector<TableFault>& faults) { return readTable<Row>(text, faults); }
template <> std::vector<ItemData> rows(std::string_view text, std::vector<TableFault>& faults) { return readItems(text, faults); }

template <class Row> int idOf(const Row& row) { return row.id; }
int idOf(const ItemData& item) { return item.id(); }

template <class Row> void callUnknown(Row& row)
{
    if constexpr (requires { row.name = ""; }) row.name = "未知";
}
void callUnknown(ItemData& item)
{
    const auto row = std::make_shared<ItemRow>();
    callUnknown(*row);
    item = ItemData(row);
}

// A count rather than a flag, so that nested MissingRowsFail scopes hold until the outermost one
// ends.
thread_local int mustBeThere = 0;

}  // namespace

MissingRowsFail::MissingRowsFail() { ++mustBeThere; }
MissingRowsFail::~MissingRowsFail() { --mustBeThere; }

template <class Row> const Row& unknownRow()
{
    if (mustBeThere) throw std::out_of_range(fmt::format("{} has no such row", tableName<Row>));
    static const Row unknown = [] {
        Row row{};
        callUnknown(row);
        return row;
    }();
    return unknown;
}

struct DataCache::Table {
    std::shared_ptr<const void> list;
    std::unordered_map<int, const void*> byId;
};

DataCache& DataCache::getInstance()
{
    static DataCache cache;
    return cache;
}

void DataCache::setSource(Source source) { getInstance().source_ = std::move(source); }

void DataCache::setLog(Log log) { getInstance().log_ = std::move(log); }

void DataCache::clear() { getInstance().tables_.clear(); }

const DataCache::Table* DataCache::table(const char* name, int wantedId, Read reader)
{
    // Held while source_, reader and log_ run, so none of them may look up a table: the mutex is
    // not recursive.
    const std::lock_guard lock(mutex_);
    if (const auto found = tables_.find(name); found != tables_.end()) return found->second.get();

    const auto text = source_ ? source_(name) : std::nullopt;
    if (!text) {
        if (log_) log_(fmt::format("can't found game data for: {} ,id: {} ", name, wantedId));
        // Nothing is stored on this path, so the next look-up asks the source again and logs
        // again.
        return nullptr;
    }
    std::vector<TableFault> faults;
    auto table = std::make_shared<Table>(reader(*text, faults));
    if (!faults.empty()) {
        const TableFault& fault = faults.front();
        if (log_) log_(fmt::format("the table {} is damaged at line {}, column \"{}\": {}", name, fault.line, fault.column, fault.what));
        *table = {};  // half a table would mislead more than none
    }
    // A damaged table is stored too, but empty, so its fault is logged once and its ids are simply
    // not found.
    return tables_.emplace(name, table).first->second.get();
}

template <class Row> DataCache::Table DataCache::read(std::string_view text, std::vector<TableFault>& faults)
{
    const auto list = std::make_shared<const std::vector<Row>>(rows<Row>(text, faults));
    Table table{list, {}};
    // emplace keeps the first of two rows with the same id; the later one still appears in
    // getDataList.
    for (const Row& row : *list) table.byId.emplace(idOf(row), &row);
    return table;
}

template <class Row> Found<Row> DataCache::getData(int id)
{
    const Table* table = getInstance().table(tableName<Row>, id, read<Row>);
    if (!table) return nullptr;
    const auto found = table->byId.find(id);
    if (found == table->byId.end()) return nullptr;
    return *static_cast<const Row*>(found->second);
}

template <class Row> const std::vector<Row>& DataCache::getDataList()
{
    static const std::vector<Row> none;
    const Table* table = getInstance().table(tableName<Row>, 0, read<Row>);
    return table && table->list ? *static_cast<const std::vector<Row>*>(table->list.get()) : none;
}

// The templates are defined here and not in the header, so a Row outside both lists compiles in
// its caller but fails to link.
#define INSTANTIATE(Row)                                                                                                                             \
    template const Row& unknownRow<Row>();                                                                                                           \
    template Found<Row> DataCache::getData<Row>(int);                                                                                                \
    template const std::vector<Row>& DataCache::getDataList<Row>();
GAME_TABLES(INSTANTIATE)
SERVER_TABLES(INSTANTIATE)
