#pragma once
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/player.h"

/// The stars that the player has lit, as the server last told it.
class StarGuyModel : public Singleton<StarGuyModel>, public PlayerState {
public:
    void setGuyData(protocol::ConstellationVo stars) { stars_ = std::move(stars); }
    const protocol::ConstellationVo& getGuyData() const { return stars_; }

    void forget() override { stars_ = {}; }

private:
    protocol::ConstellationVo stars_;
};
