#include "modules/fight1/excutors/AttackInstExcutor2.h"

#include <fmt/format.h>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroLooks.h"
#include "manager/SoundManager.h"
#include "modules/fight1/Battle.h"
#include "modules/fight1/FightAssetsFilter.h"
#include "modules/fight1/ScenePointConfig.h"
#include "modules/fight1/SkillActionView.h"
#include "protocol/game_model_const.h"
#include "stage/log.h"

std::unique_ptr<AttackInstExcutor2> AttackInstExcutor2::make(Battle& battle, const protocol::AttackInst& attack)
{
    Actor* attacker = battle.units.getActorById(attack.unitId);
    const auto skill = battle.skillOf(attack);
    const ActorActionGroup* group = attacker && skill ? attacker->config().groupFor(skill->actionType) : nullptr;
    std::vector<Actor*> targets;
    for (const protocol::UnitHitInst& hit : attack.unitHits)
        if (Actor* target = battle.units.getActorById(hit.unitId)) targets.push_back(target);
    if (!group || targets.size() != attack.unitHits.size() || targets.empty()) {
        stage::log(fmt::format("attack of unit {} with skill {} can't be shown", attack.unitId, attack.skillDataId));
        return nullptr;
    }
    return std::unique_ptr<AttackInstExcutor2>(new AttackInstExcutor2(battle, attack, {*attacker, *skill, *group, targets}));
}

AttackInstExcutor2::AttackInstExcutor2(Battle& battle, const protocol::AttackInst& attack, const Cast& cast)
    : battle_(battle), attack_(attack), cast_(cast)
{
    std::vector<stage::Vec2> seats;
    for (std::size_t i = 0; i < cast_.targets.size(); ++i) {
        const protocol::UnitHitInst& hit = attack.unitHits[i];
        hits_.erase(hit.unitId);  // who is told twice has what was told last
        hits_.try_emplace(hit.unitId, battle, *cast_.targets[i], hit, cast_.group.attactionnums);
        seats.push_back(cast_.targets[i]->seat());
    }
    const stage::Vec2 point = strikePoint(*cast_.targets.back());
    effects_ = std::make_unique<effExcutorController>(battle, cast_.attacker.seat(), point, seats, [this] { effExcuteComplete(); });

    ActionGroupController::Events events;
    events.complete = [this] { battle_.after(0.3, [this] { resetAllActor(); }); };
    if (!heals()) {
        events.hit = [this](const FrameHitEvent& hit) {
            for (auto& [id, target] : hits_) target.excute(hit, great());
        };
        events.effect = [this](const FrameNewEffectEvent& event) { effectEvent(event); };
    }
    const std::string& sound = FightAssetsFilter::soundOf(cast_.attacker.heroData(), cast_.skill);
    group_ = std::make_unique<ActionGroupController>(battle, cast_.attacker, cast_.group, point, sound, events);
}

bool AttackInstExcutor2::heals() const { return cast_.skill.attackType == protocol::GameModelConst::SkillData_ATTACK_TYPE_HEAL; }

bool AttackInstExcutor2::great() const { return Battle::isGreat(cast_.skill, cast_.attacker.heroData()); }

stage::Vec2 AttackInstExcutor2::strikePoint(const Actor& last) const
{
    const protocol::FightUnitVo& target = last.vo();
    if (heals()) return cast_.attacker.seat();
    stage::Vec2 point = last.seat();
    switch (cast_.skill.targetType) {
    case 9: point = ScenePointConfig::getStaightPoint(target.position, target.camp); break;
    case 3:
    case 6:
    case 7:
    case 8: point = ScenePointConfig::getAllPoint(target.camp); break;
    case 4:
    case 5: point = ScenePointConfig::getPriPoint(target.position, target.camp); break;
    }
    const int side = cast_.attacker.config().sideWidth;
    return point - stage::Vec2{double(cast_.attacker.own() ? side : -side), 0};
}

void AttackInstExcutor2::excute(std::function<void()> completion)
{
    completion_ = std::move(completion);
    if (heals() && !great()) heal();
    opening();
}

