// One fighter on the field: his figure, the light about him, his life bar, and all that happens to him.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "game/data/DataCache.h"
#include "modules/fight/config/ActorConfig.h"
#include "modules/fight1/ActorBuffController.h"
#include "modules/fight1/ActorHpView.h"
#include "protocol/services/fight.h"
#include "utils/ArtisticNumUtil.h"

class Battle;

class Actor : public stage::Node {
public:
    using Done = std::function<void()>;
    using Repeat = stage::Figure::Repeat;

    /// Waits at his side's edge of the field.
    Actor(Battle& battle, const protocol::FightUnitVo& unit, const HeroData& hero, const ActorConfig& config);

    const protocol::FightUnitVo& vo() const { return vo_; }
    const HeroData& heroData() const { return hero_; }
    const ActorConfig& config() const { return config_; }
    bool own() const { return vo_.camp == 0; }
    bool leader() const;  // a player himself, on either side
    bool die() const { return die_; }
    stage::Vec2 seat() const;
    ActorBuffController& getBuffController() { return buffs_; }

    /// Runs onto the field, to his seat.
    void showUp(Done arrived);
    void moveToTargetPoint(double seconds, stage::Vec2 point, Done arrived);
    void changeAction(int actionId, Repeat repeat = Repeat::Always);
    void resetStandBy();
    void standByByY();
    /// From now on he is another, whatever he does.
    void setChanged() { standBy_ = ActionIDConst::BOSS_STAND_BY; }
    void startFight() { buffs_.showBuff(false); }

    /// While he attacks: the frames that his figure reports, and the end of each repetition.
    struct Attack {
        std::function<void(int frame)> onFrame;
        std::function<void()> onEnd;
    };
    void setAttack(Attack attack) { attack_ = std::move(attack); }

    void playHit(const FrameHitEvent& hit, bool ofGreatSkill = false);
    void shakeMe();

    /// A word of the folder of battle pictures, over him. It rises, or falls.
    void showWord(const std::string& picture, bool up = true);
    void showSkillName(const std::string& name);
    void showNum(std::int64_t value, bool gain, ArtisticNumUtil::Kind kind);
    /// Nothing happens for a change below 1.
    void showHpChange(std::int64_t change, std::int64_t hp, bool gain, ArtisticNumUtil::Kind kind = ArtisticNumUtil::Kind::Plain);
    void setHp(std::int64_t hp);
    void setRage(int rage);
    void setSpeed(double speed) { armature_->setSpeed(speed); }
    /// The icon of a skill that waits for his turn.
    void showAngry(const std::shared_ptr<stage::Node>& icon);
    void resetRage();

    void goToDie();
    /// Between waves a fallen hero stands on his seat like a shade, until he is called back or the next wave comes.
    void showReBorn();
    void revive();
    void hideFallen();

    /// An action that he plays once, and a way off the field.
    void playThrough(int actionId, Done ended);
    void flyOut(Done gone);
    void runOut(bool toTheRight, Done gone);

    /// For the great skills of the leader: the others fly to him, and come back if they have flown.
    void gatherAt(stage::Vec2 point, Done arrived);
    bool scatter();
    void grow(bool large, Done done);

    /// Where a finger takes hold of him.
    stage::Rect touchBox() const;
    void takeSeat(int seat) { vo_.position = seat; }

    void showName(bool shown);

private:
    stage::Vec2 head() const { return position() + stage::Vec2{0, height_ / 3}; }
    void letRise(const std::shared_ptr<stage::Node>& what, int left, std::weak_ptr<stage::Node>& before, const stage::Action& way);
    bool changed() const { return standBy_ == ActionIDConst::BOSS_STAND_BY; }
    void frame(int frame);
    stage::Vec2 thrown(const FrameHitEvent& hit, bool ofGreatSkill) const;
    void loopEnded();
    void fallen();

    Battle& battle_;
    protocol::FightUnitVo vo_;
    const HeroData& hero_;
    const ActorConfig& config_;
    double width_, height_;
    std::shared_ptr<stage::Node> buffBottom_, mainView_, buffTop_;
    std::shared_ptr<stage::Figure> armature_;
    std::shared_ptr<ActorHpView> hpBar_;
    ActorBuffController buffs_;
    std::shared_ptr<stage::Figure> light_;  // while he has gathered with the others
    std::shared_ptr<stage::Node> prompt_, name_;
    std::weak_ptr<stage::Node> word_, number_;  // the newest that rise from him
    Attack attack_;
    int standBy_ = ActionIDConst::STAND_BY, currentAction_ = 0;
    bool die_ = false;
};
