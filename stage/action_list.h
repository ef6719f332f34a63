// The actions under way, of all nodes.
#pragma once
#include <memory>
#include <vector>

#include "stage/action.h"
#include "stage/lifetime.h"

namespace stage {

class ActionList {
public:
    /// The action waits while its node is off the stage, and its time counts from the next frame.
    void run(Node& node, const Action& action);
    void stop(const Node& node);
    bool acting(const Node& node) const;

    void beginFrame(long frame) { frame_ = frame; }
    void step(double seconds);

private:
    struct Entry {
        Node* node;
        Owner owner;
        std::unique_ptr<RunningAction> action;
        long born;
        bool stopped = false;
    };
    std::vector<std::shared_ptr<Entry>> entries_;
    long frame_ = 0;
};

}  // namespace stage
