#include "art/puppets/text.h"

#include <sstream>
#include <stdexcept>

#include "art/recipes.h"

namespace puppets {

std::vector<Block> blocksOf(const std::string& file)
{
    std::vector<Block> blocks;
    art::eachLine(file, [&](const std::string& line) {
        if (line[0] != ' ') blocks.push_back({line, {}});
        else if (blocks.empty()) throw std::runtime_error("an indented line needs one at the margin before it");
        else blocks.back().lines.push_back(line.substr(line.find_first_not_of(' ')));
    });
    return blocks;
}

std::vector<Block> dealt(const Block& block)
{
    std::string whole = block.head;
    for (const std::string& line : block.lines) whole += '\n' + line;
    std::vector<Block> blocks;
    for (const std::string& text : art::dealt(whole)) {
        std::istringstream lines(text);
        Block one;
        std::getline(lines, one.head);
        for (std::string line; std::getline(lines, line);) one.lines.push_back(line);
        blocks.push_back(one);
    }
    return blocks;
}

}  // namespace puppets
