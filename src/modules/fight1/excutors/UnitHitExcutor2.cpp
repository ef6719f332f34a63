#include "modules/fight1/excutors/UnitHitExcutor2.h"

#include "modules/fight1/Battle.h"

namespace {

constexpr int damage = 2;

}  // namespace

UnitHitExcutor2::UnitHitExcutor2(Battle& battle, Actor& target, const protocol::UnitHitInst& inst, int strikes)
    : battle_(battle), target_(target), inst_(inst), strikes_(strikes)
{
    target_.startFight();
}

void UnitHitExcutor2::excute(const FrameHitEvent& hit, bool ofGreatSkill)
{
    if (inst_.hitType == damage && inst_.hitOutput == 0) {
        target_.shakeMe();
        target_.showWord("eff_shanbi.png");
    } else if (inst_.hitType == damage) {
        if (battle_.greatSkill) battle_.scene().shakeScene();
        target_.playHit(hit, ofGreatSkill);
        showHp(hit);
    }
    if (inst_.block) target_.showWord("eff_gedang.png");
}

void UnitHitExcutor2::showHp(const FrameHitEvent& hit)
{
    if (hit.outPutPersent == 0) return;
    reached_ += double(hit.outPutPersent) / strikes_;
    const double whole = double(inst_.hitOutput);
    double part = whole - shown_, hp = double(inst_.hp);
    if (reached_ != 100) {
        if (tiny_) return;
        part = hit.outPutPersent * whole / 100;
        tiny_ = part < 1;
        part = std::max(part, 1.0);
        shown_ = std::min(shown_ + part, whole);
        hp = inst_.hp > 0 ? hp + whole - shown_ : 0;
    }
    battle_.hurt(target_, std::int64_t(part), std::int64_t(hp), inst_.crit ? ArtisticNumUtil::Kind::Critical : ArtisticNumUtil::Kind::Plain);
}

void UnitHitExcutor2::standBy()
{
    if (inst_.hp > 0) target_.resetStandBy();
    else target_.standByByY();
}

void UnitHitExcutor2::dead()
{
    if (inst_.hp <= 0) target_.goToDie();
}
