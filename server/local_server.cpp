/*
 * Puts the parts of the server together and carries frames between the gateway's lines and the
 * game. A line first selects a service, which makes a Client for it; its requests then go to the
 * game through that client, and answers come back through the client's send. Each step reads the
 * clock once and passes the time to accounts and game before the gateway has its turn. LocalServer
 * itself only forwards to Parts.
 */
#include "server/local_server.h"

#include <nlohmann/json.hpp>

#include "protocol/amf3.h"
#include "server/account_service.h"
#include "server/accounts.h"
#include "server/game.h"
#include "server/gateway.h"
#include "server/ready_made.h"
#include "server/switches.h"

namespace server {

using protocol::FrameKind;

namespace {

Settings completed(Settings settings)
{
    // Fills in log and clock, so that they can be called without a check. tells may stay empty and
    // is tested where it is used.
    if (!settings.log) settings.log = [](const std::string&) {};
    if (!settings.clock)
        settings.clock = [] {
            auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
            return std::int64_t{std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count()};
        };
    return settings;
}

}  // namespace

// Members are built in the order of their declaration, and later ones take earlier ones: store
// reads settings, game needs accounts, store and inbox, and accountService asks the gateway for
// its port. Moving one can hand out a part that is not built yet.
struct LocalServer::Parts {
    explicit Parts(Settings given);

    void step(std::chrono::milliseconds wait);
    std::string loginToken(const std::string& name, const std::string& likeness);
    void hear(const LinePtr& line, const protocol::Frame& frame);
    void hearRequest(const LinePtr& line, const std::string& message);
    std::string services() const;

    const Settings settings;
    Store store;
    Inbox inbox;
    Accounts accounts;
    Game game;
    Switches switches;
    Gateway gateway;
    std::map<LinePtr, ClientPtr> clients;  // those who have selected a service
    AccountService accountService;
};

LocalServer::Parts::Parts(Settings given)
    : settings(completed(std::move(given))),
      store(settings.file),
      inbox(store),
      accounts(store),
      game(settings, accounts, store, inbox),
      switches(game),
      gateway(settings.address, settings.gatewayPort,
          {[this](const LinePtr& line, const protocol::Frame& frame) { hear(line, frame); },
              [this](const LinePtr& line) {
                  // extract takes the client out of the map before the game hears that he is gone.
                  // A line that has selected no service has no entry, and nothing happens.
                  if (auto client = clients.extract(line)) game.gone(client.mapped());
              },
              settings.log}),
      accountService(settings, accounts, inbox, gateway.port())
{
    forgetReadyMade(store, accounts);
    game.load();
    // One step without waiting, so that accounts and game have the time before the ready-made
    // players are made.
    step({});
    game.act("ready-made", [&] {
        for (const char* name : readyMadePlayers) makeReadyMade(game, name, name);
    });
}

void LocalServer::Parts::step(std::chrono::milliseconds wait)
{
    const std::int64_t now = settings.clock();
    accounts.setNow(now);
    game.step(now);
    gateway.step(wait);
}

std::string LocalServer::Parts::loginToken(const std::string& name, const std::string& likeness)
{
    // With a likeness, a player is made only if game.role finds none, so one who exists keeps what
    // he has. The token is issued either way.
    if (!likeness.empty() && !game.role(name, 1)) game.act("ready-made", [&] { makeReadyMade(game, name, likeness); });
    return accounts.issueToken(name);
}

void LocalServer::Parts::hear(const LinePtr& line, const protocol::Frame& frame)
{
    switch (frame.kind) {
    case FrameKind::queryServices: return line->send(FrameKind::services, switches.takeHidden() ? "[]" : services());
    case FrameKind::selectService: {
        // Whoever asks for a service that is not there gets no answer: the client closes the line by itself then.
        auto client = std::make_shared<Client>(game);
        // The weak pointer keeps the client from holding its own line open. What is sent after the
        // line has gone is dropped, though tells has still seen it.
        client->send = [this, line = std::weak_ptr(line)](protocol::Value message) {
            if (settings.tells) settings.tells(message);
            if (auto open = line.lock()) open->send(FrameKind::message, protocol::encodeAmf3(message));
        };
        client->leave = [line = std::weak_ptr(line)](const std::string& reason) {
            // An empty reason closes the line without a word; any other is passed on to it.
            if (auto open = line.lock()) reason.empty() ? open->close() : open->leave(reason);
        };
        // If the line has selected a service before, its first client stays and the new one is
        // thrown away.
        clients.try_emplace(line, std::move(client));
        return;
    }
    case FrameKind::request: return hearRequest(line, frame.body);
    case FrameKind::clientAlive: return;
    default: settings.log("a client sent a frame that only the gateway sends; its line is closed"); line->close();
    }
}

void LocalServer::Parts::hearRequest(const LinePtr& line, const std::string& message)
{
    const auto client = clients.find(line);
    // A request from a line without a service is treated like one that the game cannot accept: the
    // line is closed.
    if (client != clients.end() && game.receive(client->second, message)) return;
    settings.log("a client sent a message that is no request; its line is closed");
    line->close();
}

std::string LocalServer::Parts::services() const
{
    auto list = nlohmann::json::array();
    // Ids are places in settings.servers counted from 1, so two servers give [{"id":1},{"id":2}].
    for (std::size_t id = 1; id <= settings.servers.size(); ++id) list.push_back({{"id", id}});
    return list.dump();
}

LocalServer::LocalServer(Settings settings) : parts_(std::make_unique<Parts>(std::move(settings))) {}
// Defined here, where Parts is complete, because deleting it needs the whole type.
LocalServer::~LocalServer() = default;

int LocalServer::port() const { return parts_->gateway.port(); }
std::string LocalServer::accountUrl() const { return parts_->accountService.url(); }
void LocalServer::step(std::chrono::milliseconds wait) { parts_->step(wait); }
void LocalServer::command(const std::string& line) { parts_->switches.run(line); }
std::string LocalServer::loginToken(const std::string& name, const std::string& likeness) { return parts_->loginToken(name, likeness); }
Inbox& LocalServer::inbox() { return parts_->inbox; }
Store& LocalServer::store() { return parts_->store; }

}  // namespace server
