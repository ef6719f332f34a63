#pragma once
#include "libs/Singleton.h"
#include "libs/Snapshot.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"

/// The player's star stones. PackageManager loads them together with its own packs.
class StarStoneManager : public Singleton<StarStoneManager>, public PlayerState {
public:
    void reload();

    void updateStarStoneVo(protocol::EntryId entryId, const protocol::PackItemPtr& stone);
    /// Stones that were fed to another one.
    void removeStarStoneVo(const std::vector<protocol::EntryId>& entryIds);

    protocol::PackItemPtr getStarStoneVo(protocol::EntryId entryId) const;
    protocol::PackItemPtr getStarStoneVo2(const protocol::Id& stoneId) const;  // by the stone's own id
    /// Nothing before it has come. Worn stones first, the others by rarity and level.
    PackPtr getStarStonePack();

    void forget() override { pack_.clear(); }

private:
    template <class Test> protocol::PackItemPtr find(Test test) const;

    Snapshot<protocol::GridPackVo> pack_;
};
