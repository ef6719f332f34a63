#include "server/game.h"

#include "protocol/amf3.h"
#include "protocol/game_model_const.h"
#include "protocol/message.h"
#include "server/services/services.h"

#include <fmt/format.h>

#include <algorithm>

namespace server {

using namespace protocol;

static constexpr std::int64_t betweenPasses = 1000;

Game::Game(const Settings& settings, Accounts& accounts) : settings_(settings), accounts_(accounts), random_(settings.seed) { serveAll(services_); }

bool Game::receive(const ClientPtr& client, std::string_view message)
{
    auto value = decodeAmf3(message);
    if (!value || !value->record() || value->record()->className() != Amf3Request::className) return false;
    auto request = fromValue<Amf3Request>(*value);
    if (auto delay = delays_.extract(request.action)) late_.push_back({now_ + delay.mapped(), client, std::move(request)});
    else answer(*client, request);
    return true;
}

void Game::answer(Client& client, const Amf3Request& request)
{
    const bool played = client.player;
    try {
        if (auto refusal = refusals_.extract(request.action)) throw refusal.mapped();
        Value result = services_.call(client, request.action, request.params);
        if (played && client.player) client.player->tellNews(services_);
        client.tell(Amf3Response{request.serial, std::move(result)});
    } catch (const Refusal& refusal) {
        if (played && client.player) client.player->tellNews(services_);
        std::optional<std::string> text;
        if (!refusal.text.empty()) text = refusal.text;
        client.tell(AppException{request.serial, refusal.sn, refusal.params, std::move(text)});
    } catch (const std::exception& error) {
        settings_.log(fmt::format("{} failed: {}", request.action, error.what()));
        client.tell(AppException{request.serial, serverFault, {}, {}});
    }
    if (!played && client.player) {
        client.tell(ServerTimeNotify{now_});
        client.player->tellNews(services_);
    }
}

void Game::gone(const ClientPtr& client)
{
    if (client->player && client->player->client() == client) client->player->leave();
    std::erase(clients_, client);
    std::erase_if(late_, [&](const Late& late) { return late.client == client; });
}

void Game::step(std::int64_t now)
{
    now_ = now;
    std::stable_sort(late_.begin(), late_.end(), [](const Late& left, const Late& right) { return left.due < right.due; });
    while (!late_.empty() && late_.front().due <= now_) {
        Late due = std::move(late_.front());
        late_.erase(late_.begin());
        answer(*due.client, due.request);
    }
    if (now_ - lastPass_ < betweenPasses) return;
    lastPass_ = now_;
    for (const ClientPtr& client : clients_)
        if (client->player) {
            client->player->passTime(services_);
            client->player->tellNews(services_);
        }
}

bool Game::enter(Client& client, const std::string& token, int serverId)
{
    auto account = accounts_.owner(token);
    require(account.has_value(), loginExpired);
    for (const ClientPtr& other : clients_)
        if (other.get() != &client && other->account == *account) other->leave("duplicate_login");
    if (client.account.empty()) clients_.push_back(client.shared_from_this());
    if (client.player) client.player->leave();
    client.account = *account;
    client.serverId = serverId;
    client.player = nullptr;
    Player* player = role(*account, serverId);
    if (player) play(client, *player);
    return player;
}

void Game::play(Client& client, Player& player)
{
    player.passTime(services_);
    player.enter(client.shared_from_this());
    client.player = &player;
}

Player& Game::makePlayer(const std::string& account, int serverId, const std::string& name, int sex)
{
    players_.push_back(std::make_unique<Player>(*this, account, serverId));
    Player& player = *players_.back();
    player.info.name = name;
    player.info.sex = sex;
    return player;
}

Player* Game::find(const Id& id)
{
    auto found = std::find_if(players_.begin(), players_.end(), [&](const auto& player) { return player->info.id == id; });
    return found == players_.end() ? nullptr : found->get();
}

Player* Game::findName(std::string_view name)
{
    auto found = std::find_if(players_.begin(), players_.end(), [&](const auto& player) { return player->info.name == name; });
    return found == players_.end() ? nullptr : found->get();
}

Player* Game::role(const std::string& account, int serverId)
{
    auto found = std::find_if(
        players_.begin(), players_.end(), [&](const auto& player) { return player->account == account && player->info.serverId == serverId; });
    return found == players_.end() ? nullptr : found->get();
}

}  // namespace server
