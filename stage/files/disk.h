// Plain reading and writing on the disk, from any thread.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace stage {

std::optional<std::string> readFile(const std::string& place);
/// So many bytes at the most; none of a file that is not there.
std::string readStart(const std::string& place, std::size_t count);
/// Hears of each file that is read, on the thread that reads it; null for nobody. Tests see to it that nothing is read where it would halt the game.
void watchReads(void (*heard)(const std::string& place));

/// Writes a new file beside the old one, then renames it: a crash leaves either the old or the new content, never half of it.
bool writeFile(const std::string& place, std::string_view bytes);

/// The same without waiting for the disk, for what can be fetched again.
bool writeFileSoon(const std::string& place, std::string_view bytes);

/// Whoever else wants one of the same folder, in this program or another, waits until it has gone.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int folder_ = -1;  // a folder that cannot be opened keeps nobody waiting
};

/// "a/b.plist" with ".png" is "a/b.png".
std::string withEnding(const std::string& path, const char* ending);

/// Whether a relative path stays below the folder it starts from.
bool staysInside(std::string_view path);

}  // namespace stage
