// Reads and decodes pictures on threads of their own.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <thread>
#include <vector>

#include "stage/draw/pixels.h"

namespace stage {

class PictureLoader {
public:
    struct Loaded {
        std::string place;
        Pixels pixels;
    };

    PictureLoader();
    ~PictureLoader();
    void load(const std::string& place);  // once, however often it is asked for
    /// Each once, until none is left; with `wait` also those that are still under way.
    std::optional<Loaded> next(bool wait);
    /// For whoever needs it now: waits for the thread that is at it. Nothing if none has begun.
    std::optional<Pixels> take(const std::string& place);

private:
    void work();

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<std::string> waiting_;
    std::set<std::string> underWay_;
    std::deque<Loaded> loaded_;
    bool ending_ = false;
    std::vector<std::thread> threads_;
};

}  // namespace stage
