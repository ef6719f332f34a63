/*
 * Carries out what clients ask and what time brings, each as one transaction over the world and
 * the players. A request is decoded, run through the service table, settled and written to the
 * store, and only then are news and answers sent. Whoever is to be written to must first pass
 * through `change`, as that list decides who is settled, kept, undone and told. Sending empties
 * the list, so a player has to be marked anew for the next action.
 */
#include "server/game.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "protocol/amf3.h"
#include "protocol/game_model_const.h"
#include "protocol/message.h"
#include "server/fights.h"
#include "server/rules.h"

namespace server {

using namespace protocol;

namespace {

constexpr int firstId = 1'000'000;  // below are the server's own people and what they have

/// What the game itself keeps.
struct World {
    static constexpr auto className = "World";
    int lastId = firstId;
};
BOOST_DESCRIBE_STRUCT(World, (), (lastId))

const std::string worldOwner = "world", playerOwner = "player ";

// The prefix ends in a blank, so id 1000001 is kept under "player 1000001"; `load` cuts the same
// prefix off again.
std::string ownerOf(const Player& player) { return playerOwner + player.info.id.text(); }

}  // namespace

Game::Game(const Settings& settings, Accounts& accounts, Store& store, Inbox& inbox)
    : settings_(settings), accounts_(accounts), store_(store), inbox_(inbox), people_(*this, settings.people, settings.seed), chance_(settings.seed)
{
    for (auto serve : Service::all()) serve(services_);
}

// The world comes first, because the luck below is seeded from its last id. Entries that `people_`
// doesn't take are gathered by owner, so that each player is built once from all his records.
void Game::load()
{
    for (Store::Entry& entry : store_.all(worldOwner)) world_.load(entry.name, std::move(entry.value), entry.day);
    std::map<std::string, States> players;
    for (Store::Entry& entry : store_.all(playerOwner))
        if (!people_.load(entry, entry.owner.substr(playerOwner.size()))) players[entry.owner].load(entry.name, std::move(entry.value), entry.day);
    chance_ = Chance(settings_.seed + std::uint32_t(state<World>().lastId));  // each life has luck of its own
    // Players live behind unique pointers, so the plain pointers in `everybody_` stay good when
    // the vector grows.
    for (auto& [owner, kept] : players) everybody_.push_back(players_.emplace_back(std::make_unique<Player>(*this, std::move(kept))).get());
}

std::int64_t Game::today() const { return localDay(now_); }

// The counter belongs to the world's state, so it is kept and undone with the action. The first id
// given is 1000001.
int Game::newId() { return ++state<World>().lastId; }

bool Game::receive(const ClientPtr& client, std::string_view message)
{
    auto value = decodeAmf3(message);
    if (!value || !value->record() || value->record()->className() != Amf3Request::className) return false;
    auto request = fromValue<Amf3Request>(*value);
    if (settings_.heard) settings_.heard(request.action);
    // `extract` takes the delay out, so it holds for one request only. With 300 set at time 5000,
    // the request is answered in the first step at 5300 or later.
    if (auto delay = delays_.extract(request.action)) late_.push_back({now_ + delay.mapped(), client, std::move(request)});
    else answer(*client, request);
    return true;
}

void Game::answer(Client& client, const Amf3Request& request)
{
    // What was due is an action of its own, so it stands even if the request is then refused. It
    // must come before `change` below, since it empties the list of changed players.
    if (client.player) passTime(*client.player);
    // Noted before the call, because a login sets `client.player` on its way.
    const bool played = client.player, lost = losses_.erase(request.action) > 0;
    if (played) change(*client.player);
    const auto refuse = [&](AppException why) {
        client.unsent.clear();
        // A login that failed must not leave a player here: one made in the same action has
        // already been destroyed by the undo.
        if (!played) client.player = nullptr;
        client.tell(why);
    };
    try {
        if (auto refusal = refusals_.extract(request.action)) throw refusal.mapped();
        ServiceTable::Result result;
        doWhole(request.action, [&] { result = services_.call(client, request.action, request.params); });
        // The deed is kept by now. The client is taken out as if its line had broken, and the
        // others still hear their news.
        if (lost) {
            gone(client.shared_from_this());
            client.unsent.clear();
            client.leave("");
            return tellNews();
        }
        // Made after settling and writing, so it can show what those changed.
        Value answer = result();
        // One who was already playing gets the news before his answer; one who has just come in
        // gets his answer first, then the time and the news.
        if (played) tellNews();
        client.tell(Amf3Response{request.serial, std::move(answer)});
    } catch (const Refusal& refusal) {
        std::optional<std::string> text;
        if (!refusal.text.empty()) text = refusal.text;
        refuse({request.serial, refusal.sn, refusal.params, std::move(text)});
    } catch (const std::exception& error) {
        settings_.log(fmt::format("{} failed: {}", request.action, error.what()));
        refuse({request.serial, serverFault, {}, {}});
    }
    if (!played && client.player) client.tell(ServerTimeNotify{now_});
    tellNews();
    deliver(client);
}

// The deed is empty: marking the player is enough, as settling does the work. A failure is only
// logged, so the request still gets its turn.
void Game::passTime(const Player& player)
{
    if (!player.due()) return;
    change(player);
    attempt("time", [] {});
}

void Game::act(const std::string& name, const std::function<void()>& deed)
{
    doWhole(name, deed);
    tellNews();
}

void Game::doWhole(const std::string& name, const std::function<void()>& deed)
{
    const MissingRowsFail strict;
    // New players are only ever appended, to both vectors alike, so this count suffices to drop
    // those whom a failed deed has made.
    const std::size_t before = players_.size();
    deed_ = name;
    bookings_.clear();
    try {
        deed();
        settle();
        keep();
    } catch (...) {
        world_.undo();
        // Undone and forgotten before the vectors shrink, as the list may point to players who are
        // about to be destroyed.
        for (Player* player : changed_) player->undo();
        for (const ClientPtr& client : clients_) client->unsent.clear();
        changed_.clear();
        read_.clear();
        everybody_.resize(before);
        players_.resize(before);
        throw;
    }
}

void Game::keep()
{
    // Letters that were read go into the same write as what they brought.
    std::vector<Store::Entry> entries = std::exchange(read_, {});
    auto gather = [&](const std::string& owner, States& states) {
        for (States::Change& change : states.changes())
            entries.push_back({.owner = owner, .name = std::string(change.name), .day = change.day, .value = std::move(change.value)});
    };
    gather(worldOwner, world_);
    for (Player* player : changed_) gather(ownerOf(*player), player->states_);
    // Must come before the states are told to keep: if writing throws, `doWhole` can still undo
    // everything.
    store_.write(entries, bookings_);
    world_.keep();
    for (Player* player : changed_) {
        player->states_.keep();
        player->fightBefore_ = player->fight;
    }
}

void Game::book(const Player& player, std::int64_t gold)
{
    // The server's own people have no place in the books. The gold left is read at the moment of
    // the call.
    if (people_.placeOf(player.info.id)) return;
    bookings_.push_back({.at = now_, .player = player.info.id.text(), .deed = deed_, .gold = gold, .left = player.info.gold});
}

void Game::settle()
{
    // By index, since the list may grow and move meanwhile. If the second of two changes a third,
    // he is settled in the same loop; one already on the list isn't added again.
    for (std::size_t i = 0; i < changed_.size(); ++i) changed_[i]->settle();  // which may change others
}

void Game::tellNews()
{
    for (Player* player : std::exchange(changed_, {})) player->tellNews();
    for (const ClientPtr& client : clients_) deliver(*client);
}

void Game::deliver(Client& client)
{
    // The queue is taken out first, so a message added while sending waits for the next delivery.
    for (const Value& message : std::exchange(client.unsent, {})) client.send(message);
}

void Game::gone(const ClientPtr& client)
{
    std::erase(clients_, client);
    std::erase_if(late_, [&](const Late& late) { return late.client == client; });
    // If the player has a newer client by now, the old one must not take him out of the game.
    if (!client->player || client->player->client() != client) return;
    client->player->leave();
    services_.seen(*client->player, false);
    for (const ClientPtr& other : clients_) deliver(*other);
}

void Game::seed(int number)
{
    chance_ = Chance(number);
    // The next `newSeed` returns exactly this number, once; later ones come from chance.
    givenSeed_ = number;
}

void Game::actAs(const Player& player, const std::string& action, const List& params)
{
    passTime(player);
    // This client never enters `clients_`, so nothing told to it is delivered. It must be shared,
    // as a service may ask for its shared pointer.
    auto client = std::make_shared<Client>(*this);
    client->account = player.role.account;
    client->player = &change(player);
    act(action, [&] { services_.call(*client, action, params); });
}

bool Game::enter(Client& client, const std::string& token, int serverId)
{
    auto account = accounts_.owner(token);
    require(account.has_value(), loginExpired);
    // Servers are numbered from 1: with three of them, 1 to 3 pass.
    if (serverId < 1 || serverId > int(settings_.servers.size())) throw Refusal{serverFault, {}, "没有这个服务器"};
    for (const ClientPtr& other : clients_)
        if (other.get() != &client && other->account == *account) other->leave("duplicate_login");
    // The account is still empty only at the first login, so a client that logs in again isn't
    // listed twice.
    if (client.account.empty()) clients_.push_back(client.shared_from_this());
    if (client.player) client.player->leave();
    client.account = *account;
    client.token = token;
    client.serverId = serverId;
    client.player = nullptr;
    const Player* player = role(*account, serverId);
    // Paid before `play`, which settles him with the reward already in hand.
    if (player) payWaitingReward(change(*player));
    if (player) play(client, change(*player));
    return player;
}

void Game::play(Client& client, Player& player)
{
    player.settle();
    player.enter(client.shared_from_this());
    client.player = &player;
    services_.seen(player, true);
}

Player& Game::makePlayer(const std::string& account, int serverId, const std::string& name, int sex, int id)
{
    // Zero asks for a new id.
    if (!id) id = newId();
    everybody_.push_back(players_.emplace_back(std::make_unique<Player>(*this, States{})).get());
    // Marked as changed at once; otherwise the new player would be neither settled nor written.
    Player& player = change(*players_.back());
    player.role.account = account;
    player.info.id = id;
    player.info.serverId = serverId;
    player.info.name = name;
    player.info.sex = sex;
    inbox_.lookAgain();  // something may have come before there was a role
    return player;
}

Player& Game::change(const Player& player)
{
    auto& own = const_cast<Player&>(player);  // all players are the game's
    // Listed once however often he is asked for, so he is settled and written once. What is
    // written to a player without this call is neither kept nor undone.
    if (std::ranges::count(changed_, &own) == 0) changed_.push_back(&own);
    return own;
}

template <class Is> const Player* Game::one(Is is) const
{
    const auto found = std::ranges::find_if(everybody_, [&](const Player* player) { return is(*player); });
    return found == everybody_.end() ? nullptr : *found;
}

const Player* Game::find(const Id& id)
{
    // Players come before the server's own people, here and by name.
    const Player* player = one([&](const Player& each) { return each.info.id == id; });
    return player ? player : people_.find(id);
}

const Player* Game::findName(std::string_view name)
{
    const Player* player = one([&](const Player& each) { return each.info.name == name; });
    return player ? player : people_.findName(name);
}

const Player* Game::role(const std::string& account, int serverId) const
{
    // Searches players only, so the server's own people are never found as a role.
    return one([&](const Player& player) { return player.role.account == account && player.info.serverId == serverId; });
}

}  // namespace server
