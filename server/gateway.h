#pragma once

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <chrono>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "protocol/frame.h"

namespace server {

/// Somebody's line to the gateway. Nothing is closed at once: that happens in the gateway's own step.
class Line {
public:
    explicit Line(boost::asio::ip::tcp::socket socket);
    Line(const Line&) = delete;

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

    boost::asio::ip::tcp::socket socket_;
    protocol::FrameReader reader_;
    std::deque<std::string> toSend_;  // each frame goes when it has been sent: who lags behind costs what waits for him
    std::size_t sent_ = 0;            // of the first one
    std::size_t unsent_ = 0;          // of all
    bool readable_ = false, watched_ = false;
    bool awaitsRoom_ = false;
    Clock::time_point lastHeard_ = Clock::now(), lastSent_ = Clock::now();
    bool closing_ = false;
};
using LinePtr = std::shared_ptr<Line>;

/// The lines of all clients, which end before it does. One thread steps it, and hears of everything from there.
class Gateway {
public:
    struct Events {
        std::function<void(const LinePtr&, const protocol::Frame&)> frame;
        std::function<void(const LinePtr&)> gone;
        std::function<void(const std::string& line)> log;
    };

    Gateway(const std::string& address, int port, Events events);

    int port() const { return acceptor_.local_endpoint().port(); }
    /// Waits for news so long at most, and deals with what there is.
    void step(std::chrono::milliseconds wait = {});

private:
    void accept();
    static void watch(const LinePtr& line);
    void serve(const LinePtr& line);

    Events events_;
    boost::asio::io_context news_;
    const boost::asio::executor_work_guard<boost::asio::io_context::executor_type> waits_{news_.get_executor()};  // also without lines
    boost::asio::ip::tcp::acceptor acceptor_;
    bool accepting_ = false;
    Line::Clock::time_point acceptsFrom_;
    std::vector<LinePtr> lines_;
};

}  // namespace server
