#include "stage/files/files.h"

#include <array>
#include <nlohmann/json.hpp>
#include <utility>

namespace stage {
namespace {

constexpr std::array<const char*, 4> searchOrder{"src/", "res/", "res/publish/", ""};

}  // namespace

Files::Files(std::vector<std::string> shippedRoots, std::string writableFolder)
    : roots_(std::move(shippedRoots)), writableFolder_(std::move(writableFolder))
{
}

const std::string& Files::place(std::string_view path)
{
    auto [entry, isNew] = found_.try_emplace(std::string(path));
    if (isNew) entry->second = search(entry->first);
    return entry->second;
}

std::string Files::search(const std::string& path)
{
    if (!staysInside(path)) return {};
    for (const char* folder : searchOrder)
        if (auto download = downloads_.find(folder + path); download != downloads_.end()) return download->second;
    return searchShipped(path);
}

std::string Files::searchShipped(const std::string& path)
{
    for (const char* folder : searchOrder)
        for (const std::string& root : roots_)
            if (index_.hasFile(root, folder + path)) return root + "/" + folder + path;
    return {};
}

std::optional<std::string> Files::read(std::string_view path)
{
    const std::string& found = place(path);
    if (found.empty()) return {};
    return readFile(found);
}

std::optional<Json> Files::readJson(std::string_view path)
{
    const auto text = read(path);
    if (!text) return {};
    return parseJson(*text);
}

std::optional<std::string> Files::readShipped(std::string_view path)
{
    const std::string place = searchShipped(std::string(path));
    if (place.empty()) return {};
    return readFile(place);
}

void Files::useDownloads(Downloads downloads)
{
    downloads_ = std::move(downloads);
    found_.clear();
    index_.forget();
    ++changes_;
}

std::optional<std::string> Files::readSaved(std::string_view name) const
{
    if (!staysInside(name)) return {};
    return readFile(savedPlace(name));
}

bool Files::save(std::string_view name, std::string_view bytes) const { return staysInside(name) && writeFile(savedPlace(name), bytes); }

}  // namespace stage
