#include "stage/files/preferences.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <utility>

#include "stage/files/disk.h"
#include "stage/log.h"

namespace stage {

Preferences::Preferences(std::string place) : place_(std::move(place))
{
    if (auto stored = read()) values_ = std::move(*stored);
}

Preferences::~Preferences() { flush(); }

std::optional<Json> Preferences::read() const
{
    const auto text = readFile(place_);
    if (!text) return {};
    auto stored = parseJson(*text);
    if (stored && stored->is_object()) return stored;
    log("preferences: damaged file, starting afresh");
    return {};
}

bool Preferences::getFlag(std::string_view key, bool standard) const
{
    const auto found = values_.find(key);
    return found != values_.end() && found->is_boolean() ? found->get<bool>() : standard;
}

int Preferences::getNumber(std::string_view key, int standard) const
{
    const auto found = values_.find(key);
    return found != values_.end() && found->is_number_integer() ? found->get<int>() : standard;
}

std::string Preferences::getText(std::string_view key, std::string_view standard) const
{
    const auto found = values_.find(key);
    return found != values_.end() && found->is_string() ? found->get<std::string>() : std::string(standard);
}

void Preferences::set(std::string_view key, Json value)
{
    values_[std::string(key)] = std::move(value);
    changed_.emplace(key);
}

void Preferences::remove(std::string_view key)
{
    values_.erase(std::string(key));
    changed_.emplace(key);
}

bool Preferences::flush()
{
    if (changed_.empty()) return true;
    const FolderLock lock(std::filesystem::path(place_).parent_path().string());
    const std::optional<Json> stored = read();  // another game may have written meanwhile
    Json all = stored.value_or(values_);
    for (const std::string& key : changed_) {
        if (const auto value = values_.find(key); value != values_.end()) all[key] = *value;
        else all.erase(key);
    }
    if ((!stored || *stored != all) && !writeFile(place_, writeJson(all))) {
        log("preferences: could not be written");
        return false;
    }
    changed_.clear();
    return true;
}

}  // namespace stage
