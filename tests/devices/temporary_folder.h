// A folder that a test may fill; it is gone with the test.
#pragma once
#include <atomic>
#include <filesystem>
#include <string>
#include <unistd.h>

// Each instance gets its own folder: the process number keeps parallel test programs apart, the
// counter keeps instances within one program apart. It cannot be copied, since the first copy to
// go would delete the folder under the other.
struct TemporaryFolder {
    TemporaryFolder()
    {
        static std::atomic<int> count = 0;
        path = (std::filesystem::temp_directory_path() / ("client-test-" + std::to_string(getpid()) + "-" + std::to_string(++count))).string();
        std::filesystem::create_directories(path);
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    std::string operator/(const std::string& name) const { return path + "/" + name; }

    std::string path;
};
