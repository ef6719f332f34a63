#include "modules/fight1/Battle.h"

#include <fmt/format.h>

#include "manager/LoadResourceManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/SoundManager.h"
#include "modules/fight/config/ConfigManager.h"
#include "modules/fight1/FightAssetsFilter.h"
#include "protocol/game_model_const.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingScene.h"
#include "stage/log.h"

void Battle::start()
{
    const auto ready = [this, owner = stage::Owner(life_)] {
        if (!owner.gone()) build();
    };
    LoadingSceneFactory::show(ready, SceneManager::sceneType::BATTLE_SCENE);
}

void Battle::end()
{
    life_.end();
    if (!scene_) return;
    for (const auto& layer : std::vector(scene_->children())) layer->dispose();
}

void Battle::build()
{
    scene_ = std::make_shared<FightScene>();
    const SectionData* section = DataCache::getSectionData(fight_->sectionDataId);
    scene_->loadMap(section ? std::atoi(section->resFightMap.c_str()) : 0, [this, section] {
        if (section) playMusic(section->resSound);
        begin();
    });
}

void Battle::begin() { instructions.excute(fight_->instructions); }

std::vector<Battle::Entry> Battle::entriesOf(const std::vector<protocol::FightUnitVo>& units) const
{
    std::vector<Entry> entries;
    for (protocol::FightUnitVo unit : units) {
        const auto leader = PlayerHeroManager::getInstance().getMyHero();
        if (unit.heroDataId == 0 && leader) unit.heroDataId = leader->heroId;
        const HeroData* hero = DataCache::getHeroData(unit.heroDataId);
        const ActorConfig* config = hero && !hero->resAvatar.empty() ? ConfigManager::getActorConfig(std::stoi(hero->resAvatar)) : nullptr;
        if (config) entries.push_back({unit, hero, config});
        else stage::log(fmt::format("unit {} with hero {} can't enter the field", unit.id, unit.heroDataId));
    }
    return entries;
}

void Battle::addUnits(const std::vector<protocol::FightUnitVo>& units, const Done& done)
{
    const std::vector<Entry> entries = entriesOf(units);
    const bool first = !scene_->onStage();
    if (!first) BusyScene::show();
    load(entries, [this, entries, first, done] {
        showActors(entries, done);
        if (first) showScene();
        else BusyScene::hide();
    });
}

/// What is in memory already is not loaded again.
void Battle::load(const std::vector<Entry>& entries, Done loaded)
{
    std::set<std::string> wanted = FightAssetsFilter::getDefaultAssets();
    for (const Entry& entry : entries) wanted.merge(FightAssetsFilter::getActorAssets(*entry.config));
    std::vector<std::string> missing;
    std::set_difference(wanted.begin(), wanted.end(), loaded_.begin(), loaded_.end(), std::back_inserter(missing));
    if (missing.empty()) return loaded();
    loaded_.insert(missing.begin(), missing.end());
    const auto report = [this, missing, loaded = std::move(loaded)](double share) {
        LoadingSceneFactory::progress(share * 100);
        if (share < 1) return;
        for (const std::string& name : missing) effects.add(name);
        loaded();
    };
    LoadResourceManager::loadAssetsTable(missing, report, life_);
}

void Battle::showActors(const std::vector<Entry>& entries, const Done& done)
{
    if (entries.empty()) return done();
    const auto arrived = [this, done, told = std::make_shared<bool>(false)] {
        if (!std::exchange(*told, true)) after(1, done);
    };
    for (const Entry& entry : entries) {
        const auto actor = std::make_shared<Actor>(*this, entry.unit, *entry.hero, *entry.config);
        units.setActor(actor);
        scene_->addActor(actor);
        actor->resetRage();
        actor->showUp(arrived);
    }
}

void Battle::showScene()
{
    SceneManager::showScene(scene_);
    scene_->showBlackMash([] {});
}

void Battle::hurt(Actor& target, std::int64_t damage, std::int64_t hp, ArtisticNumUtil::Kind kind) { target.showHpChange(damage, hp, false, kind); }

/// In a scripted fight the player's leader names his skills by their places.
const SkillData* Battle::skillOf(const protocol::AttackInst& attack) const
{
    if (const SkillData* skill = DataCache::getSkillData(attack.skillDataId)) return skill;
    const Actor* attacker = units.getActorById(attack.unitId);
    if (!attacker || !attacker->heroData().player || fight_->mode != protocol::GameModelConst::FightVo_MODE_DEMO) return nullptr;
    const auto& skills = attacker->heroData().skillDataIds;
    return std::size_t(attack.skillDataId) < skills.size() ? DataCache::getSkillData(skills[std::size_t(attack.skillDataId)]) : nullptr;
}

bool Battle::isGreat(const SkillData& skill, const HeroData& hero) { return skill.useRage > 0 && (hero.player || hero.rarity == 5); }

bool Battle::playsAlone(const protocol::AttackInst& attack) const
{
    const SkillData* skill = skillOf(attack);
    const Actor* attacker = units.getActorById(attack.unitId);
    return skill && attacker && isGreat(*skill, attacker->heroData());
}

void Battle::endCall(int winCamp)
{
    FightFactory::getFightSceneController().endCall(winCamp, [owner = stage::Owner(life_)] {
        if (!owner.gone()) FightFactory::getEndFightInstExcutor2().exitCallback();
    });
}

void Battle::requestNextRound() {}
