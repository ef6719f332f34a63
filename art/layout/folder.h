// The folder of layouts as the tool sees it: with samples, for any row of a list and any screen.
#pragma once
#include <filesystem>

#include "stage/layout/kit.h"

namespace tool {

using namespace stage::layout;

Json readJson(const std::filesystem::path& file);

class Folder {
public:
    explicit Folder(const std::filesystem::path& folder);

    const Kit& kit() const { return kit_; }
    bool has(const std::string& name) const { return std::filesystem::exists(folder_ / (name + ".json")); }
    /// All layouts, by name.
    std::vector<std::string> names() const;

    /// A layout, worked out for a screen of this width, with the samples of this row.
    Widget open(const std::string& name, Problems& problems, int row = 0, double width = 960) const;

private:
    std::filesystem::path folder_;
    Kit kit_;
    mutable std::map<std::string, Json> files_;
};

}  // namespace tool
