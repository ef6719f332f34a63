/*
 * Moves frames between clients and the game on one thread, without ever blocking on a single line.
 * Waits on sockets merely set flags; reading, handling and writing happen in `step`, in that
 * order. Sending only queues bytes, and closing only marks the line, which goes once its queue is
 * empty, its end is gone or it has been silent too long.
 */
#include "server/gateway.h"

#include <algorithm>
#include <array>
#include <boost/asio/buffer.hpp>
#include <stdexcept>

namespace server {

using namespace protocol;
using boost::asio::ip::tcp;
using boost::system::error_code;

namespace {

// In bytes: 33554432. It counts only when the socket takes no more, so a large queue that is
// moving is no reason to give up.
constexpr std::size_t mostUnsent = 32 << 20;  // a client that reads so slowly is given up
constexpr auto restAfterTooMany = std::chrono::seconds(1);

/// Nothing to read, or no room to write: not now.
bool later(const error_code& error) { return error == boost::asio::error::would_block || error == boost::asio::error::interrupted; }

}  // namespace

Line::Line(tcp::socket socket) : socket_(std::move(socket))
{
    error_code ignored;  // it may be gone already, which the first look will tell
    // Without this, one slow client would hold up all the others, as one thread serves them.
    socket_.non_blocking(true, ignored);
    // Small frames go at once instead of being held back to be joined with later ones.
    socket_.set_option(tcp::no_delay(true), ignored);
}

void Line::send(FrameKind kind, std::string_view body)
{
    // Nothing may follow the last frame of a closing line. `leave` therefore has to send its
    // reason before it closes.
    if (closing_) return;
    unsent_ += toSend_.emplace_back(frameBytes(kind, body)).size();
    lastSent_ = Clock::now();
}

void Line::leave(const std::string& reason)
{
    send(FrameKind::leave, reason);
    close();
}

bool Line::receive()
{
    std::array<char, 64 * 1024> bytes;
    error_code error;
    // One read in each step, of 64 KiB at most; what remains makes the next wait ready at once. An
    // orderly end of the connection comes as an error too, and so gives false.
    const std::size_t count = socket_.read_some(boost::asio::buffer(bytes), error);
    if (error) return later(error);
    // The time last heard stays as it was, so a client that goes on sending but reads nothing
    // can't keep a closing line open.
    if (closing_) return true;  // nobody hears it any more
    lastHeard_ = Clock::now();
    reader_.add({bytes.data(), count});
    return true;
}

bool Line::flush()
{
    while (unsent_ > 0) {
        std::vector<boost::asio::const_buffer> frames;
        // Up to 32 frames go in one write; the first starts behind what has already gone.
        for (std::size_t place = 0; place < std::min<std::size_t>(toSend_.size(), 32); ++place)
            frames.push_back(boost::asio::buffer(toSend_[place]) + (place == 0 ? sent_ : 0));
        error_code error;
        const std::size_t count = socket_.write_some(frames, error);
        if (error) return later(error) && unsent_ < mostUnsent;
        unsent_ -= count;
        // With frames of 10, 20 and 30 bytes and 4 already sent, a write of 30 makes `sent_` 34,
        // then 24, then 4: two frames go, and the third has 4 bytes behind it. The size is
        // subtracted before the frame is popped.
        for (sent_ += count; !toSend_.empty() && sent_ >= toSend_.front().size(); toSend_.pop_front()) sent_ -= toSend_.front().size();
    }
    return true;
}

bool Line::finished() const
{
    const bool silent = Clock::now() - lastHeard_ > std::chrono::seconds(closedAfterSeconds);
    return closing_ && (unsent_ == 0 || silent);
}

Gateway::Gateway(const std::string& address, int port, Events events) : events_(std::move(events)), acceptor_(news_)
{
    try {
        const tcp::endpoint place(boost::asio::ip::make_address(address), static_cast<std::uint16_t>(port));
        acceptor_.open(place.protocol());
        // Lets a restarted server listen again while connections of the former run still linger.
        acceptor_.set_option(tcp::acceptor::reuse_address(true));
        acceptor_.bind(place);
        acceptor_.listen();
    } catch (const std::exception& error) {
        throw std::runtime_error("cannot listen at " + address + ":" + std::to_string(port) + ": " + error.what());
    }
}

void Gateway::step(std::chrono::milliseconds wait)
{
    accept();
    for (const LinePtr& line : lines_) watch(line);
    // Sleeps until one thing happens or the time is over; `poll` then runs whatever else is ready.
    if (wait.count() > 0) news_.run_one_for(wait);
    news_.poll();

    for (const LinePtr& line : std::vector(lines_)) serve(line);
    // Only now, as one client's message can cause news for others.
    for (const LinePtr& line : std::vector(lines_)) {
        // Flushing comes first, as `finished` looks at what is still unsent. The loop runs over a
        // copy because lines are erased in it.
        if (line->flush() && !line->finished()) continue;
        std::erase(lines_, line);
        events_.gone(line);
        error_code ignored;
        line->socket_.close(ignored);  // others may hold the line itself
    }
}

/// With no files left for more lines it rests: those who wait would call it again and again.
void Gateway::accept()
{
    if (accepting_ || Line::Clock::now() < acceptsFrom_) return;
    accepting_ = true;
    acceptor_.async_accept([this](const error_code& error, tcp::socket socket) {
        accepting_ = false;
        if (error) acceptsFrom_ = Line::Clock::now() + restAfterTooMany;
        else lines_.push_back(std::make_shared<Line>(std::move(socket)));
        // Asks again at once, so several who wait can come in during one step. After an error the
        // rest has begun, and a later step asks.
        accept();
    });
}

void Gateway::watch(const LinePtr& line)
{
    // The flags allow one wait of each kind at a time. The handler holds the line, which may be
    // dropped before it runs. An error also counts as readable: the read will tell.
    if (!std::exchange(line->watched_, true))
        line->socket_.async_wait(tcp::socket::wait_read, [line](const error_code&) { line->watched_ = false, line->readable_ = true; });
    // Only while something is unsent, as an idle socket nearly always has room and would wake the
    // loop for nothing.
    if (line->unsent_ > 0 && !std::exchange(line->awaitsRoom_, true))
        line->socket_.async_wait(tcp::socket::wait_write, [line](const error_code&) { line->awaitsRoom_ = false; });
}

void Gateway::serve(const LinePtr& line)
{
    if (std::exchange(line->readable_, false) && !line->receive()) line->close();
    // A frame's handler may close the line; the frames behind it are then left alone.
    while (!line->closing_) {
        const auto frame = line->reader_.next();
        if (!frame) break;
        events_.frame(line, *frame);
    }
    if (line->reader_.broken() && !line->closing_) {
        events_.log("a client sent what is no frame; its line is closed");
        line->close();
    }
    const auto now = Line::Clock::now();
    if (now - line->lastHeard_ > std::chrono::seconds(closedAfterSeconds)) line->close();
    // Any frame sent puts this off, so only a quiet line gets it.
    if (now - line->lastSent_ > std::chrono::seconds(aliveAfterSeconds)) line->send(FrameKind::gatewayAlive, "");
}

}  // namespace server
