#pragma once
#include <algorithm>
#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/described.h"

/// What is wrong with a table's text, and where.
struct TableFault {
    int line = 0;
    std::string column;
    std::string what;
};

/// Cuts off and returns the text up to the separator.
std::string_view cutOff(std::string_view& text, char separator);

bool readCell(std::string_view cell, int& value);
bool readCell(std::string_view cell, double& value);
bool readCell(std::string_view cell, bool& value);
bool readCell(std::string_view cell, std::string& value);

/// Places that the cell leaves out stay 0 or empty.
template <class Entry, std::size_t size> bool readCell(std::string_view cell, std::array<Entry, size>& list)
{
    for (Entry& entry : list)
        if (!readCell(cutOff(cell, ','), entry)) return false;
    return cell.empty();
}

struct TableColumn {
    std::string_view name;
    bool (*read)(std::string_view cell, void* row);
};

template <class Row> std::vector<TableColumn> tableColumns()
{
    static_assert(protocol::describesAll<Row>(), "BOOST_DESCRIBE_STRUCT must name every column");
    std::vector<TableColumn> columns;
    boost::mp11::mp_for_each<protocol::Members<Row>>([&](auto member) {
        using Member = decltype(member);
        std::string_view name = Member::name;
        if (name.ends_with('_')) name.remove_suffix(1);  // the name is a word of C++
        columns.push_back({name, [](std::string_view cell, void* row) { return readCell(cell, static_cast<Row*>(row)->*Member::pointer); }});
    });
    return columns;
}

/// Reads a table file: a line of column names, then a row to a line, cells parted by tabs; "#" begins a comment.
/// A table of several kinds begins each kind with "[Kind]" and column names of its own.
void readRows(std::string_view text, const std::vector<TableColumn>& known, bool hasKinds, const std::function<void*(std::string_view kind)>& addRow,
    std::vector<TableFault>& faults);

template <class Row> std::vector<Row> readTable(std::string_view text, std::vector<TableFault>& faults)
{
    constexpr bool hasKinds = requires(Row row) { row._class; };
    std::vector<Row> rows;
    rows.reserve(std::count(text.begin(), text.end(), '\n'));
    const auto addRow = [&](std::string_view kind) -> void* {
        Row& row = rows.emplace_back();
        if constexpr (hasKinds) row._class = kind;
        return &row;
    };
    readRows(text, tableColumns<Row>(), hasKinds, addRow, faults);
    return rows;
}
