#pragma once

#include <set>

#include "protocol/services/hero.h"
#include "server/attributes.h"

namespace server {

/// The heroes a player has. It remembers which have changed since the client was last told.
class Heroes {
public:
    explicit Heroes(protocol::HeroPackVo& pack) : pack_(pack) {}

    const std::vector<protocol::PlayerHeroPtr>& all() const { return pack_.heroVos; }
    /// Null when there is none.
    protocol::PlayerHeroPtr find(const protocol::Id& playerHeroId) const;
    protocol::PlayerHeroPtr inSlot(int lineup) const;
    /// The one that stands for the player.
    const protocol::PlayerHeroVo& lead() const { return *all().front(); }
    std::int64_t power() const;
    /// The bonds that hold for this hero, who need not be one of them.
    std::vector<int> bonds(const protocol::PlayerHeroVo& hero) const;
    /// Nobody in the line-up has the same name.
    bool nameFree(int heroId) const;

    const protocol::HeroPackVo& pack() const { return pack_; }
    int room() const { return pack_.heroPackMaxSize - int(all().size()); }
    void expand(int slots);

    protocol::PlayerHeroVo& add(protocol::Id playerHeroId, int heroId, int level = 1, int advanceLevel = 0);
    void remove(const protocol::Id& playerHeroId);
    /// To be written to; the client will be told the new state.
    protocol::PlayerHeroVo& change(const protocol::Id& playerHeroId);
    /// The answer at hand brings this hero: no notice, or the client would show the new values as the old ones.
    void answerBrings(const protocol::Id& playerHeroId) { brought_.insert(playerHeroId); }

    std::vector<protocol::PlayerHeroNotify> takeNews();
    /// The client asks for all of them, or is not there.
    void forgetNews();

private:
    bool bonded(const protocol::PlayerHeroVo& hero, int karmaId) const;

    protocol::HeroPackVo& pack_;
    std::set<protocol::Id> changed_, brought_;
    std::set<protocol::Id> known_;  // to the client
};

/// What one point of an attribute counts in the power of a hero.
double weightOf(int attribute);

/// Writes down what a hero is able to do. True when that has changed.
bool write(const Attributes& sum, protocol::PlayerHeroVo& hero);

/// The suits of which a hero wears pieces: [suit id, item ids of the pieces].
std::vector<std::vector<int>> suits(const protocol::PlayerHeroVo& hero);

/// The same hero by another row of HeroData: level, advance and gear stay.
void become(protocol::PlayerHeroVo& hero, int heroId);

}  // namespace server
