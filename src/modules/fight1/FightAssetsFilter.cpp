#include "modules/fight1/FightAssetsFilter.h"

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/HeroLooks.h"

namespace {

std::string effect(int id) { return "effs_" + std::to_string(id); }

}  // namespace

std::set<std::string> FightAssetsFilter::getDefaultAssets()
{
    std::set<std::string> assets;
    for (const int id : {1000, 1001, 1110, 1111, 1112, 1113, 1114, 1115, 1116, 1118, 1303, 1132, 1117, 1410}) assets.insert(effect(id));
    return assets;
}

std::vector<std::string> FightAssetsFilter::getFigures()
{
    return {"effs/skill/jinengtexie", "publish/uieffs/Eff_NuQiXu", "publish/uieffs/Eff_JiNengZhiShi"};
}

std::vector<std::string> FightAssetsFilter::getPictures()
{
    std::vector<std::string> pictures;
    for (const char* name : {"eff_baoji", "eff_zhongdu", "eff_fanji", "eff_gedang", "eff_shanbi", "eff_nuqiup", "eff_nuqdown", "txt_number01",
             "txt_number02", "bg_texie", "bg_texieming"})
        pictures.push_back(std::string("images/NewUi/Battle/") + name + ".png");
    return pictures;
}

std::set<std::string> FightAssetsFilter::getActorAssets(const ActorConfig& fighter, bool great)
{
    std::set<std::string> assets;
    for (const ActionConfig& action : fighter.actions) {
        for (const FrameNewEffectEvent& event : action.effects)
            if (great || event.showType != FrameNewEffectEvent::OverSide) assets.insert(effect(event.effectId));
        for (const FrameHitEvent& hit : action.hits) assets.insert(effect(hit.hitEffType));
    }
    return assets;
}

const std::string& FightAssetsFilter::soundOf(const HeroData& hero, const SkillData& skill)
{
    const std::string& own = hero.looks().skillSounds[std::size_t(skill.actionType)];
    return own.empty() ? skill.resSound : own;
}

std::set<std::string> FightAssetsFilter::getSounds(const HeroData& hero)
{
    std::set<std::string> sounds{hero.looks().phrasesSound};
    for (const int skillId : hero.hero().skillDataIds)
        if (const auto skill = DataCache::getSkillData(skillId)) sounds.insert(soundOf(hero, *skill));
    return sounds;
}

std::string FightAssetsFilter::getSkillNames(const HeroData& hero)
{
    std::string names;
    for (const int skillId : hero.hero().skillDataIds)
        if (const auto skill = DataCache::getSkillData(skillId)) names += skill->name;
    return names;
}
