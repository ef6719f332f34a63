#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "protocol/frame.h"

namespace server {

/// Somebody's line to the gateway. Nothing is closed at once: that happens in the gateway's own step.
class Line {
public:
    explicit Line(int handle);
    ~Line();
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    void send(protocol::FrameKind kind, std::string_view body);
    /// Closes once everything has been sent.
    void close() { closing_ = true; }
    void leave(const std::string& reason);

private:
    friend class Gateway;
    using Clock = std::chrono::steady_clock;

    bool receive();  // false when the other end is gone
    bool flush();    // the same
    bool finished() const;
    bool wantsToSend() const { return sent_ < toSend_.size(); }

    const int handle_;
    protocol::FrameReader reader_;
    std::string toSend_;
    std::size_t sent_ = 0;
    Clock::time_point lastHeard_ = Clock::now(), lastSent_ = Clock::now();
    bool closing_ = false;
};
using LinePtr = std::shared_ptr<Line>;

/// The lines of all clients. One thread steps it, and hears of everything from there.
class Gateway {
public:
    struct Events {
        std::function<void(const LinePtr&, const protocol::Frame&)> frame;
        std::function<void(const LinePtr&)> gone;
        std::function<void(const std::string& line)> log;
    };

    Gateway(const std::string& address, int port, Events events);
    ~Gateway();
    Gateway(const Gateway&) = delete;
    Gateway& operator=(const Gateway&) = delete;

    int port() const { return port_; }
    /// Waits for news so long at most, and deals with what there is.
    void step(std::chrono::milliseconds wait = {});

private:
    void accept();
    void serve(const LinePtr& line, bool readable);

    Events events_;
    int handle_ = -1;
    int port_ = 0;
    std::vector<LinePtr> lines_;
};

}  // namespace server
