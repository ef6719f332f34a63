#pragma once
#include <optional>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/notifications.h"

/// What the server last told of the world boss.
class QiuModel : public Singleton<QiuModel>, public PlayerState {
public:
    // Sent over the app's events.
    static constexpr const char* UPDATE_QIU_STATE = "UPDATE_QIU_STATE";
    static constexpr const char* UPDATE_QIU_DAMAGE = "UPDATE_QIU_DAMAGE";

    void updateQiuState(const protocol::QiuStatusNotify& state);
    void updateQiuDamage(const protocol::QiuDamageNotiy& damage);
    const std::optional<protocol::QiuStatusNotify>& getQiuState() const { return state_; }
    const std::optional<protocol::QiuDamageNotiy>& getQiuDamage() const { return damage_; }
    void clearQiuState() { state_.reset(); }
    void forget() override { state_.reset(), damage_.reset(); }

private:
    std::optional<protocol::QiuStatusNotify> state_;
    std::optional<protocol::QiuDamageNotiy> damage_;
};
