#include "art/puppets/text.h"

#include <fstream>
#include <stdexcept>

namespace puppets {

void eachLine(const std::string& file, const std::function<void(const std::string&)>& read)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error("cannot read " + file);
    int number = 0;
    for (std::string line; ++number, std::getline(in, line);) try {
            if (!line.empty() && line[0] != '#') read(line);
        } catch (const std::exception& e) {
            throw std::runtime_error(file + ":" + std::to_string(number) + ": " + e.what());
        }
}

std::vector<Block> blocksOf(const std::string& file)
{
    std::vector<Block> blocks;
    eachLine(file, [&](const std::string& line) {
        if (line[0] != ' ') blocks.push_back({line, {}});
        else if (blocks.empty()) throw std::runtime_error("an indented line needs one at the margin before it");
        else blocks.back().lines.push_back(line.substr(line.find_first_not_of(' ')));
    });
    return blocks;
}

}  // namespace puppets
