#pragma once

#include "protocol/services/mail.h"
#include "protocol/services/player.h"
#include "server/attributes.h"
#include "server/bag.h"
#include "server/client.h"
#include "server/heroes.h"
#include "server/refusal.h"
#include "server/states.h"
#include "server/store.h"
#include "server/task.h"

namespace server {

class Game;
struct OpenFight;
class ServiceTable;

/// A point that comes back every so often, up to a limit.
struct Recovery {
    std::int64_t lastAt = 0;  // 0 while nothing is missing
    std::int64_t every = 0;

    void passTime(std::int64_t now, int& value, int limit);
    /// True when `passTime` would change something.
    bool due(std::int64_t now, int value, int limit) const;
    std::int64_t untilNext(std::int64_t now, int value, int limit) const;
    std::int64_t untilFull(std::int64_t now, int value, int limit) const;
};
BOOST_DESCRIBE_STRUCT(Recovery, (), (lastAt, every))

/// What only the server knows of a role.
struct Role {
    static constexpr auto className = "Role";
    std::string account;
    std::int64_t startedAt = 0;
    Recovery stamina, energy;
    int lastRewardId = 0, lastMailId = 0;
    std::int64_t goldSpent = 0;  // ever
};
BOOST_DESCRIBE_STRUCT(Role, (), (account, startedAt, stamina, energy, lastRewardId, lastMailId, goldSpent))

struct Mail : protocol::MailVo {
    static constexpr auto className = "Mail";
    int kind = 0;       // MailVo_MAIL_TYPE_
    protocol::Id from;  // "" when it comes from the server
};
BOOST_DESCRIBE_STRUCT(Mail, (protocol::MailVo), (kind, from))

struct Mails {
    static constexpr auto className = "Mails";
    std::vector<Mail> mails;  // the newest first
    bool unread = false;      // the box was not opened since the last one
};
BOOST_DESCRIBE_STRUCT(Mails, (), (mails, unread))

/// One role on one server. Whatever differs from what its client knows is told to it before the answer of the action at hand.
class Player {
    States states_;

public:
    Player(Game& game, States kept);

    Game& game;
    Role& role;
    protocol::PlayerInfo& info;
    Bag bag;
    Heroes heroes;
    /// The one he is in. It is not kept, but can be fought again: see `endOpenFight`. What changes it goes by `openFight`.
    std::shared_ptr<const OpenFight> fight;

    /// What a service keeps of the player: a described record in the service's own file. See `States`.
    template <class Record> Record& state() { return states_.get<Record>(today()); }
    template <class Record> const Record& state() const { return const_cast<Player*>(this)->state<Record>(); }

    std::int64_t now() const;
    bool online() const;
    int daysSinceStart() const;  // 1 on the first day
    /// Whether the level is high enough for a feature, one of ModuleOpenData_ID_.
    bool isOpen(int feature) const;
    void requireOpen(int feature) const;

    /// Gold comes and goes by these two alone; the books note it under the action at hand. Anything else that changes it fails.
    void payGold(std::int64_t price);
    void gainGold(std::int64_t amount);
    /// Of any other currency. Refuses with the given error when there is too little.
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
    /// The same for what he has asked for: refuses when a pack has no room.
    protocol::DropItemsVo stow(std::vector<protocol::DropItemVo> items);

    /// Goods for the award centre, and a mail; also when the player is away. Without a name the type names the goods.
    void award(int type, std::vector<protocol::DropItemVo> items, std::string typeName = "");
    /// The button tells where mail belongs; one from another player belongs to the friends.
    void mail(std::string title, std::string content, int optType = 0, protocol::Id from = {});

    /// The player has done something that daily tasks and activities count.
    void did(Task task, int times = 1);

    /// The sum over all sources of strength, also for a hero whom the player does not have, or not yet at this level.
    Attributes attributes(const protocol::PlayerHeroVo& hero) const;

    /// The player as he is now is how he always begins; the entries tell what has changed since.
    void beginAs(const std::vector<Store::Entry>& since);

    void enter(ClientPtr client);
    void leave() { client_.reset(); }
    const ClientPtr& client() const { return client_; }
    /// For notices that do not follow from the player's state. Nobody hears them when the player is away.
    template <class Notice> void tell(const Notice& notice) const
    {
        if (client_) client_->tell(notice);
    }
    /// The answer at hand brings level and experience: no notice, or the client would show the new level as the old one.
    void answerBringsExp();

private:
    friend class Game;

    std::int64_t today() const;
    bool due() const;
    /// What follows from the changes and from the time.
    void settle();
    void undo();
    void share();
    void strengthen(protocol::PlayerHeroVo& hero);
    void tellNews();
    void tellPurse();
    void tellRedPoints();

    std::shared_ptr<const OpenFight> fightBefore_;  // the action at hand
    std::int64_t bookedGold_ = 0;
    ClientPtr client_;
    protocol::PlayerInfo known_;  // to the client
    std::map<int, int> knownPoints_;
};

}  // namespace server
