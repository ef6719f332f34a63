#pragma once

#include "server/player.h"
#include "server/store.h"

namespace server {

/// The server's own people, by their places: 1 is the strongest. They are players like others, but made only when somebody looks at
/// them, and always the same for a seed; only what has happened to them since is kept.
class People {
public:
    People(Game& game, int count, std::uint32_t seed);

    int count() const { return count_; }
    /// What an earlier life of the server has kept. False when it is about somebody else.
    bool load(const Store::Entry& entry, const protocol::Id& id);

    /// Null when there is nobody.
    const Player* at(int place);
    const Player* find(const protocol::Id& id) { return at(placeOf(id)); }
    const Player* findName(std::string_view name);
    /// Those whose names contain the text, at most so many.
    std::vector<protocol::Id> named(std::string_view part, std::size_t most) const;

    /// Some sixty of them who can be met, of all levels.
    std::vector<protocol::Id> neighbours() const;
    /// Neighbours come and go with the even hours.
    bool online(const protocol::Id& id) const;
    bool onlineAt(const protocol::Id& id, std::int64_t moment) const;

    /// 0 for everybody else.
    int placeOf(const protocol::Id& id) const;
    int levelOf(int place) const;
    static protocol::Id idAt(int place);
    /// Where those of this level are; above and below all levels at the ends.
    int placeFor(int level) const;

private:
    std::string nameOf(int place) const;
    std::unique_ptr<Player> make(int place);

    Game& game_;
    const int count_;
    const std::uint32_t seed_;
    std::map<int, std::unique_ptr<Player>> made_;
    std::multimap<int, Store::Entry> kept_;
};

}  // namespace server
