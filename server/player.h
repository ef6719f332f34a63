#pragma once

#include "protocol/services/friend.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/shop.h"
#include "server/bag.h"
#include "server/client.h"
#include "server/heroes.h"
#include "server/refusal.h"

#include <array>

namespace server {

class Game;
class ServiceTable;

/// A point that comes back every so often, up to a limit.
struct Recovery {
    std::int64_t lastAt = 0;
    std::int64_t every = 0;

    void passTime(std::int64_t now, int& value, int limit);
    std::int64_t untilNext(std::int64_t now, int value, int limit) const;
    std::int64_t untilFull(std::int64_t now, int value, int limit) const;
};

/// One role on one server. Whatever differs from what its client knows is told to it before the answer of the action at hand.
class Player {
public:
    Player(Game& game, std::string account, int serverId);

    Game& game;
    const std::string account;

    protocol::PlayerInfo info;
    Bag bag;
    Heroes heroes;
    int heroSlots = 50;
    int heroExpansions = 0;
    Recovery stamina, energy;

    // Kept as the client asks for it.
    protocol::PlayerAdventureVo adventure;
    protocol::PlayerSettingsVo settings;
    protocol::PlayerGiftBagVo gifts;
    std::int64_t onlineGiftAt = 0;  // when the next one can be claimed
    std::set<int> mealsEaten;       // today, by the hour at which they begin
    bool vipGiftClaimed = false;    // today's
    protocol::PlayerShopVo shop;
    std::array<std::int64_t, 2> freeRecruitAt{};  // of a hero, of a star general
    std::vector<protocol::RewardVo> rewards;
    std::vector<protocol::Id> friends;

    std::int64_t now() const;
    bool online() const { return client_ != nullptr; }
    int daysSinceStart() const;  // 1 on the first day

    /// Refuses with the given error when there is too little.
    template <class Amount> void pay(Amount protocol::PlayerInfo::*currency, std::int64_t amount, int refusal)
    {
        require(info.*currency >= amount, refusal);
        info.*currency -= static_cast<Amount>(amount);
    }
    void gainExp(std::int64_t exp);

    /// Refuses when a pack has no room for them.
    void requireRoom(const std::vector<protocol::DropItemVo>& items) const;
    /// Whatever an item id can name: a currency, a hero, or something for a pack.
    void give(int itemId, int count);
    protocol::DropItemsVo give(std::vector<protocol::DropItemVo> items);

    /// Lets time do its work: at a login and then every second.
    void passTime(const ServiceTable& services);

    void enter(ClientPtr client);
    void leave() { client_.reset(); }
    const ClientPtr& client() const { return client_; }
    void tellNews(const ServiceTable& services);
    /// The answer at hand brings level and experience: no notice, or the client would show the new level as the old one.
    void answerBringsExp();

private:
    void tellHeroes();
    void tellPurse();
    void tellRedPoints(const ServiceTable& services);

    ClientPtr client_;
    protocol::PlayerInfo known_;  // to the client
    std::map<int, int> knownPoints_;
    const std::int64_t startedAt_;
    std::int64_t today_;
};

}  // namespace server
