#pragma once

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"
#include "protocol/services/feast.h"

/// The feast as the server last told it, and what the tables say of it.
class FeastModel : public Singleton<FeastModel>, public PlayerState {
public:
    void setFeastData(protocol::FeastVo feast) { feast_ = std::move(feast); }
    const protocol::Optional<protocol::FeastVo>& getFeastData() const { return feast_; }
    /// The hero is now as this feeding has left him, and the total has grown.
    void setUpgradeFeastData(const protocol::FeastUpgradeVo& fed);

    void forget() override { feast_.reset(); }

    /// The favour that leads to the next level; at the top, that of the last one.
    static int getNeededExperience(const protocol::FeastHeroVo& guest, const HeroData& hero);
    /// The player's own hero goes by the player's name.
    static std::string getName(const HeroData& hero);
    /// For each favour level from 1 what it brings.
    static std::vector<const FeastAdditionData*> getAdditions(const HeroData& hero);
    /// By one feeding. What many levels add to the same attribute is one sum.
    static std::vector<AttrChange> getGained(const protocol::FeastUpgradeVo& fed);
    /// What of the props can be served, the best first.
    static PackItems getFood(const PackItems& props);
    static int getFavour(const PropsData& food);

private:
    protocol::Optional<protocol::FeastVo> feast_;
};
