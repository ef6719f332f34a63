#include "modules/fight1/Battle.h"

#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/HeroLooks.h"
#include "manager/LoadResourceManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/SoundManager.h"
#include "modules/fight/config/ConfigManager.h"
#include "modules/fight1/FightAssetsFilter.h"
#include "protocol/game_model_const.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingScene.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "stage/log.h"
#include "utils/ItemUtils.h"

namespace {

using Const = protocol::GameModelConst;

/// The player may fire his leader's skills.
bool playersOwn(const protocol::FightVo& fight) { return fight.mode != Const::FightVo_MODE_DEMO && fight.mode != Const::FightVo_MODE_RECORD; }

}  // namespace

void Battle::start()
{
    const auto ready = [this, owner = stage::Owner(life_)] {
        if (!owner.gone()) after(LoadingSceneFactory::toLetGo, [this] { build(); });
    };
    LoadingSceneFactory::show(ready, SceneManager::sceneType::BATTLE_SCENE);
}

void Battle::end()
{
    life_.end();
    if (scene_) scene_->end();
}

void Battle::build()
{
    scene_ = std::make_shared<FightScene>();
    controls_ = scene_->uiLayer().addChild(std::make_shared<FightSceneUIController>(*this), 2);
    totalDamage_ = scene_->uiLayer().addChild(std::make_shared<TotalDamageController>());
    const auto section = DataCache::getSectionData(fight_->sectionDataId);
    for (const std::string& path : FightAssetsFilter::getPictures()) holdPicture(path);
    scene_->loadMap(section ? std::atoi(section->resFightMap.c_str()) : 0, [this, section] {
        if (section) playMusic(section->resSound);
        begin();
    });
}

void Battle::begin()
{
    if (!playersOwn(*fight_)) controls_->isOnPlayScript();
    if (fight_->skippable) controls_->showPass();
    if (fight_->type == Const::FightVo_TYPE_TRIAL || fight_->type == Const::FightVo_TYPE_ELITE_CHAPTER) controls_->hideCar();
    instructions.excute(fight_->instructions);
}

std::vector<Battle::Entry> Battle::entriesOf(const std::vector<protocol::FightUnitVo>& comers) const
{
    std::vector<Entry> entries;
    for (protocol::FightUnitVo unit : comers) {
        if (unit.heroDataId == 0) unit.heroDataId = PlayerHeroManager::getInstance().getMyHeroDataId();
        const auto hero = DataCache::getHeroData(unit.heroDataId);
        const ActorConfig* config =
            hero && !hero->looks().resAvatar.empty() ? ConfigManager::getActorConfig(std::stoi(hero->looks().resAvatar)) : nullptr;
        if (config) entries.push_back({unit, &*hero, config});
        else stage::log(fmt::format("unit {} with hero {} can't enter the field", unit.id, unit.heroDataId));
    }
    return entries;
}

void Battle::addUnits(const std::vector<protocol::FightUnitVo>& comers, const Done& done)
{
    const std::vector<Entry> entries = entriesOf(comers);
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
    for (const Entry& entry : entries) {
        wanted.insert(entry.config->figureOf(entry.unit.heroDataId, entry.unit.position));
        wanted.merge(FightAssetsFilter::getActorAssets(*entry.config, isGreat(*entry.hero)));
    }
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
    std::string skills;
    for (const Entry& entry : entries) {
        const auto actor = std::make_shared<Actor>(*this, entry.unit, *entry.hero, *entry.config);
        units.setActor(actor);
        scene_->addActor(actor);
        actor->resetRage();
        actor->showName(namesShown_);
        actor->showUp(arrived);
        std::ranges::for_each(FightAssetsFilter::getSounds(*entry.hero), loadSound);
        skills += FightAssetsFilter::getSkillNames(*entry.hero);
        if (isGreat(*entry.hero)) holdPicture(ItemUtils::getHeroBigIcon(*entry.hero));
    }
    skillNames_.push_back(ArtisticNumUtil::getArtisticSkillWord(skills));
}

/// For what is first seen in the middle of the fight.
void Battle::holdPicture(const std::string& path)
{
    stage::App::get().pictures().load(
        path,
        [this](const std::string&, bool, const stage::PictureRef& picture) {
            pictures_.push_back(picture);
            stage::App::get().prepare(*std::make_shared<stage::Sprite>(picture));
        },
        life_);
}

