#include "modules/fight1/Actor.h"

#include "game/base/GameScreen.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "manager/PlayerManager.h"
#include "manager/SoundManager.h"
#include "modules/fight1/Battle.h"
#include "protocol/services/player.h"
#include "stage/draw/label.h"
#include "stage/widgets/image.h"
#include "utils/ItemUtils.h"
#include "utils/ShakeUtil.h"
#include "utils/TextFieldUtils.h"

namespace {

constexpr double figureScale = 1.2;
constexpr int overBody = 5;

std::shared_ptr<stage::Node> layer() { return std::make_shared<stage::Node>(); }

}  // namespace

Actor::Actor(Battle& battle, const protocol::FightUnitVo& unit, const HeroData& hero, const ActorConfig& config)
    : battle_(battle),
      vo_(unit),
      hero_(hero),
      config_(config),
      width_(config.width),
      height_(config.height),
      buffBottom_(addChild(layer(), 0)),
      mainView_(addChild(layer(), 1)),
      buffTop_(addChild(layer(), 2)),
      armature_(mainView_->addChild(battle.effects.make(config.figureOf(unit.heroDataId, unit.position)))),
      hpBar_(addChild(std::make_shared<ActorHpView>(unit.camp), 3)),
      buffs_(battle.effects, *buffTop_, *buffBottom_, unit.camp != 0)
{
    setName("actor" + std::to_string(unit.id));
    setPosition(own() ? 0 : GameScreen::SCENE_WIDTH, seat().y);
    armature_->setScale(own() ? figureScale : -figureScale, figureScale);
    armature_->setFrameHandler([this](stage::Figure&, const stage::FrameEvent& event) { frame(event.frame); });
    armature_->setMovementHandler([this](stage::Figure&, const stage::MovementEvent& event) {
        if (event.kind != stage::MovementEvent::Started) loopEnded();
    });
    hpBar_->setPosition(0, height_ / 2);
    hpBar_->setScale(0.5);
    hpBar_->setVisible(false);
    hpBar_->changeHP(vo_.hp, vo_.hpLimit);
    changeAction(standBy_);
}

bool Actor::leader() const { return hero_.hero().player; }

stage::Vec2 Actor::seat() const { return ScenePointConfig::getPoint(vo_.position, vo_.camp); }

void Actor::showUp(Done arrived)
{
    if (config_.action(ActionIDConst::RUSH)) changeAction(ActionIDConst::RUSH);
    moveToTargetPoint(0.2, seat(), [this, arrived = std::move(arrived)] {
        resetStandBy();
        arrived();
    });
}

void Actor::moveToTargetPoint(double seconds, stage::Vec2 point, Done arrived)
{
    run(stage::sequence({stage::moveTo(seconds, point), stage::call([this, arrived = std::move(arrived)] {
                             FightScene::sort(*this);
                             if (arrived) arrived();
                         })}));
}

void Actor::changeAction(int actionId, Repeat repeat)
{
    currentAction_ = actionId;
    const double pace = actionId == standBy_ ? 0.9 + 0.05 * (vo_.id % 5) : 1;  // nobody breathes in step with the others
    setSpeed(battle_.speed() * pace);
    armature_->play(config_.movement(actionId, changed()), repeat);
    if (actionId == standBy_) armature_->skip(23.0 * vo_.id);
}

void Actor::resetStandBy()
{
    attack_ = {};
    stopActions();
    setPosition(seat());
    FightScene::sort(*this);
    changeAction(standBy_);
    hpBar_->setVisible(false);
    buffs_.showBuff(true);
}

void Actor::standByByY() { setPosition(position().x, seat().y); }

/// A fighter who is hit shows the effects of his own reaction: dust where he falls.
void Actor::frame(int frame)
{
    if (attack_.onFrame) return std::function(attack_.onFrame)(frame);
    const bool struck = currentAction_ >= ActionIDConst::NORMAL_HIT && currentAction_ <= ActionIDConst::DROP_DOWN_HIT;
    if (const ActionConfig* action = struck ? config_.action(currentAction_) : nullptr)
        for (const FrameNewEffectEvent& effect : action->effects)
            if (effect.frame * action->frameInterval == frame) battle_.effects.playOnce(effect.effectId, *this, overBody);
}

void Actor::loopEnded()
{
    if (attack_.onEnd) std::function(attack_.onEnd)();
}

