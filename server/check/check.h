#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

/// A row as texts, whatever its table: each column with its places.
struct CheckedRow {
    int id = 0;
    std::string kind;  // the table's name, for items the kind of item
    std::map<std::string, std::vector<std::string>> columns;
};
using CheckedTables = std::map<std::string, std::vector<CheckedRow>>;

/// Everything that is wrong in the tables, each with its table, row and column.
std::vector<std::string> checkTables(const std::function<std::optional<std::string>(const std::string& table)>& source);

/// Ids and packed texts that name rows of other tables.
void checkReferences(const CheckedTables& tables, std::vector<std::string>& faults);

/// That there is a way to whatever something costs, and to all equipment.
void checkSources(const CheckedTables& tables, std::vector<std::string>& faults);

/// What the columns of one row, or the rows of one table, must be to each other. Reads the tables through DataCache.
void checkRules(std::vector<std::string>& faults);

/// A chest that gold buys, with its key: the price, and what it gives back on average, in gold's worth.
struct ChestReturn {
    int chestId = 0;
    std::string name;
    double cost = 0, back = 0;
};
/// Buys and opens each chest 10,000 times. Reads the tables through DataCache.
std::vector<ChestReturn> buyChests();
void checkChests(std::vector<std::string>& faults);
