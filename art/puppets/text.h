// Blocks of recipes: a line at the margin and the lines indented under it.
#pragma once
#include <string>
#include <vector>

namespace puppets {

struct Block {
    std::string head;
    std::vector<std::string> lines;
};
std::vector<Block> blocksOf(const std::string& file);

/// "{a|b}" makes two blocks of one; all braces of a block are dealt out together.
std::vector<Block> dealt(const Block& block);

}  // namespace puppets
