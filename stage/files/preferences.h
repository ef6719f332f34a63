// Small settings by key that survive the app.
#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "stage/files/json.h"

namespace stage {

class Preferences {
public:
    /// A missing or damaged file is an empty store.
    explicit Preferences(std::string place);
    ~Preferences();
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;

    /// The default stands for a missing value and for one of another kind.
    bool getFlag(std::string_view key, bool standard = false) const;
    int getNumber(std::string_view key, int standard = 0) const;
    std::string getText(std::string_view key, std::string_view standard = "") const;

    void setFlag(std::string_view key, bool value) { set(key, value); }
    void setNumber(std::string_view key, int value) { set(key, value); }
    void setText(std::string_view key, std::string_view value) { set(key, value); }
    void remove(std::string_view key);

    /// The values are on the disk when this returns true.
    bool flush();

private:
    std::optional<Json> read() const;
    void set(std::string_view key, Json value);

    std::string place_;
    Json values_ = Json::object();
    std::set<std::string> changed_;  // keys, also where the value is the same: another game may have changed it on the disk
};

}  // namespace stage
