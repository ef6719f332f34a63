#pragma once

#include <random>

#include "game/data/DataCache.h"
#include "server/game.h"

/// Somebody who plays: his game, and what he asks of it.
namespace month {

constexpr std::int64_t hour = 3'600'000, day = 24 * hour;
constexpr std::int64_t firstMorning = 1'767'571'200'000;  // a Monday
constexpr int silverToSpare = 200'000, advancePill = 1003;
inline constexpr std::array colts = {3613, 3614};  // treasures that heroes need to advance

enum Feature { everything, arena, tower, dungeons, feast, friends };
inline constexpr std::array features = {"all", "arena", "tower", "activity dungeons", "feast", "friends"};

/// What somebody does with the game.
struct Manner {
    const char* name;
    bool knows = true;  // what there is beyond the guide
    const char* pays = "";
    bool leavesOut = false;  // a feature, to see what it is worth
    int luck = 1;
};

class Gamer {
public:
    explicit Gamer(const Manner& itsManner);

    const Manner manner;
    int today = 1;
    Feature without = everything;
    std::int64_t earned = 0;         // silver, ever
    int refusedFor = 0;              // the last time
    std::array<int, 2> recruited{};  // the day of the last free one, by kind
    std::mt19937 mood{unsigned(manner.luck)};

    server::Game& game() { return game_; }
    const server::Player& player() const { return *player_; }
    const protocol::PlayerInfo& info() const { return player_->info; }
    const server::Bag& bag() const { return player_->bag; }
    const server::Heroes& heroes() const { return player_->heroes; }
    bool plays(Feature feature) const { return without != feature; }
    /// A time of today.
    void waitUntil(std::int64_t time) { game_.skipTo(firstMorning + (today - 1) * day + time); }

    /// Nothing when the game refuses.
    template <class Answer> std::optional<Answer> answerTo(const protocol::Request<Answer>& request)
    {
        if (const auto answer = ask(request.action, request.params)) return protocol::fromValue<Answer>((*answer)());
        return {};
    }
    template <class Answer> bool does(const protocol::Request<Answer>& request) { return ask(request.action, request.params).has_value(); }
    void act(const std::string& name, const std::function<void(server::Player&)>& deed)
    {
        game_.act(name, [&] { deed(game_.change(*player_)); });
    }

private:
    std::optional<server::ServiceTable::Result> ask(std::string_view action, const protocol::List& params);

    server::Settings settings_;
    server::Store store_;
    server::Inbox inbox_{store_};
    server::Accounts accounts_{store_};
    server::Game game_{settings_, accounts_, store_, inbox_};
    server::Player* player_ = nullptr;
};

}  // namespace month
