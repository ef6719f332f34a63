#include "stage/draw/picture_loader.h"

#include <algorithm>
#include <system_error>
#include <utility>

#include "stage/files/disk.h"

namespace stage {

PictureLoader::PictureLoader()
{
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1;
    for (unsigned i = 0; i < count; ++i) {
        try {
            threads_.emplace_back([this] { work(); });
        } catch (const std::system_error&) {
            if (threads_.empty()) throw;  // a single one does it, too, only slower
        }
    }
}

PictureLoader::~PictureLoader()
{
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    changed_.notify_all();
    for (std::thread& thread : threads_) thread.join();
}

void PictureLoader::load(const std::string& place)
{
    const std::lock_guard lock(mutex_);
    if (!underWay_.insert(place).second) return;
    waiting_.push_back(place);
    changed_.notify_all();
}

std::optional<PictureLoader::Loaded> PictureLoader::next(bool wait)
{
    std::unique_lock lock(mutex_);
    if (wait) changed_.wait(lock, [&] { return !loaded_.empty() || underWay_.empty(); });
    if (loaded_.empty()) return {};
    Loaded first = std::move(loaded_.front());
    loaded_.pop_front();
    underWay_.erase(first.place);
    return first;
}

std::optional<Pixels> PictureLoader::take(const std::string& place)
{
    std::unique_lock lock(mutex_);
    if (!underWay_.contains(place)) return {};
    if (std::erase(waiting_, place) > 0) {
        underWay_.erase(place);
        return {};
    }
    auto found = loaded_.end();
    changed_.wait(lock, [&] { return (found = std::ranges::find(loaded_, place, &Loaded::place)) != loaded_.end(); });
    Pixels pixels = std::move(found->pixels);
    loaded_.erase(found);
    underWay_.erase(place);
    return pixels;
}

void PictureLoader::work()
{
    std::unique_lock lock(mutex_);
    while (changed_.wait(lock, [&] { return ending_ || !waiting_.empty(); }), !ending_) {
        const std::string place = std::move(waiting_.front());
        waiting_.pop_front();
        lock.unlock();
        Pixels pixels = decode(readFile(place).value_or(""));
        lock.lock();
        loaded_.push_back({place, std::move(pixels)});
        changed_.notify_all();
    }
}

}  // namespace stage