void AttackInstExcutor2::heal()
{
    constexpr int light = 1110;
    effects_->excute({0, light, FrameNewEffectEvent::AtTargets});
}

void AttackInstExcutor2::opening()
{
    const HeroData& hero = cast_.attacker.heroData();
    if (cast_.skill.useRage == 0) return group_->play();
    if (!great()) {
        cast_.attacker.showSkillName(cast_.skill.name);
        return battle_.after(0.2, [this] { playAttack(); });
    }
    if (!hero.looks().phrasesSound.empty()) playSound(hero.looks().phrasesSound);
    battle_.greatSkill = true;
    SkillActionView::setup(battle_, hero, cast_.skill, [this] { playAttack(); });
}

/// Nothing waits for the end of the bell.
void AttackInstExcutor2::healSide()
{
    constexpr int bell = 1410;
    heal();
    const stage::Vec2 middle = ScenePointConfig::getAllPoint(cast_.attacker.own() ? 0 : 1);
    const auto light = battle_.effects.playOnce(bell, battle_.scene().actorLayer(), ScenePointConfig::zOfEffect(middle.y));
    if (light) light->setPosition(middle);
}

/// The player's own leader takes the strength of all the others for two of his skills.
bool AttackInstExcutor2::gathers() const { return leaders() && cast_.attacker.own() && (cast_.skill.actionType == 1 || cast_.skill.actionType == 4); }

void AttackInstExcutor2::playAttack()
{
    if (gathers()) return battle_.after(0.2, [this] { battle_.gather(cast_.attacker, [this] { group_->play(); }); });
    if (heals() && great()) healSide();  // not before: the cut-in would hide it
    group_->play();
}

/// A rage skill of a leader, be it a rival's.
bool AttackInstExcutor2::leaders() const { return cast_.attacker.leader() && cast_.skill.useRage > 0; }

void AttackInstExcutor2::effectEvent(const FrameNewEffectEvent& event)
{
    if (event.showType == FrameNewEffectEvent::OverSide && !great()) return;
    effects_->excute(event);
    lit_ = lit_ || effects_->playing();
}

void AttackInstExcutor2::resetAllActor()
{
    for (auto& [id, target] : hits_) target.standBy();
    actionComp_ = true;
    if (!heals() || !gathers()) return attackCom();
    battle_.scatter(cast_.attacker, [this] {  // only now is there anybody to be healed
        healSide();
        attackCom();
    });
}

void AttackInstExcutor2::effExcuteComplete()
{
    if (heals())
        for (std::size_t i = 0; i < cast_.targets.size(); ++i) {
            const protocol::UnitHitInst& hit = attack_.unitHits[i];
            cast_.targets[i]->showHpChange(
                hit.hitOutput, hit.hp, true, attack_.crit ? ArtisticNumUtil::Kind::Critical : ArtisticNumUtil::Kind::Plain);
        }
    attackCom();
}

/// Called when the fighter is back and whenever all light has gone out: it waits for both, as he acts on what is kept here.
void AttackInstExcutor2::attackCom()
{
    if (finished_ || !actionComp_ || effects_->playing()) return;
    finished_ = true;
    for (auto& [id, target] : hits_) target.dead();
    const double pause = lit_ ? 0 : 0.6;
    battle_.after(pause + 1 / 15.0, [this] { checkHitEffInst(); });
    battle_.after(pause + 0.3, [this] { nextInst(); });
}

void AttackInstExcutor2::checkHitEffInst()
{
    if (battle_.skipped) return;
    for (const protocol::InstPtr& inst : attack_.hitEffects)
        if (inst) battle_.instructions.excuteWithin(*inst);
}

void AttackInstExcutor2::nextInst()
{
    battle_.totalDamage().hide();
    battle_.units.checkActorDie();
    if (leaders()) battle_.greatSkill = false;
    if (!leaders() || !cast_.attacker.own()) return std::exchange(completion_, nullptr)();
    battle_.controls().stopSkillSelect();
    battle_.scatter(cast_.attacker, std::exchange(completion_, nullptr));
}
