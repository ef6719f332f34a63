#pragma once

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/home.h"

/// The garden as the server last told it. The open garden keeps it up to date in between.
class HomeModel : public Singleton<HomeModel>, public PlayerState {
public:
    void setHomeVo(protocol::HomeVo home) { home_ = std::move(home); }
    /// Nothing before the first answer.
    protocol::Optional<protocol::HomeVo>& getHomeVo() { return home_; }

    void forget() override { home_.reset(); }

private:
    protocol::Optional<protocol::HomeVo> home_;
};
