#pragma once
#include <boost/describe.hpp>
#include <boost/mp11.hpp>

#include <algorithm>
#include <array>
#include <charconv>
#include <string>
#include <string_view>
#include <vector>

/// What is wrong with a table's text, and where.
struct TableFault {
    int line = 0;
    std::string column;
    std::string what;
};

/// Cuts off and returns the text up to the separator.
inline std::string_view cutOff(std::string_view& text, char separator)
{
    const auto part = text.substr(0, text.find(separator));
    text.remove_prefix(std::min(text.size(), part.size() + 1));
    return part;
}

namespace cells {
inline bool read(std::string_view cell, std::string& value)
{
    value = cell;
    for (std::size_t at = 0; (at = value.find("\\n", at)) != value.npos;) value.replace(at, 2, "\n");
    return true;
}

inline bool read(std::string_view cell, bool& value)
{
    value = cell == "1";
    return value || cell == "0" || cell.empty();
}

template <class Number> bool read(std::string_view cell, Number& value)
{
    if (cell.empty()) return true;
    const auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), value);
    return error == std::errc{} && end == cell.data() + cell.size();
}

/// Places that the cell leaves out stay 0 or empty.
template <class Entry, std::size_t size> bool read(std::string_view cell, std::array<Entry, size>& list)
{
    return std::all_of(list.begin(), list.end(), [&](Entry& entry) { return read(cutOff(cell, ','), entry); }) && cell.empty();
}
}  // namespace cells

template <class Row> struct TableColumn {
    std::string_view name;
    bool (*read)(std::string_view cell, Row& row);
};

template <class Row> std::vector<TableColumn<Row>> tableColumns()
{
    using namespace boost::describe;
    std::vector<TableColumn<Row>> columns;
    boost::mp11::mp_for_each<describe_members<Row, mod_public | mod_inherited>>([&](auto member) {
        using Member = decltype(member);
        std::string_view name = Member::name;
        if (name.ends_with('_')) name.remove_suffix(1);  // the name is a word of C++
        columns.push_back({name, [](std::string_view cell, Row& row) { return cells::read(cell, row.*Member::pointer); }});
    });
    return columns;
}

/// The rows of a table file: a line of column names, then a row to a line, cells parted by tabs. A table of several kinds begins each with "[Kind]".
template <class Row> std::vector<Row> readTable(std::string_view text, std::vector<TableFault>& faults)
{
    constexpr bool hasKinds = requires(Row row) { row._class; };
    const auto known = tableColumns<Row>();
    std::vector<TableColumn<Row>> columns;
    std::vector<Row> rows;
    std::string_view kind;
    for (int number = 1; !text.empty(); ++number) {
        std::string_view line = cutOff(text, '\n');
        if (line.empty() || line.starts_with('#')) continue;
        if (hasKinds && line.starts_with('[')) {
            kind = line.substr(1, line.size() - 2);
            columns.clear();
        } else if (columns.empty()) {
            while (!line.empty()) {
                const auto name = cutOff(line, '\t');
                const auto column = std::find_if(known.begin(), known.end(), [&](const auto& one) { return one.name == name; });
                if (column == known.end()) faults.push_back({number, std::string(name), "no such column"});
                columns.push_back(column == known.end() ? TableColumn<Row>{name, [](std::string_view, Row&) { return true; }} : *column);
            }
            for (const auto& column : known)
                if (!hasKinds && std::none_of(columns.begin(), columns.end(), [&](const auto& one) { return one.name == column.name; }))
                    faults.push_back({number, std::string(column.name), "the column is missing"});
        } else {
            Row& row = rows.emplace_back();
            if constexpr (hasKinds) row._class = kind;
            for (const auto& column : columns)
                if (const auto cell = cutOff(line, '\t'); !column.read(cell, row))
                    faults.push_back({number, std::string(column.name), "can't be read: " + std::string(cell)});
            if (!line.empty()) faults.push_back({number, "", "more cells than columns"});
        }
    }
    if (columns.empty()) faults.push_back({1, "", "no line of column names"});
    return rows;
}
