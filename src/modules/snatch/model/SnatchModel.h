#pragma once
#include <optional>

#include "libs/Singleton.h"
#include "protocol/services/snatch.h"

class SnatchModel : public Singleton<SnatchModel> {
public:
    /// Sent over the app's events: a raid out of another window has brought the fragment.
    static constexpr const char* SNATCH_SUCCESS = "SNATCH_SUCCESS";

    /// The target whom the player raided last.
    const std::optional<protocol::SnatchPlayerVo>& getSnatchPlayer() const { return target_; }
    void setSnatchPlayer(protocol::SnatchPlayerVo target) { target_ = std::move(target); }

private:
    std::optional<protocol::SnatchPlayerVo> target_;
};
