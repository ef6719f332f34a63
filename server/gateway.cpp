#include "server/gateway.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <netinet/tcp.h>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace server {

using namespace protocol;

namespace {

constexpr std::size_t mostUnsent = 32 << 20;  // a client that reads so slowly is given up

}  // namespace

Line::Line(int handle) : handle_(handle) {}

Line::~Line() { ::close(handle_); }

void Line::send(FrameKind kind, std::string_view body)
{
    if (closing_) return;
    toSend_ += frameBytes(kind, body);
    lastSent_ = Clock::now();
}

void Line::leave(const std::string& reason)
{
    send(FrameKind::leave, reason);
    close();
}

bool Line::receive()
{
    char bytes[64 * 1024];
    auto count = ::recv(handle_, bytes, sizeof bytes, 0);
    if (count <= 0) return count < 0 && (errno == EAGAIN || errno == EINTR);
    if (closing_) return true;  // nobody hears it any more
    lastHeard_ = Clock::now();
    reader_.add({bytes, static_cast<std::size_t>(count)});
    return true;
}

bool Line::flush()
{
    while (wantsToSend()) {
        auto count = ::send(handle_, toSend_.data() + sent_, toSend_.size() - sent_, MSG_NOSIGNAL);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return errno == EAGAIN && toSend_.size() - sent_ < mostUnsent;
        sent_ += static_cast<std::size_t>(count);
    }
    toSend_.clear();
    sent_ = 0;
    return true;
}

bool Line::finished() const
{
    bool silent = Clock::now() - lastHeard_ > std::chrono::seconds(closedAfterSeconds);
    return closing_ && (!wantsToSend() || silent);
}

Gateway::Gateway(const std::string& address, int port, Events events) : events_(std::move(events))
{
    sockaddr_in name{};
    name.sin_family = AF_INET;
    name.sin_port = htons(static_cast<std::uint16_t>(port));
    handle_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    int yes = 1;
    ::setsockopt(handle_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    socklen_t size = sizeof name;
    bool open = ::inet_pton(AF_INET, address.c_str(), &name.sin_addr) == 1 && ::bind(handle_, reinterpret_cast<sockaddr*>(&name), size) == 0 &&
        ::listen(handle_, SOMAXCONN) == 0 && ::getsockname(handle_, reinterpret_cast<sockaddr*>(&name), &size) == 0;
    if (!open) {
        ::close(handle_);
        throw std::runtime_error("cannot listen at " + address + ":" + std::to_string(port) + ": " + std::strerror(errno));
    }
    port_ = ntohs(name.sin_port);
}

Gateway::~Gateway() { ::close(handle_); }

void Gateway::step(std::chrono::milliseconds wait)
{
    std::vector<pollfd> watched = {{handle_, POLLIN, 0}};
    for (const LinePtr& line : lines_) watched.push_back({line->handle_, static_cast<short>(POLLIN | (line->wantsToSend() ? POLLOUT : 0)), 0});
    ::poll(watched.data(), watched.size(), static_cast<int>(wait.count()));

    const std::vector<LinePtr> lines = lines_;
    for (std::size_t place = 0; place < lines.size(); ++place) serve(lines[place], watched[place + 1].revents & (POLLIN | POLLHUP | POLLERR));
    if (watched[0].revents) accept();

    // Only now, as one client's message can cause news for others.
    for (const LinePtr& line : std::vector(lines_)) {
        if (line->flush() && !line->finished()) continue;
        std::erase(lines_, line);
        events_.gone(line);
    }
}

void Gateway::accept()
{
    for (int handle; (handle = ::accept4(handle_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) {
        int yes = 1;
        ::setsockopt(handle, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
        lines_.push_back(std::make_shared<Line>(handle));
    }
}

void Gateway::serve(const LinePtr& line, bool readable)
{
    if (readable && !line->receive()) line->close();
    while (!line->closing_) {
        auto frame = line->reader_.next();
        if (!frame) break;
        events_.frame(line, *frame);
    }
    if (line->reader_.broken() && !line->closing_) {
        events_.log("a client sent what is no frame; its line is closed");
        line->close();
    }
    auto now = Line::Clock::now();
    if (now - line->lastHeard_ > std::chrono::seconds(closedAfterSeconds)) line->close();
    if (now - line->lastSent_ > std::chrono::seconds(aliveAfterSeconds)) line->send(FrameKind::gatewayAlive, "");
}

}  // namespace server
