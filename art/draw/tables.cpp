#include "art/draw/tables.h"

#include <fstream>
#include <sstream>
#include <vector>

namespace art {

void eachRow(const std::string& file, const std::function<void(const std::string&, const Row&)>& read)
{
    std::ifstream in(file);
    std::string kind;
    std::vector<std::string> columns;
    for (std::string line; std::getline(in, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '[') {
            kind = line.substr(1, line.find(']') - 1);
            columns.clear();
            continue;
        }
        std::vector<std::string> cells;
        std::istringstream words(line);
        for (std::string cell; std::getline(words, cell, '\t');) cells.push_back(cell);
        if (columns.empty()) {
            columns = cells;
            continue;
        }
        Row row;
        for (std::size_t i = 0; i < cells.size() && i < columns.size(); ++i) row[columns[i]] = cells[i];
        read(kind, row);
    }
}

}  // namespace art
