/*
 * Turns the text of a table into rows. readRows cuts it into lines, readNames matches a header
 * line to the known columns, and each column's read function then parses its cell into the row
 * that addRow supplied. Faults are collected and reading goes on, so one pass reports them all.
 */
#include "game/data/TableText.h"

#include <charconv>
#include <fast_float/fast_float.h>

namespace {

bool readNumber(std::string_view cell, auto& value)
{
    // An empty cell leaves the value untouched, so the row's default stays.
    if (cell.empty()) return true;
    const char *begin = cell.data(), *last = begin + cell.size();
    // The number must fill the cell: "12x" fails, and so does "1.5" for an int.
    const auto whole = [last](auto read) { return read.ec == std::errc{} && read.ptr == last; };
    if constexpr (std::is_same_v<decltype(value), double&>) return whole(fast_float::from_chars(begin, last, value));  // phones have no other
    else return whole(std::from_chars(begin, last, value));
}

bool readNothing(std::string_view, void*) { return true; }

const TableColumn* findColumn(const std::vector<TableColumn>& columns, std::string_view name)
{
    const auto found = std::find_if(columns.begin(), columns.end(), [&](const TableColumn& column) { return column.name == name; });
    return found == columns.end() ? nullptr : &*found;
}

std::vector<TableColumn> readNames(std::string_view line, const std::vector<TableColumn>& known, int number, std::vector<TableFault>& faults)
{
    std::vector<TableColumn> columns;
    while (!line.empty()) {
        const auto name = cutOff(line, '\t');
        const TableColumn* column = findColumn(known, name);
        if (!column) faults.push_back({number, std::string(name), "no such column"});
        if (findColumn(columns, name)) faults.push_back({number, std::string(name), "the column is there twice"});
        // An unknown column still takes its place, with a reader that does nothing, so that the
        // cells after it stay aligned.
        columns.push_back(column ? *column : TableColumn{name, readNothing});
    }
    return columns;
}

}  // namespace

std::string_view cutOff(std::string_view& text, char separator)
{
    // Without a separator, find gives npos: the part is the whole text and the min below leaves
    // the text empty rather than overrunning it.
    const auto part = text.substr(0, text.find(separator));
    text.remove_prefix(std::min(text.size(), part.size() + 1));
    return part;
}

bool readCell(std::string_view cell, int& value) { return readNumber(cell, value); }
bool readCell(std::string_view cell, double& value) { return readNumber(cell, value); }

bool readCell(std::string_view cell, bool& value)
{
    value = cell == "1";
    return value || cell == "0" || cell.empty();
}

bool readCell(std::string_view cell, std::string& value)
{
    value = cell;
    for (std::size_t at = 0; (at = value.find("\\n", at)) != value.npos;) value.replace(at, 2, 1, '\n');
    return true;
}

void readRows(std::string_view text, const std::vector<TableColumn>& known, bool hasKinds, const std::function<void*(std::string_view kind)>& addRow,
    std::vector<TableFault>& faults)
{
    std::vector<TableColumn> columns;
    std::string_view kind;
    for (int number = 1; !text.empty(); ++number) {
        std::string_view line = cutOff(text, '\n');
        if (line.ends_with('\r')) line.remove_suffix(1);  // saved by an editor of another system
        if (line.empty() || line.starts_with('#')) continue;
        if (hasKinds && line.starts_with('[')) {
            // "[PetData]" gives "PetData". Clearing the columns makes the next line a header
            // again.
            kind = line.substr(1, line.find(']') - 1);
            columns.clear();
        } else if (columns.empty()) {
            columns = readNames(line, known, number, faults);
            // With kinds, known holds the columns of all of them, so a header may leave some out.
            for (const TableColumn& column : known)
                if (!hasKinds && !findColumn(columns, column.name)) faults.push_back({number, std::string(column.name), "the column is missing"});
        } else {
            // The row is filled before addRow is called again, since a growing vector would move
            // it.
            void* row = addRow(kind);
            // A short line yields empty cells for the remaining columns.
            for (const TableColumn& column : columns)
                if (const auto cell = cutOff(line, '\t'); !column.read(cell, row))
                    faults.push_back({number, std::string(column.name), "can't read \"" + std::string(cell) + "\""});
            if (!line.empty()) faults.push_back({number, "", "more cells than columns"});
        }
    }
    if (columns.empty()) faults.push_back({1, "", "no column names"});
}
