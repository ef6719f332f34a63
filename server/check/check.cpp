/*
 * Turns the listed tables into rows of text and runs the checks over them. For each table
 * checkTables asks source for the text, and load reads it, notes the bad cells and keeps the rows
 * in a CheckedTables map. The checks of ids, stamina, references and sources work on that map. The
 * rules and chests need typed rows instead, so DataCache gets the same source before they run.
 * Faults gather in one vector as lines of text, and a fault in one table doesn't keep the others
 * from being checked.
 */
#include "server/check/check.h"

#include <fmt/format.h>
#include <set>

#include "game/data/DataCache.h"
#include "game/data/TableList.h"
#include "game/data/TableText.h"
#include "game/data/items/ItemRow.h"

namespace {

// A single value becomes a list of one, so that the checks can treat plain and array columns
// alike.
template <class Value> std::vector<std::string> places(const Value& value) { return {fmt::format("{}", value)}; }

// For arrays this overload is the more specialised one and wins. Unused places stay in the list,
// as "0" or an empty text.
template <class Entry, std::size_t size> std::vector<std::string> places(const std::array<Entry, size>& list)
{
    std::vector<std::string> result;
    for (const Entry& entry : list) result.push_back(fmt::format("{}", entry));
    return result;
}

/// An item's columns can't be gone through in ItemData.
template <class Row> using Columns = std::conditional_t<std::is_same_v<Row, ItemData>, ItemRow, Row>;

// Walks the members that Boost.Describe knows of the row, inherited ones too; a member that isn't
// described there is missing from the columns.
template <class Row> CheckedRow checkedRow(const std::string& table, const Row& row)
{
    using namespace boost::describe;
    CheckedRow result{row.id, table, {}};
    // Only rows with a _class have a kind of their own; for the rest the table's name set above
    // stays.
    if constexpr (requires { row._class; }) result.kind = row._class;
    boost::mp11::mp_for_each<describe_members<Row, mod_public | mod_inherited>>(
        [&](auto member) { result.columns.emplace(member.name, places(row.*member.pointer)); });
    return result;
}

/// Each kind of item has the columns that it needs. One that no kind has was forgotten.
void checkKinds(const std::string& table, std::string_view text, const std::vector<TableColumn>& known, std::vector<std::string>& faults)
{
    // The set holds views into text and no copies, so text has to outlive it.
    std::set<std::string_view> there{"_class", "gold", "silver"};  // the kind stands above its rows; the others are 0 for now
    for (bool heading = false; !text.empty();) {
        // After "[PropsData]" the next line that is neither empty nor a comment holds the column
        // names: the exchange gives back true for it and resets the flag. Skipped lines leave the
        // flag as it was, because the continue comes before the exchange.
        std::string_view line = cutOff(text, '\n');
        if (line.empty() || line.starts_with('#')) continue;
        if (std::exchange(heading, line.starts_with('[')))
            while (!line.empty()) there.insert(cutOff(line, '\t'));
    }
    for (const TableColumn& column : known)
        if (!there.contains(column.name)) faults.push_back(fmt::format("{}: column {}: no kind has it", table, column.name));
}

template <class Row> void load(const std::optional<std::string>& text, CheckedTables& tables, std::vector<std::string>& faults)
{
    const std::string name = tableName<Row>;
    if (!text) return faults.push_back(name + ": there is no such file");
    std::vector<TableFault> found;
    // Reading fills found as well, so the faults of the cells can be reported only after this
    // loop.
    for (const Columns<Row>& row : readTable<Columns<Row>>(*text, found)) tables[name].push_back(checkedRow(name, row));
    for (const TableFault& fault : found) faults.push_back(fmt::format("{}: line {}, column {}: {}", name, fault.line, fault.column, fault.what));
    if constexpr (std::is_same_v<Row, ItemData>) checkKinds(name, *text, tableColumns<ItemRow>(), faults);
    // The [] also makes an entry for a table without rows, so that later lookups of its name
    // succeed.
    if (tables[name].empty()) faults.push_back(name + ": it has no rows");
}

// Compares with the greatest id so far, not with the row before: of 5, 9, 7, 8 both 7 and 8 are
// reported. An id equal to the greatest is reported as a duplicate only.
void checkIds(const std::string& table, const std::vector<CheckedRow>& rows, std::vector<std::string>& faults)
{
    std::set<int> ids;
    for (const CheckedRow& row : rows) {
        if (table != "ItemData" && !ids.empty() && row.id < *ids.rbegin())
            faults.push_back(fmt::format("{}: row {}, column id: the ids must ascend", table, row.id));
        if (!ids.insert(row.id).second) faults.push_back(fmt::format("{}: row {}, column id: the id is there twice", table, row.id));
    }
}

/// Fights cost 耐力; 体力 is an attribute of heroes.
void checkStamina(const std::string& table, const std::vector<CheckedRow>& rows, std::vector<std::string>& faults)
{
    if (table == "EffectTypeData") return;
    for (const CheckedRow& row : rows)
        for (const auto& [column, places] : row.columns)
            for (const std::string& text : places)
                if (text.find("体力") != text.npos)
                    faults.push_back(fmt::format("{}: row {}, column {}: stamina is called 耐力", table, row.id, column));
}

}  // namespace

std::vector<std::string> checkTables(const std::function<std::optional<std::string>(const std::string&)>& source)
{
    CheckedTables tables;
    std::vector<std::string> faults;
// The row type's name is also the name under which source is asked for the text.
#define LOAD(Row) load<Row>(source(#Row), tables, faults);
    GAME_TABLES(LOAD)
    SERVER_TABLES(LOAD)
    for (const auto& [name, rows] : tables) checkIds(name, rows, faults), checkStamina(name, rows, faults);
    checkReferences(tables, faults);
    checkSources(tables, faults);
    // Cleared before the new source is set, so that the rules don't judge rows loaded from an
    // earlier one. The source stays set after the return.
    DataCache::clear();
    DataCache::setSource(source);
    checkRules(faults);
    checkChests(faults);
    return faults;
}
