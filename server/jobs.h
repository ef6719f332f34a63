/*
 * Runs jobs in forked processes and returns their results in the order in which they were begun. A
 * child sends what its job returns through a pipe as AMF3; end reads the pipe of the oldest child
 * not yet ended, then waits for its process. The children before ended_ have their results.
 */
#pragma once

#include <array>
#include <functional>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

#include "protocol/amf3.h"
#include "protocol/convert.h"

namespace server {

/// Each job has a process of its own, some at a time: what happens there happens nowhere else.
class Jobs {
public:
    explicit Jobs(std::size_t atOnce) : atOnce_(atOnce) {}

    void begin(const std::function<protocol::Value()>& job)
    {
        // With four at once, the fifth job waits for the first, even if another is done sooner.
        // atOnce must be at least 1, or there would be no child to wait for.
        if (children_.size() - ended_ == atOnce_) end();
        std::array<int, 2> ends{};
        if (pipe(ends.data()) != 0) throw std::runtime_error("no pipe");
        if (const pid_t child = fork()) {
            close(ends[1]);
            children_.push_back({child, ends[0], {}});
            return;
        }
        const std::string told = protocol::encodeAmf3(job());
        for (std::size_t sent = 0; sent < told.size();)
            sent += std::size_t(std::max<ssize_t>(0, ::write(ends[1], told.data() + sent, told.size() - sent)));
        // Leaves without the destructors and exit handlers copied from the parent.
        _exit(0);
    }
    template <class Result> std::vector<Result> all()
    {
        while (ended_ < children_.size()) end();
        std::vector<Result> results;
        for (const Child& child : children_) results.push_back(protocol::fromValue<Result>(child.result));
        return results;
    }

private:
    struct Child {
        pid_t process;
        int told;
        protocol::Value result;
    };

    void end()
    {
        Child& child = children_[ended_++];
        std::string told;
        std::array<char, 4096> part{};
        // Read before waiting: a child with a long result blocks on the full pipe until somebody
        // reads.
        for (ssize_t size = 0; (size = ::read(child.told, part.data(), part.size())) > 0;) told.append(part.data(), std::size_t(size));
        close(child.told);
        waitpid(child.process, nullptr, 0);
        auto result = protocol::decodeAmf3(told);
        if (!result) throw std::runtime_error("one of them has died");
        child.result = std::move(*result);
    }

    std::size_t atOnce_, ended_ = 0;
    std::vector<Child> children_;
};

}  // namespace server
