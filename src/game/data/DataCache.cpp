#include "game/data/DataCache.h"

#include "game/data/TableText.h"

#include <fmt/format.h>

template <class Row> struct DataCache::Table {
    std::vector<Row> list;
    std::unordered_map<int, const Row*> byId;
};

#define NAME(Row)                                                                                                                                    \
    static std::string tableName(const Row*) { return #Row; }
GAME_TABLES(NAME)
#undef NAME

DataCache& DataCache::getInstance()
{
    static DataCache cache;
    return cache;
}

void DataCache::setSource(Source source) { getInstance().source_ = std::move(source); }

void DataCache::setLog(Log log) { getInstance().log_ = std::move(log); }

template <class Row> const DataCache::Table<Row>* DataCache::table(int wantedId)
{
    const std::lock_guard lock(mutex_);
    static const std::string name = tableName(static_cast<const Row*>(nullptr));
    if (const auto found = tables_.find(name); found != tables_.end()) return static_cast<const Table<Row>*>(found->second.get());

    const auto text = source_ ? source_(name) : std::nullopt;
    if (!text) {
        if (log_) log_(fmt::format("can't found game data for: {} ,id: {} ", name, wantedId));
        return nullptr;
    }
    auto table = std::make_shared<Table<Row>>();
    std::vector<TableFault> faults;
    table->list = readTable<Row>(*text, faults);
    if (!faults.empty()) {
        const TableFault& fault = faults.front();
        if (log_) log_(fmt::format("the table {} is damaged at line {}, column \"{}\": {}", name, fault.line, fault.column, fault.what));
        table->list.clear();  // half a table would be worse to find than none
    }
    for (const Row& row : table->list) table->byId.emplace(row.id, &row);
    tables_.emplace(name, table);
    return table.get();
}

template <class Row> const Row* DataCache::getData(int id)
{
    const auto* table = getInstance().table<Row>(id);
    if (!table) return nullptr;
    const auto found = table->byId.find(id);
    return found == table->byId.end() ? nullptr : found->second;
}

template <class Row> const std::vector<Row>& DataCache::getDataList()
{
    static const std::vector<Row> none;
    const auto* table = getInstance().table<Row>(0);
    return table ? table->list : none;
}

#define INSTANTIATE(Row)                                                                                                                             \
    template const Row* DataCache::getData<Row>(int);                                                                                                \
    template const std::vector<Row>& DataCache::getDataList<Row>();
GAME_TABLES(INSTANTIATE)
