#pragma once

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/qiu.h"

/// What the server last told of the world boss, and what the player is doing there.
class QiuModel : public Singleton<QiuModel>, public PlayerState {
public:
    // Sent over the app's events.
    static constexpr const char* UPDATE_QIU_STATE = "UPDATE_QIU_STATE";
    static constexpr const char* UPDATE_QIU_DAMAGE = "UPDATE_QIU_DAMAGE";

    void updateQiuState(const protocol::QiuStatusNotify& state);
    void updateQiuDamage(const protocol::QiuDamageNotiy& damage);
    const protocol::Optional<protocol::QiuStatusNotify>& getQiuState() const { return state_; }
    const protocol::Optional<protocol::QiuDamageNotiy>& getQiuDamage() const { return damage_; }
    void clearQiuState() { state_.reset(); }

    void setQiuLv(int level) { level_ = level; }
    int getQiuLv() const { return level_; }
    void setHpLimit(std::int64_t limit) { lifeLimit_ = limit; }
    std::int64_t getHpLimit() const { return lifeLimit_; }
    /// An attack has been asked for, or its battle is playing: news of the boss has to wait.
    void setEnterFight(bool fighting) { fighting_ = fighting; }
    bool getEnterFight() const { return fighting_; }
    void setAutoAttackState(bool automatic) { automatic_ = automatic; }
    bool getAutoAttackState() const { return automatic_; }

    void forget() override;

private:
    int level_ = 0;
    std::int64_t lifeLimit_ = 0;
    bool fighting_ = false, automatic_ = false;
    protocol::Optional<protocol::QiuStatusNotify> state_;
    protocol::Optional<protocol::QiuDamageNotiy> damage_;
};
