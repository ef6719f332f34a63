#include "stage/files/disk.h"

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>
#ifdef _WIN32
#include <io.h>
#else
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#endif

namespace stage {
namespace {

std::atomic<void (*)(const std::string&)> watcher = nullptr;

bool reachesDisk(std::FILE* file)
{
#ifdef _WIN32
    return _commit(_fileno(file)) == 0;
#else
    return fsync(fileno(file)) == 0;
#endif
}

bool replaceFile(const std::string& place, std::string_view bytes, bool wait)
{
    std::error_code failed;
    if (auto folder = std::filesystem::path(place).parent_path(); !folder.empty()) std::filesystem::create_directories(folder, failed);
    const std::string fresh = place + ".new";
    std::FILE* file = std::fopen(fresh.c_str(), "wb");
    if (!file) return false;
    bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() && std::fflush(file) == 0 && (!wait || reachesDisk(file));
    written &= std::fclose(file) == 0;
    if (written) std::filesystem::rename(fresh, place, failed);
    if (written && !failed) return true;
    std::filesystem::remove(fresh, failed);
    return false;
}

}  // namespace

void watchReads(void (*heard)(const std::string& place)) { watcher = heard; }

std::string readStart(const std::string& place, std::size_t count)
{
    if (const auto heard = watcher.load()) heard(place);
    std::string start(count, 0);
    std::ifstream file(place, std::ios::binary);
    file.read(start.data(), std::streamsize(count));
    start.resize(std::size_t(file.gcount()));
    return start;
}

std::optional<std::string> readFile(const std::string& place)
{
    if (const auto heard = watcher.load()) heard(place);
    std::error_code isNone;
    if (!std::filesystem::is_regular_file(place, isNone)) return {};
    std::ifstream file(place, std::ios::binary);
    std::ostringstream content;
    if (file.peek() != std::ifstream::traits_type::eof()) content << file.rdbuf();
    if (file.bad()) return {};
    return std::move(content).str();
}

bool writeFile(const std::string& place, std::string_view bytes) { return replaceFile(place, bytes, true); }
bool writeFileSoon(const std::string& place, std::string_view bytes) { return replaceFile(place, bytes, false); }

#ifdef _WIN32
FolderLock::FolderLock(const std::string&) {}  // there it cannot be opened
FolderLock::~FolderLock() = default;
#else
FolderLock::FolderLock(const std::string& folder) : folder_(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC))
{
    if (folder_ >= 0) ::flock(folder_, LOCK_EX);
}
FolderLock::~FolderLock()
{
    if (folder_ >= 0) ::close(folder_);
}
#endif

std::string withEnding(const std::string& path, const char* ending) { return std::filesystem::path(path).replace_extension(ending).string(); }

bool staysInside(std::string_view path)
{
    if (path.empty() || path.find_first_of(std::string_view("\\:\0", 3)) != path.npos) return false;
    while (true) {
        const auto slash = path.find('/');
        const std::string_view name = path.substr(0, slash);
        if (name.empty() || name == "." || name == "..") return false;
        if (slash == path.npos) return true;
        path.remove_prefix(slash + 1);
    }
}

}  // namespace stage
