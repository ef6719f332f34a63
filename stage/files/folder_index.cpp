#include "stage/files/folder_index.h"

#include <filesystem>

namespace stage {

bool FolderIndex::hasFile(const std::string& root, std::string_view path)
{
    std::string folder = root;
    while (true) {
        const auto slash = path.find('/');
        const std::string name(path.substr(0, slash));
        const Names& names = namesIn(folder);
        const auto found = names.find(name);
        if (found == names.end()) return false;
        const bool isFolder = found->second;
        if (slash == path.npos) return !isFolder;
        if (!isFolder) return false;
        folder += "/" + name;
        path.remove_prefix(slash + 1);
    }
}

const FolderIndex::Names& FolderIndex::namesIn(const std::string& folder)
{
    auto [entry, isNew] = folders_.try_emplace(folder);
    std::error_code unreadable;
    if (isNew)
        for (const auto& item : std::filesystem::directory_iterator(folder, unreadable))
            entry->second.emplace(item.path().filename().string(), item.is_directory(unreadable));
    return entry->second;
}

}  // namespace stage
