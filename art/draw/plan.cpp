#include "art/draw/plan.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>

#include "art/draw/kit_pictures.h"
#include "art/words.h"

namespace art {
namespace {

/// Calls `read` for every line that says something.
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

/// "<file> <width>x<height> <recipe>"; words need no size, their own is taken.
Picture readPicture(const std::string& folder, const std::string& line)
{
    std::istringstream words(line);
    std::string name, size;
    words >> name >> size;
    Picture picture{.file = "res/" + folder + name, .recipe = line.substr(line.find(size, name.size()))};
    if (const std::size_t by = size.find('x'); std::isdigit(static_cast<unsigned char>(size[0])) && by != std::string::npos) {
        picture.w = std::stod(size), picture.h = std::stod(size.substr(by + 1));
        picture.recipe = picture.recipe.substr(std::min(size.size() + 1, picture.recipe.size()));
    } else if (size == "word") std::tie(picture.w, picture.h) = wordSize(Recipe(picture.recipe.substr(5)));
    else throw std::runtime_error("a picture needs a size: " + line);
    return picture;
}

void addList(std::vector<Picture>& plan, const std::string& file)
{
    std::string folder;
    eachLine(file, [&](const std::string& line) {
        if (line.back() == '/') folder = line;
        else
            for (const std::string& one : dealt(line)) plan.push_back(readPicture(folder, one));
    });
}

/// "<number> <recipe>". Names that are no plain numbers belong to puppets alone.
void eachNumbered(const std::string& file, const std::function<void(int, const std::string&)>& add)
{
    if (!std::filesystem::exists(file)) return;
    eachLine(file, [&](const std::string& line) {
        const std::size_t blank = line.find(' ');
        if (line.find_first_not_of("0123456789") == blank) add(std::stoi(line), line.substr(std::min(blank, line.size() - 1) + 1));
    });
}

}  // namespace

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

std::vector<Picture> planPictures(const std::string& res)
{
    std::vector<Picture> plan = kitPictures(res + "/layouts");
    for (const auto& entry : std::filesystem::directory_iterator(res + "/art/pictures")) addList(plan, entry.path());
    const std::string images = "res/publish/images/";
    eachNumbered(res + "/art/heroes.txt", [&](int n, const std::string& recipe) {
        plan.push_back({.file = images + "hero/big/" + std::to_string(n) + ".png", .recipe = "figure " + recipe, .w = 512, .h = 560});
        plan.push_back({.file = images + "hero/small/" + std::to_string(n) + ".jpg", .recipe = "bust " + recipe, .w = 92, .h = 92});
    });
    eachNumbered(res + "/art/items.txt", [&](int n, const std::string& recipe) {
        plan.push_back({.file = images + "item/small/" + std::to_string(n) + ".jpg", .recipe = "tile " + recipe, .w = 92, .h = 92});
        if (n >= 2000 && n < 4000)  // equipment and treasures are also shown large
            plan.push_back({.file = images + "item/big/" + std::to_string(n) + ".png", .recipe = "piece " + recipe, .w = 512, .h = 560});
    });
    std::map<std::string, int> seen;
    for (const Picture& picture : plan)
        if (seen[picture.file]++) throw std::runtime_error("two recipes for " + picture.file);
    return plan;
}

}  // namespace art
