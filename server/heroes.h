#pragma once

#include "protocol/notifications.h"

#include <map>
#include <set>

namespace server {

constexpr int mainSlots = 6;
constexpr int carrySlots = 6;

/// The heroes a player has. It remembers which have changed since the client was last told.
class Heroes {
public:
    const std::vector<protocol::PlayerHeroPtr>& all() const { return heroes_; }
    /// Null when there is none.
    protocol::PlayerHeroPtr find(const protocol::Id& playerHeroId) const;
    protocol::PlayerHeroPtr inSlot(int lineup) const;
    /// The one that stands for the player.
    const protocol::PlayerHeroVo& lead() const { return *heroes_.front(); }
    std::int64_t power() const;

    protocol::PlayerHeroVo& add(protocol::Id playerHeroId, int heroId, int level = 1, int advanceLevel = 0);
    void remove(const protocol::Id& playerHeroId);
    /// To be written to; the client will be told the new state.
    protocol::PlayerHeroVo& change(const protocol::Id& playerHeroId);
    /// The answer at hand brings this hero: no notice, or the client would show the new values as the old ones.
    void answerBrings(const protocol::Id& playerHeroId) { changed_.erase(playerHeroId); }

    std::vector<protocol::PlayerHeroNotify> takeNews();

private:
    bool bonded(const protocol::PlayerHeroVo& hero, int karmaId) const;
    void strengthen(protocol::PlayerHeroVo& hero) const;

    std::vector<protocol::PlayerHeroPtr> heroes_;
    std::set<protocol::Id> changed_;
    std::set<protocol::Id> known_;  // to the client
};

}  // namespace server
