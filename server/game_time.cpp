// What time does by itself in the game.
#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "server/game.h"

namespace server {
namespace {

constexpr std::int64_t betweenPasses = 1000;
constexpr std::int64_t day = 24 * 60 * 60 * 1000;
constexpr std::int64_t smallCorrection = day;    // of the clock: what was done before it is not done again
constexpr std::int64_t longestSleep = 60 * day;  // a world that has slept for years would take minutes to make up for them

struct Calendar {
    static constexpr auto className = "Calendar";
    std::int64_t doneUntil = 0;
};
BOOST_DESCRIBE_STRUCT(Calendar, (), (doneUntil))

}  // namespace

void Game::step(std::int64_t clock)
{
    now_ = clock + ahead_;
    keepCalendar();  // before anybody is answered
    std::ranges::stable_sort(late_, {}, &Late::due);
    while (!late_.empty() && late_.front().due <= now_) {
        Late due = std::move(late_.front());
        late_.erase(late_.begin());
        answer(*due.client, due.request);
    }
    openInbox();
    if (now_ >= lastPass_ && now_ - lastPass_ < betweenPasses) return;  // the clock may have been set back
    lastPass_ = now_;
    for (const ClientPtr& client : clients_) {
        accounts_.renew(client->token);  // after days, too, he comes back from a cut, and can buy
        if (client->player && client->player->due()) change(*client->player);
    }
    attempt("time", [] {});
    for (const ClientPtr& client : clients_)
        if (client->player) client->player->tellNews();
    tellNews();
}

void Game::openInbox()
{
    for (Store::Entry& letter : inbox_.take())  // one that fails waits for the next start, or for a new role
        attempt(letter.value.record()->className(), [&] {
            services_.read(*this, letter.value);
            read_.push_back({.owner = letter.owner, .name = letter.name});
        });
}

void Game::attempt(const std::string& name, const std::function<void()>& deed)
{
    try {
        act(name, deed);
    } catch (const Refusal& refusal) {
        settings_.log(fmt::format("{} failed with error {}", name, refusal.sn));
    } catch (const std::exception& error) {
        settings_.log(fmt::format("{} failed: {}", name, error.what()));
    }
}

void Game::skipTo(std::int64_t moment)
{
    const std::int64_t clock = now_ - ahead_;
    ahead_ = moment - clock;
    step(clock);
}

void Game::keepCalendar()
{
    if (nextDue_ > now_ && now_ >= lastPass_) return;
    const std::int64_t until = now_;
    std::int64_t done = state<Calendar>().doneUntil;
    if (!done || done > now_ + smallCorrection) done = now_;  // it had gone wrong by far: nothing would happen until then
    done = std::max(done, now_ - longestSleep);
    for (;;) {
        std::vector<const ServiceTable::Entry*> due;
        nextDue_ = std::numeric_limits<std::int64_t>::max();
        for (const auto& entry : services_.calendar()) {
            const std::int64_t next = entry.hours.next(done);
            if (next < nextDue_) due.clear();
            if (next <= nextDue_) due.push_back(&entry), nextDue_ = next;
        }
        if (nextDue_ > until) break;
        now_ = done = nextDue_;
        for (const auto* entry : due)
            attempt("calendar", [&] {
                entry->deed(*this);
                if (entry == due.back()) state<Calendar>().doneUntil = done;  // kept together: what was done is not done again
            });
    }
    now_ = until;
    state<Calendar>().doneUntil = done;
}

void ServiceTable::waits(std::function<std::vector<Wait>(Player&)> all)
{
    const auto tooLong = [](const Player& player, const Wait& wait) { return wait.end > player.now() + wait.longest; };
    inTime(
        [=](const Player& player) {
            return std::ranges::any_of(all(const_cast<Player&>(player)), [&](const Wait& wait) { return tooLong(player, wait); });
        },
        [=](Player& player) {
            for (const Wait& wait : all(player))
                if (tooLong(player, wait)) wait.end = player.now() + wait.longest;
        });
}

void ServiceTable::eachDay(std::function<void(Player&)> deed)
{
    at("0:00", [deed = std::move(deed)](Game& game) {
        for (const Player* player : game.everybody()) deed(game.change(*player));
    });
}

}  // namespace server
