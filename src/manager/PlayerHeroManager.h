// The player's heroes and hero fragments, and the rules that several hero screens share.
#pragma once
#include <functional>
#include <set>
#include <string>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "libs/Snapshot.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"
#include "protocol/services/common.h"

namespace protocol {
struct PlayerHeroNotify;
struct PlayerHerosNotify;
}  // namespace protocol

class PlayerHeroManager : public Singleton<PlayerHeroManager>, public PlayerState {
public:
    static constexpr Event<> HERO_LIST_UPDATE{"HERO_LIST_UPDATE"};
    static constexpr Event<const protocol::PlayerHeroPtr&> HERO_SINGLE_ADD{"HERO_SINGLE_ADD"};
    static constexpr Event<const protocol::PlayerHeroPtr&> HERO_SINGLE_UPDATE{"HERO_SINGLE_UPDATE"};
    static constexpr Event<const protocol::Id&> HERO_SINGLE_REMOVE{"HERO_SINGLE_REMOVE"};
    static constexpr Event<> HERODEBRIS_LIST_UPDATE{"HERODEBRIS_LIST_UPDATE"};

    /// Asks the server for heroes and fragments; `loaded` is called once the heroes have come, `failed` when they do not.
    void init(std::function<void()> loaded = {}, std::function<void()> failed = {});

    // The server's notices
    void updateHeroPack(protocol::HeroPackVo pack);
    void updateHeroVo(const protocol::PlayerHeroNotify& change);
    void updateHeroVos(const protocol::PlayerHerosNotify& changes);
    void updateHeroDebrisDataVo(protocol::EntryId entryId, const protocol::PackItemPtr& item);
    void updatePackSize(const protocol::PackSizeVo& size);

    /// Nothing before the heroes have come. The heroes in it are shared: a change of one is seen by everybody.
    using HeroPackPtr = protocol::Shared<const protocol::HeroPackVo>;
    HeroPackPtr getHeroList();  // in the order of the hero screens
    HeroPackPtr getHeroListWithoutSort() const { return heroes_.get(); }
    int getHeroPackMaxSize() const;
    int getUseSize() const;

    protocol::PlayerHeroPtr getPlayerHeroVo(const protocol::Id& playerHeroId) const;
    /// The pieces of each equipment suit that the hero wears; nothing for a hero who is not held.
    const std::vector<std::vector<int>>* getPlayeHerorSuipCounts(const protocol::Id& playerHeroId) const;
    /// The name he goes by; "" for a hero who is not held.
    std::string getHeroName(const protocol::Id& playerHeroId) const;
    protocol::PlayerHeroPtr getMyHero() const;  // the player's own
    int getMyHeroDataId() const;                // 0 before the heroes have come
    std::vector<protocol::PlayerHeroPtr> getLineUpHeros() const;
    /// Who would take a free place of the line-up; nobody when nobody is left who fights.
    protocol::PlayerHeroPtr bestToJoin() const;

    PackPtr getHeroDebrisList() const { return debris_.get(); }
    int getHeroDebrisCount() const { return debrisCount_; }  // how many heroes the fragments would make

    /// Heroes won since the hero screen was last closed.
    bool isAddHeros(const protocol::Id& playerHeroId) const { return added_.contains(playerHeroId); }
    void clearAddHeros() { added_.clear(); }

    /// The hero's row; an empty one for a hero whom the tables do not know.
    static const HeroData& dataOf(const protocol::PlayerHeroVo& hero);

    static void sortTheList(std::vector<protocol::PlayerHeroPtr>& heroes);
    /// The other way round, as the lists for taking heroes apart show them.
    static void sortReverse(std::vector<protocol::PlayerHeroPtr>& heroes);

    /// What a hero of that level has learnt in all, and what it needs to pass the level.
    static std::int64_t getExpByRarityAndLevel(int rarity, int level, int quality);
    static std::int64_t getNextLevelNeedExp(int rarity, int level, int quality);
    /// What the hero gives as material.
    std::int64_t getHeroTotalExp(const protocol::Id& playerHeroId) const;

    /// Asks for another player's line-up, and shows it.
    static void showPlayerInfo(const protocol::Id& playerId);

    void forget() override;

private:
    void change(const protocol::PlayerHeroNotify& change);
    void add(const protocol::PlayerHeroPtr& hero);
    void markNew(const protocol::PlayerHeroVo& hero);
    void countDebris();

    Snapshot<protocol::HeroPackVo> heroes_;
    Snapshot<protocol::GridPackVo> debris_;
    int debrisCount_ = 0;
    std::set<protocol::Id> added_;
};
