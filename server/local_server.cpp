#include "server/local_server.h"

#include "protocol/amf3.h"
#include "server/ready_made.h"

#include <nlohmann/json.hpp>

namespace server {

using protocol::FrameKind;

static Settings completed(Settings settings)
{
    if (!settings.log) settings.log = [](const std::string&) {};
    if (!settings.clock)
        settings.clock = [] {
            auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
            return std::int64_t{std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count()};
        };
    return settings;
}

LocalServer::LocalServer(Settings settings)
    : settings_(completed(std::move(settings))),
      store_(settings_.file),
      inbox_(store_),
      accounts_(store_),
      game_(settings_, accounts_, store_, inbox_),
      switches_(game_),
      gateway_(settings_.address, settings_.gatewayPort,
          {[this](const LinePtr& line, const protocol::Frame& frame) { hear(line, frame); },
              [this](const LinePtr& line) {
                  if (auto client = clients_.extract(line)) game_.gone(client.mapped());
              },
              settings_.log}),
      accountService_(settings_, accounts_, gateway_.port())
{
    forgetReadyMade(store_, accounts_);
    game_.load();
    step();
    game_.act("ready-made", [&] {
        for (const char* name : readyMadePlayers) makeReadyMade(game_, name, name);
    });
}

void LocalServer::step(std::chrono::milliseconds wait)
{
    std::int64_t now = settings_.clock();
    accounts_.setNow(now);
    game_.step(now);
    gateway_.step(wait);
}

std::string LocalServer::loginToken(const std::string& name, const std::string& likeness)
{
    if (!likeness.empty() && !game_.role(name, 1)) game_.act("ready-made", [&] { makeReadyMade(game_, name, likeness); });
    return accounts_.issueToken(name);
}

void LocalServer::hear(const LinePtr& line, const protocol::Frame& frame)
{
    switch (frame.kind) {
    case FrameKind::queryServices: return line->send(FrameKind::services, switches_.takeHidden() ? "[]" : services());
    case FrameKind::selectService: {
        // Whoever asks for a service that is not there gets no answer: the client closes the line by itself then.
        auto client = std::make_shared<Client>(game_);
        client->send = [line = std::weak_ptr(line)](const protocol::Value& message) {
            if (auto open = line.lock()) open->send(FrameKind::message, protocol::encodeAmf3(message));
        };
        client->leave = [line = std::weak_ptr(line)](const std::string& reason) {
            if (auto open = line.lock()) reason.empty() ? open->close() : open->leave(reason);
        };
        clients_.try_emplace(line, std::move(client));
        return;
    }
    case FrameKind::request: return hearRequest(line, frame.body);
    case FrameKind::clientAlive: return;
    default: settings_.log("a client sent a frame that only the gateway sends; its line is closed"); line->close();
    }
}

void LocalServer::hearRequest(const LinePtr& line, const std::string& message)
{
    auto client = clients_.find(line);
    if (client != clients_.end() && game_.receive(client->second, message)) return;
    settings_.log("a client sent a message that is no request; its line is closed");
    line->close();
}

std::string LocalServer::services() const
{
    auto list = nlohmann::json::array();
    for (std::size_t id = 1; id <= settings_.servers.size(); ++id) list.push_back({{"id", id}});
    return list.dump();
}

}  // namespace server
