// Reading recipes.
#pragma once
#include <functional>
#include <string>
#include <vector>

namespace puppets {

/// Calls `read` for every line that says something; its faults get the name of the file and the number of the line.
void eachLine(const std::string& file, const std::function<void(const std::string&)>& read);

/// A line at the margin and the lines indented under it.
struct Block {
    std::string head;
    std::vector<std::string> lines;
};
std::vector<Block> blocksOf(const std::string& file);

}  // namespace puppets
