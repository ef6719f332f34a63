// The process-wide managers: made on first use, and cleared together by a test that wants a fresh client.
#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

class Singletons {
public:
    /// Ends all of them, the last made first.
    static void clear()
    {
        while (!ends().empty()) {
            const auto end = std::move(ends().back());
            ends().pop_back();
            end();
        }
    }

private:
    template <class T> friend class Singleton;
    static std::vector<std::function<void()>>& ends()
    {
        static std::vector<std::function<void()>> all;
        return all;
    }
};

/// `class PlayerManager : public Singleton<PlayerManager>` gives it its getInstance().
template <class T> class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    static T& getInstance()
    {
        if (!instance()) {
            instance() = std::make_unique<T>();
            Singletons::ends().push_back([] { reset(); });
        }
        return *instance();
    }
    static bool exists() { return instance() != nullptr; }
    /// The next call makes a new one.
    static void reset() { std::exchange(instance(), nullptr).reset(); }

protected:
    Singleton() = default;

private:
    static std::unique_ptr<T>& instance()
    {
        static std::unique_ptr<T> one;
        return one;
    }
};
