#include "stage/net/game_socket.h"

#include <nlohmann/json.hpp>

#include "stage/files/json.h"
#include "stage/log.h"
#include "stage/net/line.h"

namespace stage {
namespace {

/// The client cuts its address at the first colon, so that of an IPv6 line cannot be given.
std::string asIpv4(std::string address)
{
    constexpr std::string_view mapped = "::ffff:";
    if (address.starts_with(mapped)) address.erase(0, mapped.size());
    const auto port = address.rfind(':');
    return address.find(':') == port ? address : "0.0.0.0" + address.substr(port);
}

std::vector<GatewayService> servicesIn(const std::string& text)
{
    std::vector<GatewayService> services;
    const auto list = parseJson(text);
    if (list && list->is_array())
        for (const Json& entry : *list)
            if (entry.is_object() && entry.contains("id") && entry["id"].is_number_integer()) services.push_back({entry["id"].get<int>()});
    return services;
}

}  // namespace

GameSocket::GameSocket(GameSocketTimes times) : times_(times) {}

GameSocket::~GameSocket() = default;

void GameSocket::setHandler(GameSocketCode code, Handler handler)
{
    if (handler) handlers_[code] = std::make_shared<const Handler>(std::move(handler));
    else handlers_.erase(code);
}

void GameSocket::connect(const std::string& host, int port)
{
    close();
    info_ = {host, {}, {}};
    line_ = std::make_shared<Line>(host, port, long(times_.connecting.count()));
}

void GameSocket::queryServices(std::string_view text) { post(FrameKind::queryServices, text); }
void GameSocket::selectService(int id) { post(FrameKind::selectService, std::to_string(id)); }
void GameSocket::send(std::string_view message) { post(FrameKind::message, message); }

void GameSocket::close()
{
    line_.reset();
    open_ = false;
    received_ = {};
    toSend_.clear();
}

void GameSocket::reset()
{
    close();
    handlers_.clear();
}

void GameSocket::post(FrameKind kind, std::string_view body)
{
    if (!open_) return;
    appendFrame(toSend_, kind, body);
    lastSent_ = Clock::now();
    flush();
}

void GameSocket::flush() { line_->send(toSend_); }

void GameSocket::poll()
{
    // Any handler may close, or begin a new connection: then this one is over.
    const std::shared_ptr<Line> line = line_;
    if (!line || line->advance() == Line::State::connecting) return;
    if (!open_ && line->advance() == Line::State::open) opened();

    while (line_ == line) {
        line->receive(received_.bytes, frameHead + longestFrame);
        const auto frame = received_.next();
        if (!frame) break;
        lastHeard_ = Clock::now();
        handle(*frame);
    }
    if (line_ != line) return;

    const auto now = Clock::now();
    if (open_ && now - lastSent_ >= times_.untilAlive) post(FrameKind::alive);
    flush();
    if (line->advance() == Line::State::open && !received_.broken() && now - lastHeard_ < times_.untilLost) return;
    close();
    report({GameSocketCode::close});
}

void GameSocket::opened()
{
    open_ = true;
    lastSent_ = lastHeard_ = Clock::now();
    info_.gatewayAddress = line_->otherAddress();
    info_.ownAddress = asIpv4(line_->ownAddress());
    report({GameSocketCode::open});
}

void GameSocket::handle(const Frame& frame)
{
    if (frame.kind == FrameKind::gatewayMessage) report({GameSocketCode::message, frame.body});
    if (frame.kind == FrameKind::services) report({GameSocketCode::services, {}, servicesIn(frame.body)});
    if (frame.kind == FrameKind::leave) report({GameSocketCode::leave, frame.body});
}

void GameSocket::report(const GameSocketEvent& event)
{
    const auto found = handlers_.find(event.code);
    if (found == handlers_.end()) return;
    const auto handler = found->second;  // it may be replaced while it runs
    guard(*handler, event);
}

}  // namespace stage
