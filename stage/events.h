// Named events of the layer: news that crosses modules which do not know each other.
#pragma once
#include <any>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/counted.h"
#include "stage/lifetime.h"

namespace stage {

class NamedEvents {
public:
    using Handle = int;
    using Listener = std::function<void(const std::any& payload)>;

    /// Lower priorities first, equal ones in the order of binding.
    Handle listen(std::string name, Listener listener, Owner owner = {}, int priority = 0);
    void remove(Handle handle);
    void removeAll(std::string_view name);

    /// All its listeners have run when this returns. Those that come meanwhile wait for the next one.
    void send(std::string_view name, const std::any& payload = {});

private:
    struct Entry {
        Handle handle;
        std::string name;
        int priority;
        Listener listener;
        Owner owner;
        bool removed;
        [[no_unique_address]] Counted<Listener> counted{};
    };
    template <class Test> void drop(Test test);
    void dropGone();
    std::vector<std::shared_ptr<Entry>> entries_;
    Handle last_ = 0;
};

}  // namespace stage
