// What the folders hold, read from the disk once: asking for a file must cost nothing.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

namespace stage {

class FolderIndex {
public:
    /// Names are compared exactly on every platform. "..", "." and absolute paths are in no folder's list, so they are never found.
    bool hasFile(const std::string& root, std::string_view path);
    void forget() { folders_.clear(); }

private:
    using Names = std::unordered_map<std::string, bool>;  // name, whether it is a folder
    const Names& namesIn(const std::string& folder);

    std::unordered_map<std::string, Names> folders_;
};

}  // namespace stage
