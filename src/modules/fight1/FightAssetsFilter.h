// What a battle loads before its fighters run onto the field, by names as "effs_1000" and "actor_105".
#pragma once
#include <set>
#include <string>

#include "modules/fight/config/ActorConfig.h"

struct FightAssetsFilter {
    /// The effects of every battle.
    static std::set<std::string> getDefaultAssets();
    static std::set<std::string> getActorAssets(const ActorConfig& fighter);
};
