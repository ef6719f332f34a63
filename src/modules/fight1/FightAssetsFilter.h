// What a battle loads before its fighters run onto the field, by names as "effs_1000" and "actor_105".
#pragma once
#include <set>
#include <string>
#include <vector>

#include "game/data/DataCache.h"
#include "modules/fight/config/ActorConfig.h"

struct FightAssetsFilter {
    /// The effects of every battle.
    static std::set<std::string> getDefaultAssets();
    /// Other figures, by their paths, and pictures that come up in the middle of a blow.
    static std::vector<std::string> getFigures();
    static std::vector<std::string> getPictures();
    static std::set<std::string> getActorAssets(const ActorConfig& fighter, bool great);
    /// What is heard of him: his blows and his voice.
    static std::set<std::string> getSounds(const HeroData& hero);
    static const std::string& soundOf(const HeroData& hero, const SkillData& skill);
    /// All in one: for their letters.
    static std::string getSkillNames(const HeroData& hero);
};