void Battle::showScene()
{
    for (const std::string& path : FightAssetsFilter::getFigures()) effects.only(path);
    for (const char* sound : {"16001", "16002", "16010"}) loadSound(sound);
    SceneManager::showScene(scene_);
    scene_->showBlackMash([this] { controls_->rageUpdate(); });
    if (!playersOwn(*fight_)) return;
    controls_->runIn();
    scene_->onTap([this] { toggleNames(); });
}

void Battle::toggleNames()
{
    if (!controls_->visible()) return;  // the player arranges his heroes
    namesShown_ = !namesShown_;
    for (Actor* actor : units.getAllActors()) actor->showName(namesShown_);
}

void Battle::hurt(Actor& target, std::int64_t damage, std::int64_t hp, ArtisticNumUtil::Kind kind)
{
    target.showHpChange(damage, hp, false, kind);
    if (damage >= 1) totalDamage_->addDamage(damage);
}

void Battle::setAutoFight(bool on)
{
    autoFight_ = on;
    FightModel::storeAutoFight(on);
}

void Battle::setSpeed(int speed)
{
    speed_ = speed;
    effects.setSpeed(speed);
    for (Actor* actor : units.getAllActors()) actor->setSpeed(speed);
}

void Battle::startPassFight(const FightInstSynchController::Instructions& rest)
{
    skipped = true;
    setSpeed(3);  // until the blow that is being struck has ended
    waves.stop();
    instructions.setPassState(rest);
}

void Battle::showSkipped()
{
    for (const auto& [unitId, change] : std::exchange(skippedChanges_, {}))
        if (Actor* actor = units.getActorById(unitId); actor && change != 0)
            actor->showNum(std::abs(change), change > 0, ArtisticNumUtil::Kind::Plain);
}

void Battle::gather(Actor& leader, const Done& done)
{
    std::vector<Actor*> others = units.ownActors();
    std::erase_if(others, [&](const Actor* actor) { return actor == &leader || actor->die(); });
    if (others.empty()) return done();
    const auto dark =
        scene_->actorLayer().addChild(std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 200, stage::App::get().designSize()), 99);
    leader.setZ(100);
    const auto arrived = [&leader, dark, done, left = std::make_shared<std::size_t>(others.size())] {
        if (--*left > 0) return;
        dark->dispose();
        leader.grow(true, done);
    };
    for (Actor* actor : others) actor->gatherAt(leader.position(), arrived);
}

void Battle::scatter(Actor& leader, const Done& done)
{
    bool gathered = false;
    for (Actor* actor : units.ownActors()) gathered = actor->scatter() || gathered;
    if (gathered) leader.grow(false, done);
    else done();
}

/// In a scripted fight the player's leader names his skills by their places.
Found<SkillData> Battle::skillOf(const protocol::AttackInst& attack) const
{
    if (const auto skill = DataCache::getSkillData(attack.skillDataId)) return skill;
    const Actor* attacker = units.getActorById(attack.unitId);
    if (!attacker || !attacker->heroData().hero().player || fight_->mode != Const::FightVo_MODE_DEMO) return nullptr;
    const auto& skills = attacker->heroData().hero().skillDataIds;
    return std::size_t(attack.skillDataId) < skills.size() ? DataCache::getSkillData(skills[std::size_t(attack.skillDataId)]) : nullptr;
}

bool Battle::isGreat(const HeroData& hero) { return hero.hero().player || hero.rarity() == 5; }
bool Battle::isGreat(const SkillData& skill, const HeroData& hero) { return skill.useRage > 0 && isGreat(hero); }

bool Battle::playsAlone(const protocol::AttackInst& attack) const
{
    const auto skill = skillOf(attack);
    const Actor* attacker = units.getActorById(attack.unitId);
    return skill && attacker && isGreat(*skill, attacker->heroData());
}

void Battle::endCall(int winCamp)
{
    if (disconnected()) return;                               // who gets back goes to the city
    effects.clear(), pictures_.clear(), skillNames_.clear();  // nobody strikes any more
    FightFactory::getFightSceneController().endCall(winCamp, [owner = stage::Owner(life_)] {
        if (!owner.gone()) FightFactory::getEndFightInstExcutor2().exitCallback();
    });
}
