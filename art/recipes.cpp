#include "art/recipes.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

/// The alternatives inside a pair of braces: "01-03" or "ash|jade|indigo".
std::vector<std::string> choices(const std::string& inside)
{
    std::vector<std::string> all;
    if (const std::size_t dash = inside.find('-'); inside.find('|') == std::string::npos && dash != std::string::npos) {
        const std::string first = inside.substr(0, dash);
        for (int n = std::stoi(first); n <= std::stoi(inside.substr(dash + 1)); ++n) {
            const std::string digits = std::to_string(n);
            all.push_back(std::string(first.size() - std::min(first.size(), digits.size()), '0') + digits);
        }
        return all;
    }
    std::istringstream words(inside + "|");
    for (std::string word; std::getline(words, word, '|');) all.push_back(word);
    return all;
}

}  // namespace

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

void eachNumbered(const std::string& file, const std::function<void(int, const std::string&)>& read)
{
    if (!std::filesystem::exists(file)) return;
    eachLine(file, [&](const std::string& line) {
        const std::size_t blank = line.find(' ');
        if (line.find_first_not_of("0123456789") == blank) read(std::stoi(line), line.substr(std::min(blank, line.size() - 1) + 1));
    });
}

People::People(const std::string& heroes)
{
    eachNumbered(heroes, [&](int n, const std::string& recipe) { recipes_[n] = recipe; });
}

void People::invite(std::string& recipe) const
{
    for (std::size_t at = recipe.find('@'); at != std::string::npos; at = recipe.find('@', at)) {
        std::size_t digits = 0;
        const int number = std::stoi(recipe.substr(at + 1), &digits);
        recipe.replace(at, digits + 1, recipes_.at(number));
    }
}

std::vector<std::string> dealt(const std::string& line)
{
    std::vector<std::string> lines{""};
    bool several = false;
    for (std::size_t at = 0; at < line.size();) {
        const std::size_t open = line.find('{', at);
        for (std::string& one : lines) one += line.substr(at, open - at);
        if (open == std::string::npos) break;
        const std::size_t close = line.find('}', open);
        if (close == std::string::npos) throw std::runtime_error("open brace: " + line);
        const std::vector<std::string> all = choices(line.substr(open + 1, close - open - 1));
        if (!several) lines.assign(all.size(), lines[0]), several = true;
        if (all.size() != lines.size()) throw std::runtime_error("braces of different lengths: " + line);
        for (std::size_t i = 0; i < all.size(); ++i) lines[i] += all[i];
        at = close + 1;
    }
    return lines;
}

}  // namespace art
