#include "art/layout/folder.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

#include "art/layout/text.h"
#include "art/recipes.h"

namespace tool {

Json readJson(const std::filesystem::path& file)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error("cannot read " + file.string());
    return parse(std::string(std::istreambuf_iterator<char>(in), {}));
}

Folder::Folder(const std::filesystem::path& folder) : folder_(folder), kit_(readKit(readJson(folder / "kit.json")))
{
    const art::People people(folder / "../art/heroes.txt");
    for (auto& [name, picture] : kit_.pictures) people.invite(picture.draw);
}

std::vector<std::string> Folder::names() const
{
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(folder_))
        if (file.path().extension() == ".json" && file.path().stem() != "kit") names.push_back(file.path().stem());
    std::sort(names.begin(), names.end());
    return names;
}

Widget Folder::open(const std::string& name, Problems& problems, int row, double width) const
{
    auto file = files_.find(name);
    if (file == files_.end()) file = files_.emplace(name, readJson(folder_ / (name + ".json"))).first;
    Widget root = readLayout(kit_, file->second, problems, row);
    root.w = root.w.value_or(width), root.h = root.h.value_or(640);
    resolve(kit_, textWidth, root, problems, {.width = width});
    return root;
}

}  // namespace tool
