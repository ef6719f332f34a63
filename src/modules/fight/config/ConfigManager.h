// What battles are made of: fighters, effects and grounds, from the lists in res/fight.
#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "libs/Singleton.h"
#include "modules/fight/config/ActorConfig.h"

struct EffectConfig {
    int id = 0;
    bool up = true;     // over the fighter whom it hangs about
    std::string sound;  // at the frame that its figure marks
};
BOOST_DESCRIBE_STRUCT(EffectConfig, (), (id, up, sound))

struct FightMapConfig {
    int id = 0;
    std::array<std::string, 4> map{};  // far background, hills, ground, foreground
    std::string lomo;                  // over everything but the controls
    std::array<std::string, 4> items{};
    std::array<int, 4> itemX{};  // from the middle of the field
    std::array<int, 4> itemY{};
    std::array<bool, 4> itemTop{};  // before the fighters
};
BOOST_DESCRIBE_STRUCT(FightMapConfig, (), (id, map, lomo, items, itemX, itemY, itemTop))

/// Reads each list when it is first asked for. Whatever is missing is nothing, and the log says so.
class ConfigManager : public Singleton<ConfigManager> {
public:
    static const ActorConfig* getActorConfig(int avatar);
    static const EffectConfig* getEffectConfig(int effectId);
    static const FightMapConfig* getMapConfig(int mapId);

private:
    std::map<int, ActorConfig> fighters_;
    std::vector<EffectConfig> effects_;
    std::vector<FightMapConfig> maps_;
};
