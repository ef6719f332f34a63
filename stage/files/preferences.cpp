#include "stage/files/preferences.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "stage/files/disk.h"
#include "stage/log.h"

namespace stage {

Preferences::Preferences(std::string place) : place_(std::move(place))
{
    const auto text = readFile(place_);
    if (!text) return;
    if (auto stored = parseJson(*text); stored && stored->is_object()) values_ = std::move(*stored);
    else log("preferences: damaged file, starting afresh");
}

Preferences::~Preferences() { flush(); }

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
    Json& slot = values_[std::string(key)];
    if (slot == value && slot.type() == value.type()) return;
    slot = std::move(value);
    changed_ = true;
}

void Preferences::remove(std::string_view key) { changed_ |= values_.erase(std::string(key)) > 0; }

bool Preferences::flush()
{
    if (!changed_) return true;
    if (!writeFile(place_, writeJson(values_))) {
        log("preferences: could not be written");
        return false;
    }
    changed_ = false;
    return true;
}

}  // namespace stage
