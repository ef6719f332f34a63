// The game's static tables, as far as pictures depend on them.
#pragma once
#include <functional>
#include <map>
#include <string>

namespace art {

using Row = std::map<std::string, std::string>;

/// Calls `read` with every row and its kind, "" in tables of one kind. A missing table has no rows.
void eachRow(const std::string& file, const std::function<void(const std::string& kind, const Row& row)>& read);

}  // namespace art
