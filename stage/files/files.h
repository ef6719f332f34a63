// Where the client's files are: shipped content, downloaded content, and what the client itself saves.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/files/disk.h"
#include "stage/files/folder_index.h"
#include "stage/files/json.h"

namespace stage {

/// Main thread only. A place that `find` gave may be read from any thread (`readFile`).
class Files {
public:
    /// Every shipped root is laid out like the installed app, with "res/" and "res/publish/" in it. Nothing is written but below `writableFolder`.
    Files(std::vector<std::string> shippedRoots, std::string writableFolder);

    /// The place on the disk; empty for a file that does not exist. "res/publish/X", "publish/X" and "X" name the same file.
    std::string find(std::string_view path) { return place(path); }
    bool exists(std::string_view path) { return !place(path).empty(); }
    std::optional<std::string> read(std::string_view path);
    std::optional<Json> readJson(std::string_view path);

    /// As the app brought it, whatever was downloaded since: settings of the build, and what updates are measured by.
    std::optional<std::string> readShipped(std::string_view path);

    /// Files that an update brought, by their path in the app, with their place on the disk. They go before shipped ones.
    using Downloads = std::unordered_map<std::string, std::string>;
    void useDownloads(Downloads downloads);
    int changes() const { return changes_; }  // how often files have come; what remembers missing ones looks again then

    /// The client's own files, by a name in the writable folder.
    std::optional<std::string> readSaved(std::string_view name) const;
    bool save(std::string_view name, std::string_view bytes) const;
    std::string savedPlace(std::string_view name) const { return writableFolder_ + "/" + std::string(name); }

private:
    const std::string& place(std::string_view path);
    std::string search(const std::string& path);
    std::string searchShipped(const std::string& path);

    std::vector<std::string> roots_;
    std::string writableFolder_;
    Downloads downloads_;
    FolderIndex index_;
    std::unordered_map<std::string, std::string> found_;
    int changes_ = 0;
};

}  // namespace stage
