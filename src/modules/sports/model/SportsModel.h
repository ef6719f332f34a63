#pragma once
#include <optional>

#include "libs/Singleton.h"
#include "protocol/services/athletics.h"

class SportsModel : public Singleton<SportsModel> {
public:
    /// The rival whom the player challenged last.
    const std::optional<protocol::AthleticsRivalVo>& getSportPlayer() const { return rival_; }
    void setSportPlayer(protocol::AthleticsRivalVo rival) { rival_ = std::move(rival); }

private:
    std::optional<protocol::AthleticsRivalVo> rival_;
};