/// A blow throws nobody out of sight, and who is thrown down lies on the ground. A side that a great skill throws stays in its order, and in the
/// light around it.
stage::Vec2 Actor::thrown(const FrameHitEvent& hit, bool ofGreatSkill) const
{
    constexpr double furthest = 20, highest = 70;
    const bool down = hit.hitType == ActionHitEvent::HIT_TYPE_DOWN;
    const double edge = down ? 0.9 * config_.height : 60;  // he lies with his head outwards
    const double away = own() ? -1 : 1, y = position().y;
    double x = position().x + away * hit.offX;
    if (ofGreatSkill) x = own() ? std::max(x, seat().x - furthest) : std::min(x, seat().x + furthest);
    return {std::clamp(x, edge, GameScreen::SCENE_WIDTH - edge), down ? seat().y : std::min(y - hit.offY, std::max(y, seat().y + highest))};
}

void Actor::playHit(const FrameHitEvent& hit, bool ofGreatSkill)
{
    setPosition(thrown(hit, ofGreatSkill));
    constexpr int reactions[] = {ActionIDConst::NORMAL_HIT, ActionIDConst::ENERGY_HIT, ActionIDConst::DROP_DOWN_HIT};
    changeAction(reactions[hit.hitType], Repeat::Once);
    if (const auto spark = battle_.effects.playOnce(hit.hitEffType, *this, overBody)) spark->setScale(own() ? -1 : 1, 1);
    hpBar_->setVisible(true);
}

void Actor::shakeMe() { ShakeUtil::getInstance().shake(*mainView_, 6, 6, 0.1); }

/// Blows follow each other faster than numbers fade: of those that rise from one fighter only the newest is seen in full.
void Actor::letRise(const std::shared_ptr<stage::Node>& what, int left, std::weak_ptr<stage::Node>& before, const stage::Action& way)
{
    if (const auto earlier = before.lock()) earlier->setOpacity(left);
    before = what;
    const auto carrier = battle_.scene().numberLayer().addChild(std::make_shared<stage::Node>());
    carrier->addChild(what);
    carrier->setPosition(head());
    carrier->run(stage::sequence({way, stage::fadeOut(0.3), stage::removeSelf()}));
}

void Actor::showWord(const std::string& picture, bool up)
{
    letRise(std::make_shared<stage::Sprite>("images/NewUi/Battle/" + picture), 0, word_, stage::moveBy(0.2, {0, up ? 70.0 : -70.0}));
}

void Actor::showSkillName(const std::string& name)
{
    const auto letters = ArtisticNumUtil::getArtisticSkillWord(name);
    letters->setScale(0.5);
    letRise(letters, 0, word_, stage::moveBy(0.3, {0, 70}));
}

void Actor::showNum(std::int64_t value, bool gain, ArtisticNumUtil::Kind kind)
{
    constexpr int third = 76;
    letRise(ArtisticNumUtil::getArtisticNum(value, gain, kind), third, number_,
        stage::sequence({stage::scaleTo(0.05, 1.3), stage::scaleTo(0.1, 1), stage::moveBy(0.2, {0, 70})}));
}

void Actor::showHpChange(std::int64_t change, std::int64_t hp, bool gain, ArtisticNumUtil::Kind kind)
{
    if (change < 1) return;
    setHp(hp);
    showNum(change, gain, kind);
}

void Actor::setHp(std::int64_t hp)
{
    vo_.hp = hp;
    hpBar_->changeHP(hp, vo_.hpLimit);
}

void Actor::setRage(int rage)
{
    vo_.rage = rage;
    resetRage();
}

void Actor::resetRage()
{
    if (vo_.rage >= vo_.rageLimit) buffs_.addBuff(ActorBuffController::rageFull);
    else buffs_.removeBuff(ActorBuffController::rageFull);
}

void Actor::goToDie()
{
    if (die_) return;
    die_ = true;
    if (currentAction_ != ActionIDConst::DROP_DOWN_HIT) changeAction(ActionIDConst::DROP_DOWN_HIT, Repeat::Once);
    hpBar_->setVisible(false);
    showName(false);
    buffs_.releaseEff();
    if (own() && leader()) battle_.controls().stopSkillSelect();
    armature_->run(stage::sequence({stage::fadeOut(1), stage::call([this] { fallen(); })}));
    playSound("16010");
}

/// The soul leaves.
void Actor::fallen()
{
    if (own()) resetStandBy();
    armature_->setVisible(false);
    buffs_.showBuff(true);
    buffs_.addBuffAutoRelease(ActorBuffController::soul, [this] {
        resetStandBy();
        buffs_.releaseEff();
        setVisible(false);
    });
}

