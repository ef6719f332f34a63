#pragma once

#include "protocol/message.h"
#include "server/accounts.h"
#include "server/chance.h"
#include "server/inbox.h"
#include "server/people.h"
#include "server/player.h"
#include "server/service_table.h"
#include "server/settings.h"

namespace server {

/// The game servers behind the gateway: their players, and what is done for them. Whatever is done is done whole or, when it
/// throws, not at all: neither the players nor the world have changed then, and nobody has been told anything.
class Game {
public:
    Game(const Settings& settings, Accounts& accounts, Store& store, Inbox& inbox);

    /// The world as it was kept.
    void load();

    /// One message of a client. Its answers come in the order of the requests. False when it makes no sense at all.
    bool receive(const ClientPtr& client, std::string_view message);
    void gone(const ClientPtr& client);
    /// Once a frame: late answers, and what time does by itself.
    void step(std::int64_t clock);

    std::int64_t now() const { return now_; }
    std::int64_t today() const;
    int newId();
    Chance& chance() { return chance_; }
    /// For what can be had again later, such as a fight.
    int newSeed() { return std::exchange(givenSeed_, std::nullopt).value_or(int(chance_.number() >> 1)); }

    /// What a service keeps of the world: the same kind of record as `Player::state`.
    template <class Record> Record& state() { return world_.get<Record>(today()); }

    /// True when the account has a role on that server. Its other client, if there is one, has to go.
    bool enter(Client& client, const std::string& token, int serverId);
    void play(Client& client, Player& player);
    /// Without an id of its own it gets a new one.
    Player& makePlayer(const std::string& account, int serverId, const std::string& name, int sex, int id = 0);

    /// All players; the server's own people are not among them.
    const std::vector<const Player*>& everybody() const { return everybody_; }
    /// One of them, or of the server's own people. Null when there is nobody.
    const Player* find(const protocol::Id& id);
    const Player* findName(std::string_view name);
    const Player* role(const std::string& account, int serverId) const;
    People& people() { return people_; }
    /// To be written to. The player of the action at hand always is.
    Player& change(const Player& player);

    /// Does something for a switch or the calendar, under this name in the books. Passes on what it throws.
    void act(const std::string& name, const std::function<void()>& deed);
    void settle();
    void book(const Player& player, std::int64_t gold);
    const ServiceTable& services() const { return services_; }

    void refuseNext(const std::string& action, Refusal refusal) { refusals_.insert_or_assign(action, std::move(refusal)); }
    void delayNext(const std::string& action, std::int64_t milliseconds) { delays_.insert_or_assign(action, milliseconds); }
    /// The next request of that action is carried out, but its client hears no answer: the line ends.
    void loseNext(const std::string& action) { losses_.insert(action); }
    /// The player does this without a line. Throws the refusal.
    void actAs(const Player& player, const std::string& action, const protocol::List& params);
    /// Time is on at that moment at once, and goes on from there.
    void skipTo(std::int64_t moment);
    void seed(int number);
    const std::vector<ClientPtr>& clients() const { return clients_; }
    bool mayCommand(const Player& player) const { return settings_.gmAccounts.contains(player.role.account); }

private:
    struct Late {
        std::int64_t due;
        ClientPtr client;
        protocol::Amf3Request request;
    };

    void answer(Client& client, const protocol::Amf3Request& request);
    /// What is due to a player happens before he is answered.
    void passTime(const Player& player);
    void doWhole(const std::string& name, const std::function<void()>& deed);
    void tellNews();
    void deliver(Client& client);
    /// Logs what it throws.
    void attempt(const std::string& name, const std::function<void()>& deed);
    void keep();
    void openInbox();
    void keepCalendar();
    template <class Is> const Player* one(Is is) const;

    const Settings& settings_;
    Accounts& accounts_;
    Store& store_;
    Inbox& inbox_;
    ServiceTable services_;
    States world_;
    std::string deed_;  // the action at hand
    std::vector<Store::Booking> bookings_;
    std::vector<Store::Entry> read_;  // letters
    std::vector<std::unique_ptr<Player>> players_;
    std::vector<const Player*> everybody_;
    People people_;
    std::vector<Player*> changed_;    // by the action at hand
    std::vector<ClientPtr> clients_;  // logged in
    std::vector<Late> late_;
    std::map<std::string, Refusal, std::less<>> refusals_;
    std::map<std::string, std::int64_t, std::less<>> delays_;
    std::set<std::string, std::less<>> losses_;
    Chance chance_;
    std::optional<int> givenSeed_;
    std::int64_t now_ = 0;
    std::int64_t ahead_ = 0;  // of the clock
    std::int64_t lastPass_ = 0;
    std::int64_t nextDue_ = 0;  // in the calendar
};

}  // namespace server
