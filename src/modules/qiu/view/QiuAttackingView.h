#pragma once
#include "protocol/services/qiu.h"
#include "publicUi/CountDown.h"
#include "scenes/View.h"

/// While the boss is there: his life, and the player's part in the fight.
class QiuAttackingView : ViewPart {
public:
    explicit QiuAttackingView(stage::Widget& panel);
    void setData(const protocol::PlayerQiuVo& player);
    void updateParPercent(std::int64_t life, std::int64_t limit);
    void setVisible(bool visible) { widgets().setVisible(visible); }
    void stopAllTimer();

private:
    void showDamage();
    void updateInspir(std::int64_t milliseconds, double rate);
    void updateAttackQiuTimer(std::int64_t milliseconds);
    void rested();
    void lookAgain();
    void setAttackState();
    void attack();
    void attackByItself();
    void switchAutomatic();
    void inspire(std::string_view button, int kind);
    void revive();

    protocol::PlayerQiuVo player_;
    CountDown toEnd_, toAttack_, toInspire_;
    stage::Scheduler::Id again_ = 0;
};