void Actor::showAngry(const std::shared_ptr<stage::Node>& icon)
{
    buffTop_->addChild(icon);
    icon->setPosition(-45, height_ * figureScale);  // beside the total of the damage
}

void Actor::showReBorn()
{
    armature_->stopActions();
    buffs_.releaseEff();
    resetStandBy();
    setVisible(true);
    armature_->setVisible(true);
    armature_->run(stage::forever(stage::sequence({stage::fadeTo(1, 180), stage::fadeTo(1, 80)})));
    prompt_ = addChild(std::make_shared<stage::Sprite>("images/NewUi/Battle/txt_dianjifuhuo.png"), overBody);
    prompt_->setPosition(0, height_);
}

void Actor::revive()
{
    if (prompt_) std::exchange(prompt_, nullptr)->dispose();
    die_ = false;
    armature_->stopActions();
    armature_->setVisible(true);
    armature_->run(stage::fadeIn(1));
    setVisible(true);
    setHp(1);
    resetStandBy();
}

void Actor::hideFallen()
{
    if (prompt_) std::exchange(prompt_, nullptr)->dispose();
    armature_->stopActions();
    setVisible(false);
}

void Actor::playThrough(int actionId, Done ended)
{
    changeAction(actionId, Repeat::Once);
    attack_.onEnd = [this, ended = std::move(ended)] {
        const Done end = ended;
        attack_ = {};
        end();
    };
}

void Actor::flyOut(Done gone)
{
    constexpr int smoke = 1117;
    mainView_->setVisible(false);
    hpBar_->setVisible(false);
    buffs_.showBuff(false);
    if (!battle_.effects.playOnce(smoke, *this, overBody, gone)) gone();
}

void Actor::runOut(bool toTheRight, Done gone)
{
    constexpr double beyond = 150;
    buffs_.showBuff(false);
    armature_->setScale(toTheRight ? figureScale : -figureScale, figureScale);
    if (config_.action(ActionIDConst::RUSH)) changeAction(ActionIDConst::RUSH);
    moveToTargetPoint(0.2, {toTheRight ? GameScreen::SCENE_WIDTH + beyond : -beyond, seat().y}, std::move(gone));
}

void Actor::gatherAt(stage::Vec2 point, Done arrived)
{
    constexpr int light = 1303;
    light_ = battle_.effects.getEff(light);
    if (light_) {
        addChild(light_, overBody);
        EffectPool::play(*light_);
    }
    setZ(100);
    run(stage::sequence({stage::wait(stage::App::get().random(0, 5) / 15.0), stage::moveTo(0.1, point), stage::fadeOut(0.1), stage::hide(),
        stage::call(std::move(arrived))}));
}

bool Actor::scatter()
{
    if (!light_) return false;
    battle_.effects.recycleEff(std::exchange(light_, nullptr));
    setVisible(true);
    run(stage::together({stage::moveTo(0.3, seat()), stage::fadeIn(0.3)}));
    setZ(ScenePointConfig::zOfFighter(seat().y));
    return true;
}

void Actor::grow(bool large, Done done)
{
    const double scale = large ? 1.65 : figureScale;
    if (name_) name_->setVisible(!large);  // or it would lie across his face
    armature_->run(stage::sequence({stage::scaleTo(large ? 0.2 : 0.1, scale), stage::wait(large ? 0 : 0.2), stage::call(std::move(done))}));
}

stage::Rect Actor::touchBox() const { return {position().x - width_ / 2, position().y, width_, height_ / 2}; }

void Actor::showName(bool shown)
{
    if (name_) std::exchange(name_, nullptr)->dispose();
    if (!shown || die_) return;
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    stage::TextStyle style;
    style.size = 15, style.edgeWidth = 1, style.edge = TextFieldUtils::rarityOutline(hero_.rarity());
    const auto text = std::make_shared<stage::Label>(own() && leader() && player ? player->name : hero_.name(), style);
    const auto plate = std::make_shared<stage::Image>(ItemUtils::getTextBgIcon(hero_.rarity()));
    const stage::Size whole = plate->size();
    constexpr double around = 22;  // neighbours' names have to find room, too
    plate->setSlices({whole.height / 2, whole.height / 2, 0, 0});
    plate->setSize({std::min(whole.width, text->size().width + around), whole.height});
    plate->addChild(text)->setPosition(plate->size().width / 2, plate->size().height / 2);
    plate->setPosition(0, height_ * figureScale + 4);
    name_ = addChild(plate, 100);
}
