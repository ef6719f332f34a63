#include "modules/fight1/FightAssetsFilter.h"

namespace {

std::string effect(int id) { return "effs_" + std::to_string(id); }

}  // namespace

std::set<std::string> FightAssetsFilter::getDefaultAssets()
{
    std::set<std::string> assets;
    for (const int id : {1000, 1001, 1110, 1111, 1112, 1113, 1114, 1115, 1116, 1118, 1303, 1132, 1117}) assets.insert(effect(id));
    return assets;
}

std::set<std::string> FightAssetsFilter::getActorAssets(const ActorConfig& fighter)
{
    std::set<std::string> assets{fighter.figureName()};
    for (const ActionConfig& action : fighter.actions) {
        for (const FrameNewEffectEvent& event : action.effects) assets.insert(effect(event.effectId));
        for (const FrameHitEvent& hit : action.hits) assets.insert(effect(hit.hitEffType));
    }
    return assets;
}
